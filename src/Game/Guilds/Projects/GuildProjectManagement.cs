/*
 * Keeps the guild's projects by balancing id and replaces them whole whenever a list arrives
 * through SetGuildProjects, which the start, cancel and info requests also feed with their
 * answers. Each replacement ends in Announce, which points one timer at the end of the running
 * project and sends the update event. When the timer fires, HandOver clears the ended run and
 * starts the waiting one locally, then announces again, so the timer moves on to the next end.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Projects;

sealed class GuildProjectManagement : GameService, IGuildProjectManagement
{
    const int MaxAmountOfRunningProjects = 1, MaxAmountOfQueuedProjects = 1;

    readonly Dictionary<int, GuildProjectParam> projects = [];
    /// <summary>
    /// One instance serves all announcements, so listeners must read the current records rather
    /// than expect a change in it.
    /// </summary>
    readonly GuildProjectsUpdatedEvent updated = new();
    DefaultTimer? finishTimer;

    int Now => Get<ITimeService>().CurrentUtcTimestampInt;

    INetworkService Network => Get<INetworkService>();

    public void SetGuildProjects(IEnumerable<GuildProjectParam> all)
    {
        projects.Clear();
        // If two entries share an id, the first stays and the later one is logged and dropped.
        foreach (var project in all)
            if (!projects.TryAdd(project.BalancingId, project))
                Log.Warning<GuildProjectManagement>(
                    $"GuildProject with balancing id {project.BalancingId} already exists in lookup dictionary!");
        Announce();
    }

    public async Task<GuildProjectInfoResponse> GetGuildProjectInfoAsync()
    {
        var answer = await Network.AskAcrossReconnectsAsync(new GuildProjectInfoRequest());
        SetGuildProjects(answer.GuildProject);
        return answer;
    }

    public async Task<StartGuildProjectResponse> StartGuildProject(int projectBalancingId, int difficultyLevel)
    {
        // A project that runs already is refused even if the queue is empty. Another one is
        // refused only when both places are taken, and the throw comes before a request is built.
        if (TryGetRunningProject(out var running) && running.BalancingId == projectBalancingId
            || AreMaxAmountOfProjectsRunning())
            throw new MaxAmountOfProjectsReachedException();

        var request = new StartGuildProjectRequest
        {
            BalancingId = projectBalancingId, DifficultyLevel = difficultyLevel,
        };
        var answer = await Network.SendNetworkMessageAsync(request, isShared: true);
        SetGuildProjects(answer.GuildProject);
        return answer;
    }

    public async Task<CancelGuildProjectResponse> CancelGuildProject(int projectBalancingId)
    {
        var request = new CancelGuildProjectRequest { BalancingId = projectBalancingId };
        var answer = await Network.SendNetworkMessageAsync(request, isShared: true);
        SetGuildProjects(answer.GuildProject);
        return answer;
    }

    public bool TryGetRunningProject([NotNullWhen(true)] out GuildProjectParam? project)
    {
        // The end time is checked too, because a project still counts as running between its end
        // and the moment HandOver clears it.
        project = projects.Values.FirstOrDefault(known => known.IsRunning() && known.Activation.EndTime > Now);
        return project is not null;
    }

    public bool TryGetProjectById(int projectBalancingId, [NotNullWhen(true)] out GuildProjectParam? project) =>
        projects.TryGetValue(projectBalancingId, out project);

    /// <summary>
    /// Goes by the running state alone, without the clock, so an ended project holds its place
    /// until HandOver or a new list removes it.
    /// </summary>
    public bool AreMaxAmountOfProjectsRunning() =>
        projects.Values.Count(project => project.IsRunning()) >= MaxAmountOfRunningProjects
        && projects.Values.Count(project => !project.IsRunning() && project.IsQueued()) >= MaxAmountOfQueuedProjects;

    public int GetRequiredCompletionsUntilDifficultyUnlock(int projectBalancingId, int difficultyLevel)
    {
        if (!TryGetProjectById(projectBalancingId, out var project))
        {
            Log.Error<GuildProjectManagement>($"Could not find GuildProjectParam with id {projectBalancingId}");
            return -1;
        }
        if (project.MaxDifficultyLevel >= difficultyLevel) return 0;

        if (Design.GuildProjects.Find(new(projectBalancingId)) is not { } type)
        {
            Log.Error<GuildProjectManagement>($"Could not find guild project balancing with id {projectBalancingId}");
            return -1;
        }
        // Completions count only towards the first locked difficulty. With 2 unlocked, 3
        // completions and 10 required, difficulty 3 needs 7 more, while difficulty 4 needs its
        // full number.
        var counted = difficultyLevel == project.MaxDifficultyLevel + 1 ? project.Completions : 0;
        // The subtraction binds before the fallback, so an unknown difficulty makes the whole term
        // null and gives -1.
        return type.GetDifficultyLevel(difficultyLevel)?.RequiredCompletionsOfPreviousLevelToUnlock - counted ?? -1;
    }

    void Announce()
    {
        var timers = Get<ITimerService>();
        // The old end time may no longer hold, and with no project running the timer must stay
        // cancelled.
        if (finishTimer is not null) timers.CancelTimer(finishTimer);
        if (TryGetRunningProject(out var running))
        {
            finishTimer ??= new(HandOver, 0, "ProjectFinishTimer");
            finishTimer.EndTimestamp = running.Activation.EndTime;
            timers.UpdateScheduledTimer(finishTimer);
        }
        Events.SendEvent(updated);
    }

    /// <summary>Predicts what the server does when the time is over. Its next list replaces the prediction.</summary>
    void HandOver()
    {
        // Read once, so that the ended run and the one that follows are judged by the same moment.
        var now = Now;
        foreach (var project in projects.Values)
        {
            if (project.Activation is not { } run) continue;

            // This changes the records and not the dictionary, so the loop may go on. If the
            // design doesn't know the waiting project or its difficulty, it keeps waiting.
            if (!run.Running) project.Activation = Started(project, now) ?? run;
            else if (run.EndTime <= now) project.Activation = null;
        }
        Announce();
    }

    GuildProjectActivationParam? Started(GuildProjectParam queued, int now)
    {
        var type = Design.GuildProjects.Find(new(queued.BalancingId));
        if (type?.GetDifficultyLevel(queued.DifficultyLevel()) is not { } level) return null;

        // The run begins with its full duration: at 1000, a duration of 600 ends at 1600. Each
        // task gets its target but no progress.
        return new()
        {
            DifficultyLevel = level.Level, Running = true,
            Duration = level.Duration, RemainingTime = level.Duration, EndTime = now + level.Duration,
            Task =
            {
                level.RequiredResources.Select(wanted => new GuildProjectTaskParam
                {
                    BalancingId = wanted.Item.Id, InventoryGroupId = wanted.Item.Group.Value,
                    TargetAmount = (int)wanted.Amount,
                }),
            },
        };
    }
}
