using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Conditions;

/// <summary>
/// Asks a service again whenever one of the named events is sent:
/// <c>new EventCondition(events, () => quests.IsDone(id)).On&lt;QuestFinishedEvent&gt;()</c>.
/// </summary>
public class EventCondition(IEventsDispatcher events, Func<bool> isTrue) : AScriptableCondition
{
    readonly List<Func<IDisposable>> sources = [];
    readonly List<IDisposable> subscriptions = [];

    /// <summary>Names an event that can change the answer. Call it before anybody listens.</summary>
    public EventCondition On<TEvent>(Func<TEvent, bool>? matters = null) where TEvent : IGameEvent
    {
        sources.Add(() => events.AddListener<TEvent>(sent =>
        {
            if (matters?.Invoke(sent) ?? true) ConditionUpdated(isTrue());
        }));
        return this;
    }

    public override bool IsConditionTrue() => isTrue();

    public override bool CanConditionChange() => sources.Count > 0;

    protected override void OnFirstConditionListenerAdded() =>
        subscriptions.AddRange(sources.Select(subscribe => subscribe()));

    protected override void OnLastConditionListenerRemoved()
    {
        foreach (var subscription in subscriptions) subscription.Dispose();
        subscriptions.Clear();
    }
}
