/*
 * Runs the project dialog: picking a project in the list loads it into the content panel, and a
 * placeholder shows while none is picked. OnCreated builds the tree and starts SetupAsync, which
 * requests the project info; until that has returned, Refresh goes no further than the guild check
 * and the boost display. Afterwards project and guild tournament events pass through the same
 * Refresh, which redraws the chosen project, the list and the placeholder and records the running
 * project as seen. The selection lives in content.SelectedProjectId, which the list cells watch
 * too; below 1 it means no choice.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Events.Tournaments;
using Kestrel.Tidewood.Game.Guilds.Buildings.Models;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Projects.Ui;

/// <summary>The project dialog: all projects on the left, the chosen one on the right.</summary>
sealed class GuildProjectContentController : View<bool>
{
    readonly GuildProjectsScroller scroller = new();
    readonly GuildProjectContent content = new();
    readonly GuildProjectBoostDisplay boostDisplay = new();

    readonly Column noProjectSelected = new()
    {
        Gather = Align.Center, Spacing = 21, Padding = new(150, 0), Active = false,
        Children =
        [
            new ModelView($"{GuildPlaceModels.ProjectHouse}/{GuildPlaceModels.Levels}") { Height = 390 },
            new Localizer("projects.choose") { Style = TextStyles.Heading with { Size = 38 } },
            new Localizer("projects.explanation") { Style = TextStyles.Soft },
        ],
    };

    /// <summary>
    /// Turns true when the first request has returned. If that request throws, it stays false and
    /// the list is never filled.
    /// </summary>
    bool isSetUp;

    IGuildService Guilds => Get<IGuildService>();

    IGuildProjectManagement Projects => Get<IGuildProjectManagement>();

    protected override void OnCreated()
    {
        var list = new Panel { Style = Plates.Tray, Grow = 1, Children = [scroller] };
        Add(new DialogFrame
        {
            Icon = "construction", Title = new Localizer("projects.title"),
            Children =
            [
                new Row
                {
                    Height = 790, Spacing = 27,
                    Children =
                    [
                        new Column { Width = 480, Spacing = 12, Children = [list, boostDisplay] },
                        new UiNode { Width = 1050, Children = [noProjectSelected, content] },
                    ],
                },
            ],
        });
        InBackground(SetupAsync);
    }

    protected override void OnEnabled()
    {
        Listen<GuildProjectsUpdatedEvent>(_ => Refresh());
        Listen<EventStartedEvent>(started => OnEventChanged(started.EventParam));
        Listen<EventEndedEvent>(ended => OnEventChanged(ended.EventParam));
        Refresh();
    }

    async Task SetupAsync()
    {
        await Guilds.RequestGuildProjectInfo();
        isSetUp = true;
        // A disabled view is left alone here; OnEnabled calls Refresh itself and finds isSetUp
        // true by then.
        if (IsEnabled) Refresh();
    }

    void OnEventChanged(EventParam run)
    {
        // The badges and the boost display hang on the guild tournament, so events with another
        // balancing id need no redraw.
        if (run.BalancingId == Get<IGuildTournamentService>().TournamentBalancingAsset.Id.Value) Refresh();
    }

    void Refresh()
    {
        // Checked on each refresh, even before the setup has ended, since the player can lose the
        // guild while the dialog is open.
        if (!Guilds.IsPlayerInGuild)
        {
            CompleteWithDefault();
            return;
        }

        boostDisplay.UpdateVisibility();
        if (!isSetUp) return;
        // Comes before ShowList, which may make the first choice itself: Select already sets the
        // content up, and a refresh after it would do that work twice.
        if (content.SelectedProjectId.Current > 0) content.Refresh();
        ShowList();
        CheckProjectContentContainer();
        SaveSeenProject();
    }

    /// <summary>Fills the list the first time, and again when a badge has changed.</summary>
    void ShowList()
    {
        // Sorted by id, so that the badges can be compared with the present items position by
        // position.
        var ids = Get<IBalancingDataService>().Current.GuildProjects.Select(type => type.Id.Value).Order().ToList();
        if (ids.Count == 0)
            Log.Error<GuildProjectContentController>(
                "Could not find balancing data of type GuildProjectBalancingAsset");
        var badges = ids.ConvertAll(ShouldProjectShowGrantsBoostBadge);
        // The cells update their own titles and states, so only a changed badge calls for new
        // items. An empty list differs from one or more badges and is filled by the first call;
        // with no ids both sides are empty and the method ends here.
        if (badges.SequenceEqual(scroller.Items.Select(item => item.ShowGrantsBoostBadge))) return;
        var isFirst = scroller.Items.Count == 0;
        scroller.Items =
            [.. ids.Zip(badges, (id, badge) => new GuildProjectItemData(id, content, () => Select(id), badge))];
        scroller.Scroll = 0;
        if (!Projects.TryGetRunningProject(out var running)) return;
        // A refill after a badge change keeps the player's own choice. The jump to the running
        // project belongs to the first fill; later ones stay at the top.
        if (content.SelectedProjectId.Current < 1) Select(running.BalancingId);
        if (isFirst) scroller.FocusProjectId(running.BalancingId);
    }

    /// <summary>
    /// The project must also be known, and its acquisition time must have come: at a current time
    /// of 1000, a time of 1000 gives a badge and 1001 doesn't.
    /// </summary>
    bool ShouldProjectShowGrantsBoostBadge(int projectId) =>
        new TournamentPointRewardActiveChecker(Stage.Tools, TournamentKind.Guild).IsTournamentPointRewardActive()
        && Projects.TryGetProjectById(projectId, out var project)
        && project.TournamentBoosterAcquisitionTime <= Get<ITimeService>().CurrentUtcTimestampInt;

    void Select(int projectId)
    {
        if (projectId == content.SelectedProjectId.Current) return;

        content.Setup(projectId);
        // Has to precede the fade: before the first choice the content is inactive, and IsEnabled
        // is read next.
        CheckProjectContentContainer();
        if (content.IsEnabled) Tween.Fade(content, 1, .2f, from: .3f);
    }

    void CheckProjectContentContainer() => ProjectContentSetActive(content.SelectedProjectId.Current > 0);

    void ProjectContentSetActive(bool isActive)
    {
        content.Active = isActive;
        noProjectSelected.Active = !isActive;
    }

    void SaveSeenProject()
    {
        var saves = Get<ISaveService>();
        // Ends here too if the stored string already matches, so the event goes out once for a
        // change and not on each refresh.
        if (!Projects.TryGetRunningProject(out var running)
            || saves.Get(SaveKeys.SeenCurrentProject) == running.GetSaveStringValue()) return;

        // Stored before the event is sent, so that a listener reading the key finds the new value.
        saves.Set(SaveKeys.SeenCurrentProject, running.GetSaveStringValue());
        Stage.Events.SendEvent(new GuildProjectSeenStatusUpdatedEvent());
    }
}
