/*
 * Lists the projects and keeps each cell's state up to date. Fill binds a cell to an item and
 * UpdateParameters works out whether the project is locked, available, running or queued, again on
 * each project or guild event. The highlight follows the selected id of the content panel carried
 * in the item, so a new choice needs no new list. A press runs the item's callback, or on a locked
 * card tells the guild level needed. Cells are recycled, so whatever depends on the item must be
 * set again in Fill or UpdateParameters.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Projects.Ui;

/// <summary>
/// The badge is a fixed value worked out by the list's owner, so changing it takes new items; the
/// selection is watched live through the content.
/// </summary>
sealed record GuildProjectItemData(
    int BalancingProjectId, GuildProjectContent GuildProjectContent, Action ItemSelectedCallback,
    bool ShowGrantsBoostBadge);

sealed class GuildProjectsScroller : RecyclingList<GuildProjectItemData>
{
    static readonly CellTemplate<GuildProjectItemData> Cell = new(() => new GuildProjectItemView());

    public GuildProjectsScroller()
    {
        Template = _ => Cell;
        Spacing = 12;
        Padding = 15;
    }

    public void FocusProjectId(int balancingProjectId) => _ = JumpToAsync(GetTargetIndexForId(balancingProjectId));

    /// <summary>
    /// An id that isn't in the list gives 0, the first entry: the default pair has a null Item, but
    /// only its Index is read.
    /// </summary>
    int GetTargetIndexForId(int id) => Items.Index().FirstOrDefault(each => each.Item.BalancingProjectId == id).Index;
}

/// <summary>A project in the list: locked, available, running or queued.</summary>
sealed class GuildProjectItemView : ListCell<GuildProjectItemData>
{
    readonly IconView picture = new(size: 81);
    readonly Localizer title = new() { MaxLines = 2, Style = TextStyles.Body with { Align = TextAlign.Left } };
    readonly Localizer state = new() { MaxLines = 1, Style = TextStyles.Note with { Align = TextAlign.Left } };
    readonly TimerDisplayHolder timer = new() { AlignX = Align.Start };
    readonly IconView boostBadge = new("rocket", 45) { AlignX = Align.End, AlignY = Align.Start, Margin = 9 };
    readonly Card card;
    readonly PressArea button;
    /// <summary>
    /// Kept from the last UpdateParameters, so that the text shown on a press names the same level
    /// as the card.
    /// </summary>
    int requiredGuildLevel;

    public GuildProjectItemView()
    {
        Height = 132;
        var stage = new CardStage(picture) { Width = 105, Height = 105 };
        var words = new Column { Grow = 1, Gather = Align.Center, Spacing = 3, Children = [title, state, timer] };
        var line = new Row { Spacing = 15, Children = [stage, words] };
        card = new() { Padding = new(13, 13, 24, 13), Children = [line] };
        button = Add(new PressArea { Sound = "tab", Action = OnPressed, Children = [card, boostBadge] });
    }

    protected override void Fill(GuildProjectItemData item)
    {
        boostBadge.Active = item.ShowGrantsBoostBadge;
        // Set directly, so that binding a recycled cell to the project already chosen doesn't
        // count as a new choice and play the punch.
        card.IsChosen = item.GuildProjectContent.SelectedProjectId.Current == item.BalancingProjectId;
        Watch(item.GuildProjectContent.SelectedProjectId, id => OnToggleValueChanged(id == item.BalancingProjectId));
        Listen<GuildProjectsUpdatedEvent>(_ => UpdateParameters());
        Listen<GuildUpdatedEvent>(_ => UpdateParameters());
        UpdateParameters();
    }

    void OnToggleValueChanged(bool isOn)
    {
        // Compares with the old state, so this must run before IsChosen is overwritten; only a
        // change from unchosen to chosen is animated.
        if (isOn && !card.IsChosen) Tween.PunchScale(picture, new(.2f), .35f);
        card.IsChosen = isOn;
    }

    void UpdateParameters()
    {
        var design = Get<IBalancingDataService>().Current;
        var guilds = Get<IGuildService>();
        var guildProjects = Get<IGuildProjectManagement>();
        // Without design data for the id, the cell keeps what it showed before.
        if (design.GuildProjects.Find(new(Item.BalancingProjectId)) is not { } type) return;

        // Losing the guild closes the dialog; its cells stay as they are until then.
        if (guilds.CurrentGuild is not { } guild)
        {
            // Quiet once the view above has ended; if it is still open, or there is none, the
            // missing guild is logged.
            if (FindAbove<View>() is not { Ended.IsCompleted: true })
                Log.Error<GuildProjectItemView>("No current guild found!");
            return;
        }

        // Running and queued both build on this, so a project whose requirements aren't met shows
        // as locked whatever the server data say.
        var isOpen = type.Requirements.All(wanted => wanted.AreMet(Get<IPlayerFacts>()));
        requiredGuildLevel = GetMinGuildLevel(type.Requirements, guild.Level);
        guildProjects.TryGetRunningProject(out var running);
        var isRunning = isOpen && running?.BalancingId == Item.BalancingProjectId;
        // Queued needs another project to be running; with none running, an open project reads as
        // available.
        var isQueued = isOpen && running is not null && !isRunning
            && guildProjects.TryGetProjectById(Item.BalancingProjectId, out var own) && own.IsQueued();

        picture.Icon = type.Icon;
        title.Shows = CreateText(type.NameKey());
        title.MaxLines = isRunning ? 1 : 2;
        card.IsLocked = !isOpen;
        state.Shows = !isOpen ? CreateText("projects.guildLevel", requiredGuildLevel)
            : CreateText(isQueued ? "projects.queued" : "projects.available");
        state.Active = !isRunning;
        timer.Active = isRunning;
        // running can't be null here, because isRunning is true only if its id equalled the
        // item's.
        if (isRunning) timer.UpdateTimerDisplay(running!.Activation.EndTime);
    }

    /// <summary>
    /// Takes the first requirement in list order that lies above the guild's level. At level 4,
    /// minimum levels of 3, 6 and 9 give 6; if none is higher, the result is 4 itself.
    /// </summary>
    static int GetMinGuildLevel(IEnumerable<Requirements> requirements, int guildLevel) =>
        requirements.FirstOrDefault(wanted => wanted.MinGuildLevel > guildLevel)?.MinGuildLevel ?? guildLevel;

    void OnPressed()
    {
        if (!card.IsLocked) Item.ItemSelectedCallback();
        else Get<IFloatingTextService>().ShowText(button, CreateText("projects.unlockAtLevel", requiredGuildLevel));
    }
}
