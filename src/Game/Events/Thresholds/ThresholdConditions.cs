/*
 * Answers yes-or-no questions about a player's progress on an event's ladder and reports when the
 * answer may have changed. The base class looks up the ladder, the running event and the player's
 * state, then leaves the decision to IsTrue. With the first listener it takes the subscriptions
 * that Subscribe returns, and it gives them up with the last one. The handlers of the derived
 * classes call Report, which works the answer out afresh.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Events.Thresholds;

/// <summary>A question about the player's place on an event's ladder. False unless the event runs.</summary>
public abstract class AEventThresholdCondition(Toolbox tools, EventType eventToCheck) : AScriptableCondition
{
    readonly List<IDisposable> subscriptions = [];

    protected Toolbox Tools => tools;

    protected ThresholdEventType? Ladder => tools.Get<IBalancingDataService>().Current.LadderOf(eventToCheck.Id);

    public sealed override bool CanConditionChange() => true;

    /// <summary>
    /// A failed lookup gives false before IsTrue is asked, so a check for "not reachable" is false
    /// as well when the event doesn't run.
    /// </summary>
    public sealed override bool IsConditionTrue()
    {
        var events = tools.Get<IEventService>();
        if (Ladder is not { } ladder || !events.TryGetActiveEventByBalancingId(eventToCheck.Id, out var run)
            || !events.TryGetEventThresholdByServerId(run.EventId, out var state)) return false;
        // An id of 0 means that the state has no bracket yet, so the one predicted from the
        // player's facts takes its place.
        return IsTrue(ladder, state, state.LevelBracketId != 0
            ? state.LevelBracketId
            : ladder.GetPredictedLevelBracketId(tools.Get<IPlayerFacts>()));
    }

    /// <summary>
    /// Use the id passed in, not the one in the state, which may still be 0.
    /// </summary>
    protected abstract bool IsTrue(ThresholdEventType ladder, EventThresholdParam state, int levelBracketId);

    protected abstract IEnumerable<IDisposable> Subscribe(IEventsDispatcher events);

    protected void Report() => ConditionUpdated(IsConditionTrue());

    protected sealed override void OnFirstConditionListenerAdded() =>
        subscriptions.AddRange(Subscribe(tools.Get<IEventsDispatcher>()));

    /// <summary>
    /// Clearing the list lets a later first listener subscribe afresh, without old entries being
    /// disposed of twice.
    /// </summary>
    protected sealed override void OnLastConditionListenerRemoved()
    {
        foreach (var subscription in subscriptions) subscription.Dispose();
        subscriptions.Clear();
    }
}

/// <summary>Whether the points that the player holds reach the next threshold.</summary>
public sealed class EventThresholdReachableCondition(
    Toolbox tools, EventType eventToCheck, bool checkForNotReachable = false)
    : AEventThresholdCondition(tools, eventToCheck)
{
    /// <summary>Free points included. Beyond the end of a ladder, those of its last threshold.</summary>
    public static long GetPointRequirementForNextThreshold(
        EventThresholdParam? state, ThresholdEventType ladder, int levelBracketId)
    {
        // Each step overwrites the requirement until one lies above the player's points. With
        // steps at 10, 30 and 60, 30 points give 60, as a threshold just reached is passed; 80
        // points run off the end and keep 60. No state counts as 0 points, and no bracket gives 0.
        var requirement = 0L;
        foreach (var step in ThresholdEventUtils.RequireBracket(ladder, levelBracketId)?.Steps() ?? [])
            if ((requirement = step.Points) > (state?.Points ?? 0)) break;
        return requirement;
    }

    protected override bool IsTrue(ThresholdEventType ladder, EventThresholdParam state, int levelBracketId)
    {
        var needed = GetPointRequirementForNextThreshold(state, ladder, levelBracketId) - state.Points;
        // The comparison binds before the !=, so the flag turns the answer round. With 30 points
        // delivered and the next step at 60, holding 30 is enough. Beyond the last step the need
        // is negative, and holding none is enough.
        return Tools.Get<IPlayerInventoryService>().GetAmount(ladder.PointsType) >= needed != checkForNotReachable;
    }

    protected override IEnumerable<IDisposable> Subscribe(IEventsDispatcher events) => Ladder is not { } ladder
        ? []
        :
        [
            events.AddListener<EventThresholdUpdatedEvent>(_ => Report()),
            events.AddListener<InventoryChangedEvent>(update =>
            {
                // Changes to other items can't alter the answer.
                if (update.Changes.Any(change => change.Item == ladder.PointsType)) Report();
            }),
        ];
}

/// <summary>Whether the delivered points have reached the threshold of that number, counted from 1.</summary>
public sealed class EventThresholdReachedCondition(
    Toolbox tools, EventType eventToCheck, int thresholdNumber, bool delayConditionUpdateUntilAfterDialogClose = false)
    : AEventThresholdCondition(tools, eventToCheck)
{
    /// <summary>
    /// Without a bracket the comparison is with null, which is false.
    /// </summary>
    protected override bool IsTrue(ThresholdEventType ladder, EventThresholdParam state, int levelBracketId) =>
        ladder.FindBracket(levelBracketId)?.StepsReached(state.Points) >= thresholdNumber;

    /// <summary>
    /// Runs when the base class adds the results to its list. Both handlers share the two locals,
    /// which last as long as the subscriptions.
    /// </summary>
    protected override IEnumerable<IDisposable> Subscribe(IEventsDispatcher events)
    {
        var dialog = Ladder is { } ladder ? ThresholdEventDialogs.IdentifierOf(ladder) : null;
        var isWaiting = false;
        yield return events.AddListener<EventThresholdUpdatedEvent>(_ =>
        {
            // Decided anew at each update: while the ladder's dialog is open the report is held
            // back, and the removal of its identifier makes up for it. This delays the report
            // alone; IsConditionTrue already gives the new answer if asked.
            isWaiting = delayConditionUpdateUntilAfterDialogClose && dialog is not null
                && Tools.Get<IUiIdentifierService>().Exists(dialog);
            if (!isWaiting) Report();
        });
        yield return events.AddListener<UiIdentifierRemovedEvent>(removed =>
        {
            if (!isWaiting || removed.UiIdentifier != dialog) return;
            isWaiting = false;
            Report();
        });
    }
}
