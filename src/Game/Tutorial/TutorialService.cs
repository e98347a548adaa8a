/*
 * Decides which lesson runs and when, and keeps the list of finished ones in the remote key-value
 * storage. LoadFinishedGuidances has to come before StartTutorialAsync. A lesson that is due
 * passes through BeReadyToStart: parallel and waiting ones run at once, the others queue up, and
 * ProcessQueue lets one at a time lead, marked by CurrentlyActiveNonParallelGuidanceId.
 * ExecuteGuidanceAsync runs it; success leads to Finish, which saves it and calls the next, while
 * a failure suspends the whole tutorial.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Inbox.Toasts;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Services.Tracking;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Presentation;
using Kestrel.Tidewood.Game.Tutorial.Steps;

namespace Kestrel.Tidewood.Game.Tutorial;

/// <param name="guidances">In the order in which they are looked at.</param>
sealed class TutorialService(IEnumerable<TutorialGuidance> guidances) : TutorialPresentation, ITutorialService
{
    /// <summary>
    /// No lesson may have this id, or it would count as none while it leads.
    /// </summary>
    const int NoActiveGuidanceId = -1;

    /// <summary>Lets what has just ended start what follows from it.</summary>
    const double SecondsToSettle = .5;

    const string TutorialFinishedClientFunnelTrackingEventName = "TUTORIAL_END";

    /// <summary>
    /// Holds only lessons that will lead the player; parallel and waiting ones never enter it.
    /// </summary>
    readonly Queue<TutorialGuidance> pending = [];
    readonly List<GuidanceController> running = [];
    readonly HashSet<int> runningIds = [];
    /// <summary>
    /// One subscription for each lesson whose conditions aren't met yet. They outlive a suspension:
    /// one that fires meanwhile is dropped, and the next start looks at its lesson afresh.
    /// </summary>
    readonly Dictionary<TutorialGuidance, IDisposable> awaited = [];
    readonly List<int> finished = [];
    bool isInitialized, isSuspended;

    public int CurrentlyActiveNonParallelGuidanceId { get; private set; } = NoActiveGuidanceId;

    public bool IsTutorialGuidanceActive => CurrentlyActiveNonParallelGuidanceId != NoActiveGuidanceId;

    /// <summary>
    /// The same as the property above, because waiting lessons never become the current one.
    /// </summary>
    public bool IsNonWaitingTutorialGuidanceActive => IsTutorialGuidanceActive;

    IRemoteKeyValueStorageService Values => Get<IRemoteKeyValueStorageService>();

    /// <summary>After each game state. What can't be read in the saved progress is passed over.</summary>
    public void LoadFinishedGuidances()
    {
        // Cleared first, as this runs again after each game state. "3,x,8" gives 3 and 8 and a
        // warning for x, which the next save then leaves out.
        finished.Clear();
        foreach (var part in Values.Get(RemoteKeys.TutorialFinishedGuidanceIds)
            .Split(',', StringSplitOptions.RemoveEmptyEntries))
        {
            if (int.TryParse(part, out var id)) finished.Add(id);
            else Log.Warning<TutorialService>($"\"{part}\" in the saved progress is no lesson");
        }
        isInitialized = true;
    }

    public Task StartTutorialAsync()
    {
        // Before loading, no lesson would count as finished, and old ones would come again.
        if (!isInitialized) Log.Error<TutorialService>("Tried to start TutorialService before initializing!");
        else
        {
            // Must be cleared first: BeReadyToStart and ProcessQueue do nothing while it is set.
            isSuspended = false;
            CheckAllTutorialGuidanceConditions();
            ProcessQueue();
        }
        return Task.CompletedTask;
    }

    public bool IsTutorialGuidanceFinished(int tutorialGuidanceId) => finished.Contains(tutorialGuidanceId);

    public Task SaveFinishedGuidanceAsync(TutorialGuidance guidance)
    {
        if (finished.Contains(guidance.Id)) return Task.CompletedTask;
        // Added before the save, so the lesson counts as finished even while the network is slow
        // or down.
        finished.Add(guidance.Id);
        return SaveFinishedTutorialGuidancesAsync();
    }

    public Task RevertSavedFinishedGuidanceAsync(int guidanceId) =>
        finished.Remove(guidanceId) ? SaveFinishedTutorialGuidancesAsync() : Task.CompletedTask;

    public void SkipTutorial() => Guard.InBackground(async () =>
    {
        // Finishing a lesson can start the next one, so this goes round until none is running.
        while (running.Count > 0)
        {
            FinishAll(withSuccess: true);
            await Loop.Delay(SecondsToSettle);
        }
        CleanUp();
    });

    /// <summary>
    /// Everything is cleaned up at once, so that a new start within the next moment finds nothing of the old one.
    /// </summary>
    public void SuspendTutorial()
    {
        // Set before the lessons are ended, so that ExecuteGuidanceAsync stops after its clean-up
        // and neither saves them nor starts another.
        isSuspended = true;
        pending.Clear();
        CurrentlyActiveNonParallelGuidanceId = NoActiveGuidanceId;
        FinishAll(withSuccess: false);
        Guard.Run(CleanUp);
        Announce();
    }

    /// <summary>
    /// Passes over conditions, queue and finished list, and doesn't make the lesson the current
    /// one, so it can run beside the one that leads. An unknown id does nothing.
    /// </summary>
    public void ForceStartGuidance(int guidanceId)
    {
        if (guidances.FirstOrDefault(each => each.Id == guidanceId) is { } guidance)
            Guard.InBackground(() => ExecuteGuidanceAsync(guidance));
    }

    void CheckAllTutorialGuidanceConditions()
    {
        foreach (var guidance in guidances)
        {
            if (finished.Contains(guidance.Id)) continue;
            // Asked before readiness, so a lesson that is both due and obsolete is saved without
            // being shown.
            if (guidance.IsObsolete) SaveInBackground(guidance);
            else if (guidance.IsReadyToStart) BeReadyToStart(guidance);
            else if (!awaited.ContainsKey(guidance)) Await(guidance);
        }
    }

    void Await(TutorialGuidance guidance) => awaited[guidance] = guidance.StartingConditions.Watch(isReady =>
    {
        if (!isReady) return;
        if (awaited.Remove(guidance, out var subscription)) subscription.Dispose();
        BeReadyToStart(guidance);
    });

    void BeReadyToStart(TutorialGuidance guidance)
    {
        // A lesson can be reported more than once, for instance while it runs and its conditions
        // still hold.
        if (isSuspended || pending.Contains(guidance) || runningIds.Contains(guidance.Id)
            || finished.Contains(guidance.Id)) return;
        if (guidance.IsParallel || guidance.IsWaitingTutorialGuidance)
            Guard.InBackground(() => ExecuteGuidanceAsync(guidance));
        else
        {
            pending.Enqueue(guidance);
            ProcessQueue();
        }
    }

    void ProcessQueue()
    {
        if (isSuspended) return;
        // This can start a lesson through BeReadyToStart, which calls back into this method, so
        // whether one is active is asked only afterwards.
        if (pending.Count == 0) CheckAllTutorialGuidanceConditions();
        if (IsTutorialGuidanceActive) return;
        if (pending.Count == 0)
        {
            Announce();
            return;
        }
        var next = pending.Dequeue();
        // The lesson may have become obsolete while it stood in the queue.
        if (next.IsObsolete)
        {
            SaveInBackground(next);
            ProcessQueue();
            return;
        }
        // Set before the announcement and the start, so that listeners read the new id and no
        // second lesson can begin.
        CurrentlyActiveNonParallelGuidanceId = next.Id;
        Announce();
        Guard.InBackground(() => ExecuteGuidanceAsync(next));
    }

    async Task ExecuteGuidanceAsync(TutorialGuidance guidance)
    {
        if (!runningIds.Add(guidance.Id)) return;
        var controller = Stage.Root.Add(new GuidanceController(guidance.TutorialLogic));
        running.Add(controller);
        var isSuccess = false;
        try
        {
            isSuccess = await controller.ExecuteAsync();
        }
        catch (Exception failure) when (failure is not OperationCanceledException)
        {
            Log.Exception<TutorialService>(failure);
        }
        finally
        {
            // Freed before Finish, so that a lesson that was put off can start again from there.
            runningIds.Remove(guidance.Id);
            running.Remove(controller);
            controller.Destroy();
        }
        if (isSuspended) return;
        if (isSuccess) Finish(guidance);
        else
        {
            Log.Error<TutorialService>(
                $"Tutorial guidance {guidance.TutorialLogic.Name} (id {guidance.Id}) failed! Suspending tutorial");
            SuspendTutorial();
        }
    }

    void Finish(TutorialGuidance guidance)
    {
        if (guidance.CompletesTutorial)
        {
            Events.SendEvent(new TutorialCompletedEvent());
            Get<ITrackingHelper>().ClientFunnel(TutorialFinishedClientFunnelTrackingEventName);
        }
        if (!guidance.IsPutOff()) SaveInBackground(guidance);
        // A parallel or forced lesson stops here: if 12 ends while 7 leads, 7 stays current.
        if (CurrentlyActiveNonParallelGuidanceId != guidance.Id) return;
        CurrentlyActiveNonParallelGuidanceId = NoActiveGuidanceId;
        ProcessQueue();
    }

    /// <summary>Nobody waits for it: a lost connection must not hold up the next lesson.</summary>
    void SaveInBackground(TutorialGuidance guidance) =>
        Guard.InBackground(() => SaveFinishedGuidanceAsync(guidance));

    async Task SaveFinishedTutorialGuidancesAsync()
    {
        Values.Set(RemoteKeys.TutorialFinishedGuidanceIds, string.Join(',', finished));
        try
        {
            await Values.SavePendingChangesAsync();
        }
        catch (NetworkException)
        {
            // The store has logged it. The next lesson saves them all again.
        }
        // Also sent after a NetworkException, since the list in memory has changed either way.
        Events.SendEvent(new FinishedTutorialGuidancesUpdated());
    }

    void FinishAll(bool withSuccess)
    {
        // Goes backwards because a lesson that ends may leave the list during the loop: when index
        // 2 goes, 1 and 0 still hold.
        for (var last = running.Count - 1; last >= 0; last--) running[last].ForceFinish(withSuccess);
    }

    /// <summary>Each lesson has cleaned up after itself. This also frees what something else may have left.</summary>
    void CleanUp()
    {
        RemoveAllTutorialAssets();
        Get<Engine.Entities.World>().UnblockInteractions();
        Get<IInputService>().UnblockAll();
        Get<IInGameNotificationService>().EndTutorialPause();
    }

    void Announce() => Events.SendEvent(new ActiveTutorialGuidanceChanged(CurrentlyActiveNonParallelGuidanceId));
}
