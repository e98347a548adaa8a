/*
 * Draws the log's rows with two kinds of cell in one recycling list. A row that carries
 * OnShowMoreButtonPressedTask gets the button cell, any other row the entry cell. GuildLogDialog
 * builds the rows and hands them in through Items; the cells keep no log state of their own and
 * take what they show from the row passed to Fill.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Guilds.Projects.Ui;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Logbook;

/// <summary>An entry of the log, or the row at its end that asks for more.</summary>
readonly record struct GuildLogData(long Id, int TimeStamp, LocalizerParams? MessageLocaParams)
{
    /// <summary>
    /// -1 hides the difficulty display, which appears above 0. GuildLogTypeAssets.GetDifficulty
    /// returns the same value for entries that aren't about a project.
    /// </summary>
    public int Difficulty { get; init; } = -1;
    public bool ShowResourceContainer { get; init; }
    public bool IsLastPage { get; init; }

    /// <summary>Only the last row has it.</summary>
    public Func<Task>? OnShowMoreButtonPressedTask { get; init; }
}

sealed class GuildLogScroller : RecyclingList<GuildLogData>
{
    static readonly CellTemplate<GuildLogData>
        LogCell = new(() => new GuildLogCellView()),
        ButtonCell = new(() => new GuildLogButtonCellView());

    public GuildLogScroller()
    {
        Template = row => row.OnShowMoreButtonPressedTask is null ? LogCell : ButtonCell;
        Spacing = 6;
        Padding = 15;
    }
}

sealed class GuildLogCellView : ListCell<GuildLogData>
{
    readonly Localizer date = new() { Style = TextStyles.Note, Width = 246, MaxLines = 1 };

    readonly Localizer message = new()
    {
        Style = TextStyles.Body with { Align = TextAlign.Left }, Grow = 1, MaxLines = 2,
    };

    readonly GuildProjectDifficultyDisplay difficulty = new(size: 33);
    readonly ItemIcon funds = new(size: 51) { InventoryType = InventoryTypes.GuildInventory };

    public GuildLogCellView()
    {
        Height = 75;
        Add(new Panel
        {
            Style = Plates.Hollow with { Colors = Palette.Cream }, Padding = new(12, 0, 21, 0), BlocksPointer = false,
            Children = [new Row { Spacing = 15, Children = [date, message, difficulty, funds] }],
        });
    }

    protected override void Fill(GuildLogData row)
    {
        // A cell is reused for other rows, so Fill sets each part anew, even the hidden ones. A
        // value left out here would stay from the row shown before.
        date.Shows = CreateDate(row.TimeStamp, DateTimeLocalizationType.DateShort);
        message.Shows = row.MessageLocaParams;
        difficulty.Active = row.Difficulty > 0;
        difficulty.SetSelectedDifficulty(row.Difficulty);
        funds.Active = row.ShowResourceContainer;
        funds.Item = Get<IBalancingDataService>().Current.Constants.GuildFunds;
    }
}

/// <summary>Asks for older entries. Below the oldest one, it only says that nothing is older.</summary>
sealed class GuildLogButtonCellView : ListCell<GuildLogData>
{
    readonly Button showMore = new() { Label = new Localizer("guildLog.more"), MinWidth = 330, Align = Align.Center };
    readonly PressArea noMore = new()
    {
        Children = [new Localizer("guildLog.noMore") { Style = TextStyles.Soft, Align = Align.Center }],
    };

    public GuildLogButtonCellView()
    {
        Height = 102;
        // Item is read at the press and not here, because the cell is made before it has a row and
        // may change rows later. A row without the task does nothing.
        showMore.ActionAsync = () => Item.OnShowMoreButtonPressedTask?.Invoke() ?? Task.CompletedTask;
        noMore.Action = () => Get<IFloatingTextService>().ShowText(noMore, CreateText("guildLog.noMore"));
        Children = [showMore, noMore];
    }

    protected override void Fill(GuildLogData row)
    {
        // Exactly one of the two is active: the button while older pages may follow, the note once
        // the server has told that the last page is loaded.
        showMore.Active = !row.IsLastPage;
        noMore.Active = row.IsLastPage;
    }
}
