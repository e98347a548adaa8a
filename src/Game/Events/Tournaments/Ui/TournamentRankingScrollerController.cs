/*
 * Lists a ranking with two sorts of cells, one for players or guilds and one for the headings of
 * prize groups. The list picks the template by IsRewardGroupEntry, and the cell's Fill writes the
 * entry into widgets made once in its constructor. Cells are reused for other entries, so Fill has
 * to set whatever can differ between two of them. A press on a line goes back through the delegate
 * given to the cell and opens the profile for that line's id.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Countries;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Events.Tournaments.Leagues;
using Kestrel.Tidewood.Game.Profile;
using Kestrel.Tidewood.Game.Profile.Pictures;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Events.Tournaments.Ui;

/// <summary>A tournament's ranking. A click on a line opens that player's or guild's profile.</summary>
public sealed class TournamentRankingScrollerController : RecyclingList<TournamentRankingEntryData>
{
    /// <summary>
    /// The kind settles what the ids in the entries mean: a player tournament opens player
    /// profiles, another kind opens guild profiles.
    /// </summary>
    public TournamentRankingScrollerController(TournamentKind kind)
    {
        CellTemplate<TournamentRankingEntryData>
            entry = new(() => new TournamentRankingEntry(ShowProfileAsync)),
            heading = new(() => new TournamentRewardGroupEntry());
        Spacing = 9;
        Template = line => line.IsRewardGroupEntry ? heading : entry;

        // Runs at the press and not during construction, so Stage is read only then.
        Task ShowProfileAsync(long id) =>
            new ProfileDialogOpener(Stage, openGuildProfile: kind != TournamentKind.Player).ShowProfileAsync(id);
    }

    /// <summary>Shows them from the top.</summary>
    public void SetData(IReadOnlyList<TournamentRankingEntryData> entries)
    {
        // The list may have been scrolled through earlier entries, so new ones also reset the
        // position.
        Items = entries;
        Scroll = 0;
    }
}

sealed class TournamentRankingEntry : ListCell<TournamentRankingEntryData>
{
    /// <summary>
    /// OwnPlate is derived from OtherPlate. Static fields are initialized in the order they are
    /// written, so OtherPlate must stay first.
    /// </summary>
    static readonly PlateStyle
        OtherPlate = Plates.Card with { Radius = 24 },
        OwnPlate = OtherPlate with { Colors = Palette.Orange };

    static readonly TextStyle
        OtherText = TextStyles.Number with { Size = 29 },
        OwnText = TextStyles.On(Palette.Orange, 30);

    /// <summary>
    /// Lets the pointer through to the PressArea that wraps it, which handles the press for the
    /// whole line.
    /// </summary>
    readonly Panel plate = new() { Padding = new(15, 0, 24, 0), BlocksPointer = false };
    readonly TournamentPromotionDemotionDisplay promotion = new();
    readonly CustomizableProfilePicture picture = new(66) { AlignY = Align.Center };
    readonly CountryFlagLoader flag = new(45);

    readonly Localizer
        rank = new() { Width = 48, MaxLines = 1 },
        name = new() { Grow = 1, MaxLines = 1 },
        points = new() { MaxLines = 1 };

    public TournamentRankingEntry(Func<long, Task> showProfileAsync)
    {
        Height = 81;
        plate.Add(new Row { Spacing = 15, Children = [promotion, rank, picture, name, flag, points] });
        points.MinWidth = 96;
        // Item is read at the press, so a reused cell opens the profile of the line it shows now,
        // not of the one it showed first.
        Add(new PressArea { ActionAsync = () => showProfileAsync(Item.Id), Children = [plate] });
    }

    /// <summary>
    /// Both the own and the ordinary style are set outright, because the cell may have held the
    /// other sort of line before.
    /// </summary>
    protected override void Fill(TournamentRankingEntryData line)
    {
        var text = line.IsForOwnPlayer ? OwnText : OtherText;
        plate.Style = line.IsForOwnPlayer ? OwnPlate : OtherPlate;
        rank.Style = text;
        // The shared style is made for numbers; a name is aligned left and does without digits of
        // even width.
        name.Style = text with { Align = TextAlign.Left, EvenDigits = false };
        points.Style = text with { Align = TextAlign.Right };
        rank.Shows = line.Rank;
        name.Shows = PlayerNames.ToText(line.Name);
        points.Shows = line.Points;
        promotion.UpdateDisplay(line.PromotionType);
        picture.Setup(new ProfilePictureData(line.IsForOwnPlayer, line.CustomizableProfilePictureData));
        flag.SetFlag(line.CountryCode);
    }
}

sealed class TournamentRewardGroupEntry : ListCell<TournamentRankingEntryData>
{
    readonly RewardDisplay rewards = new(places: 4, size: 66);

    readonly Localizer title = new()
    {
        Style = TextStyles.Body with { Align = TextAlign.Left }, Grow = 1, MaxLines = 1,
    };

    public TournamentRewardGroupEntry()
    {
        Height = 81;
        Add(new Row { Padding = new(18, 0), Children = [title, rewards] });
    }

    /// <summary>
    /// Reads just the two properties that the factory fills for headings. The rank, name and points
    /// of such an entry are defaults and mustn't be shown.
    /// </summary>
    protected override void Fill(TournamentRankingEntryData line)
    {
        title.Shows = line.RewardGroupTitle;
        rewards.ShowRewardsWithoutPositiveKey(line.RewardGroupRewards);
    }
}
