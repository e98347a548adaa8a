/*
 * Shows one project and keeps its buttons, timer, rewards and requirements in step with the
 * guild's records. Setup picks the project and Refresh follows later changes; both go through
 * FindProject to Show, which fills in the fixed parts and leaves the rest to
 * UpdateDifficultyLevel. Choosing another difficulty repeats that last step alone. The button
 * handlers check the player's rights, then act directly or through a confirmation, and the display
 * changes when the owner calls Refresh.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events.Tournaments;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Projects.Ui;

/// <summary>One project at one difficulty: what it asks and brings, and what the player can do about it.</summary>
sealed class GuildProjectContent : UiNode
{
    readonly GuildProjectLayout layout = new();
    readonly Value<int> selectedProjectId = new();
    /// <summary>
    /// The highest unlocked difficulty of the shown project; a selection above it counts as locked.
    /// </summary>
    int selectedDifficulty, maxDifficulty;
    (int Difficulty, int EndTime)? shownRun;

    public GuildProjectContent()
    {
        Active = false;
        Add(layout);
        // Two buttons share each handler, which finds out at the press whether to start or queue,
        // and whether to stop or remove from the queue.
        layout.Start.ActionAsync = layout.AddToQueue.ActionAsync = OnStartButtonPress;
        layout.Cancel.ActionAsync = layout.RemoveFromQueue.ActionAsync = OnCancelButtonPress;
        layout.Overview.ActionAsync = OnOverviewButtonPress;
        layout.StartDisabled.IsAvailable = false;
        // The reason is worked out at the refused press, so it fits the difficulty chosen by then.
        layout.StartDisabled.Refused = () =>
            Get<IFloatingTextService>().ShowText(layout.StartDisabled, GetLockedDifficultyLocaParams());
    }

    /// <summary>0 while there is none.</summary>
    public IValue<int> SelectedProjectId => selectedProjectId;

    int ProjectId => selectedProjectId.Current;

    IGuildService Guilds => Get<IGuildService>();

    IGuildMemberManagement Members => Get<IGuildMemberManagement>();

    IGuildProjectManagement Projects => Get<IGuildProjectManagement>();

    GuildProjectType? Type => Get<IBalancingDataService>().Current.GuildProjects.Find(new(ProjectId));

    /// <summary>Shows a project at the difficulty at which it runs or waits, otherwise at the first.</summary>
    public void Setup(int projectId)
    {
        // A negative id means no project: -1 is stored as 0 and skips the search, which would log
        // an error.
        selectedProjectId.Current = Math.Max(0, projectId);
        if (projectId >= 0 && FindProject() is { } project) Show(project, project.DifficultyLevel());
    }

    /// <summary>
    /// Follows the guild's records. They change whenever a member collects something, so the chosen difficulty stays
    /// unless this project has begun or ended.
    /// </summary>
    public void Refresh()
    {
        // While difficulty 2 runs until 5000, a player looking at 1 stays there after a donation,
        // as the run is still (2, 5000). Once it ends, the run is null and the project's own
        // difficulty is shown.
        if (FindProject() is { } project)
            Show(project, RunOf(project) == shownRun ? selectedDifficulty : project.DifficultyLevel());
    }

    /// <summary>
    /// Tuples compare by value, so a new record of the same run counts as unchanged. Task progress
    /// is left out on purpose of that comparison.
    /// </summary>
    static (int, int)? RunOf(GuildProjectParam project) =>
        project.Activation is { } run ? (run.DifficultyLevel, run.EndTime) : null;

    /// <summary>
    /// Needs both the design entry and the guild's record. If either is missing, it logs which one
    /// and resets the selection to 0, and callers leave the display as it was.
    /// </summary>
    GuildProjectParam? FindProject()
    {
        if (Type is not null && Projects.TryGetProjectById(ProjectId, out var project)) return project;

        var missing = Type is null ? "GuildProjectBalancingAsset" : nameof(GuildProjectParam);
        Log.Error<GuildProjectContent>($"Could not find {missing} for project id {ProjectId}");
        selectedProjectId.Current = 0;
        return null;
    }

    void Show(GuildProjectParam project, int difficulty)
    {
        // Can't be null here, because callers pass a project that FindProject returned, and that
        // requires the type.
        var type = Type!;
        selectedDifficulty = difficulty;
        maxDifficulty = project.MaxDifficultyLevel;
        // Remembered for the next Refresh to compare with.
        shownRun = RunOf(project);
        layout.Title.Shows = CreateText(type.NameKey());
        layout.Description.Shows = CreateText(type.DescriptionKey());
        layout.Picture.Icon = type.Icon;
        layout.DifficultyButtons.Setup(
            new(1, maxDifficulty, difficulty, OnDifficultyChanged, OnDifficultyChanged, OnDifficultyChanged));
        UpdateDifficultyLevel(project);
    }

    void OnDifficultyChanged(int value)
    {
        // Must come before the update, which reads the field for the level, the buttons and the
        // texts.
        selectedDifficulty = value;
        if (FindProject() is { } project) UpdateDifficultyLevel(project);
    }

    void UpdateDifficultyLevel(GuildProjectParam project)
    {
        // A project runs or waits at one difficulty only. If it runs at 2 and the player looks at
        // 3, neither flag below is set and 3 appears with its plain duration.
        var isShownLevel = project.DifficultyLevel() == selectedDifficulty;
        var isQueuedHere = isShownLevel && project.IsQueued();
        var isRunningHere = isShownLevel && project.IsRunning() && !project.IsQueued();
        // Comes before the level is looked up, so the buttons are right even if the design lacks
        // that difficulty and the rest stays unchanged.
        UpdateButtons(project, isRunningHere, isQueuedHere);
        if (Type!.GetDifficultyLevel(selectedDifficulty) is not { } level)
        {
            Log.Error<GuildProjectContent>(
                $"Could not find difficultyLevelType for difficulty level {selectedDifficulty}");
            return;
        }

        UpdateProjectTimer(isRunningHere ? project.Activation.EndTime : null, level.Duration);
        var tournament = Get<IGuildTournamentService>();
        // Without an active tournament the points are 0; otherwise they include the guild's boost.
        var points = tournament.TryGetActiveTournamentPointDefinition(out _)
            ? tournament.GetBuffedPointReward(level.TournamentPoints)
            : 0;
        layout.Rewards.Setup(
            level.GuildRewards, points, project.TournamentBoosterAcquisitionTime, level.TournamentBooster);
        // Progress belongs to the project's own difficulty; any other shows just the amounts that
        // the design requires.
        if (isShownLevel && project.TryGetGuildProjectTasks(out var tasks))
            layout.Requirements.Setup(project.BalancingId, tasks, level.RequiredResources);
        else layout.Requirements.Setup(level.RequiredResources);
        layout.Difficulty.SetSelectedDifficulty(selectedDifficulty);
    }

    void UpdateProjectTimer(int? endTime, int duration)
    {
        // Exactly one of the two timers is active: a countdown for a run, a fixed duration
        // otherwise.
        layout.StaticTimer.Active = endTime is null;
        layout.Timer.Active = endTime is not null;
        if (endTime is { } end) layout.Timer.UpdateTimerDisplay(end);
        else layout.Duration.Shows = CreateDurationFixed(duration);
    }

    void UpdateButtons(GuildProjectParam project, bool isRunningHere, bool isQueuedHere)
    {
        // Of Start, AddToQueue, StartDisabled, RemoveFromQueue and Overview, exactly one is
        // active. With an unlocked idle project, that is Start if nothing runs, AddToQueue if
        // another project runs and the queue is empty, and StartDisabled if the queue is full.
        var isLocked = selectedDifficulty > maxDifficulty;
        var isIdle = !project.IsRunning() && !project.IsQueued();
        var canBegin = isIdle && !isLocked && !Projects.AreMaxAmountOfProjectsRunning();
        var isAnyRunning = Projects.TryGetRunningProject(out _);
        layout.Start.Active = canBegin && !isAnyRunning;
        layout.AddToQueue.Active = canBegin && isAnyRunning;
        layout.StartDisabled.Active = !canBegin && !isRunningHere && !isQueuedHere;
        layout.RemoveFromQueue.Active = isQueuedHere;
        layout.Overview.Active = isRunningHere;
        // Hidden from members without the right, whereas RemoveFromQueue stays visible and is
        // refused when pressed.
        layout.Cancel.Active = isRunningHere && Members.CanPlayerPerformAction(GuildAction.CancelProject);
        layout.LockedDifficulty.Active = isLocked;
        if (isLocked) layout.LockedDifficultyText.Shows = GetLockedDifficultyLocaParams();
    }

    LocalizerParams GetLockedDifficultyLocaParams()
    {
        // A locked difficulty skips the next two reasons, so the missing completions are named
        // even when the queue is full.
        var isLocked = selectedDifficulty > maxDifficulty;
        if (!isLocked && Projects.TryGetRunningProject(out var running) && running.BalancingId == ProjectId
            && running.DifficultyLevel() != selectedDifficulty)
            return CreateText("projects.runsOnOtherDifficulty");

        if (!isLocked && Projects.AreMaxAmountOfProjectsRunning()) return CreateText("projects.queueFull");

        var completions = Projects.GetRequiredCompletionsUntilDifficultyUnlock(ProjectId, selectedDifficulty);
        return CreateText("projects.unlockedAfter", completions);
    }

    async Task OnStartButtonPress()
    {
        // Read before the right is checked, because the refusal also says whether starting or
        // queueing was denied. Queueing then happens at once, while a start asks first.
        var isAnyRunning = Projects.TryGetRunningProject(out _);
        if (!Members.CanPlayerPerformAction(GuildAction.StartProject))
            Refuse(isAnyRunning ? "projects.mayNotQueue" : "projects.mayNotStart");
        else if (isAnyRunning) await Guilds.StartGuildProject(ProjectId, selectedDifficulty);
        else await ConfirmAsync(shouldStart: true);
    }

    async Task OnCancelButtonPress()
    {
        // The record is looked up at the press, since the project may have changed from waiting to
        // running. A waiting one is removed without a question.
        if (!Members.CanPlayerPerformAction(GuildAction.CancelProject)) Refuse("projects.mayNotCancel");
        else if (FindProject() is not { } project) return;
        else if (project.IsQueued()) await Guilds.CancelGuildProject(ProjectId);
        else await ConfirmAsync(shouldStart: false);
    }

    /// <summary>
    /// The button is active only at the difficulty that runs, so the selected one is also the
    /// running one.
    /// </summary>
    Task OnOverviewButtonPress() =>
        Get<IUiStackingService>().AskAsync(new GuildProjectParticipationDialog(ProjectId, selectedDifficulty));

    Task ConfirmAsync(bool shouldStart) =>
        Get<IUiStackingService>().AskAsync(new GuildProjectConfirmationDialog(shouldStart, Type!, selectedDifficulty));

    /// <summary>All buttons stand in the same place, so the reason floats up from their row.</summary>
    void Refuse(string reason) => Get<IFloatingTextService>().ShowText(
        layout.All<Button>().Last(button => button.IsEnabled), CreateText(reason));
}
