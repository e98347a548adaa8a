using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.World;

namespace Kestrel.Tidewood.Game.Island.Buildings;

/// <summary>Hides the entity's view while this event isn't running.</summary>
public readonly record struct DisabledWhenEventIsNotRunning(Id<EventType> EventBalancingId);

[RunsIn(SystemGroup.Input)]
sealed class DisableWhenEventIsNotRunningSystem : GameSystem
{
    bool needsUpdate;

    /// <summary>Asks for a full pass in the next update.</summary>
    public void TriggerUpdate() => needsUpdate = true;

    protected override void OnCreated()
    {
        Require<DisabledWhenEventIsNotRunning>();
        Stage.Events.AddListener<EventStartedEvent>(_ => TriggerUpdate());
        Stage.Events.AddListener<EventEndedEvent>(_ => TriggerUpdate());
    }

    protected override void Update(float delta)
    {
        var all = World.With<DisabledWhenEventIsNotRunning>();
        foreach (var entity in needsUpdate ? all.GetEnumerator() : all.Changed<DisabledWhenEventIsNotRunning>())
        {
            var id = entity.Get<DisabledWhenEventIsNotRunning>().EventBalancingId;
            entity.Hide(HideReasons.EventNotRunning, !Get<IEventService>().TryGetActiveEventByBalancingId(id, out _));
        }
        needsUpdate = false;
    }
}
