using Kestrel.Tidewood.Engine.Entities;

namespace Kestrel.Tidewood.Game.Island.Taps;

/// <summary>A tap on this entity also counts as a tap on another. The entity itself is never selected.</summary>
public readonly record struct InteractionForward(Entity TargetEntity);

[RunsIn(SystemGroup.Input, Place.First)]
[RunsAfter<InputInteractableSystem>]
sealed class InteractableForwardingTapSystem : GameSystem
{
    Query Tapped => World.With<InteractableInput>().With<InteractionForward>();

    protected override void OnCreated() => Require(Tapped);

    protected override void Update(float delta)
    {
        foreach (var entity in Tapped)
            if (entity.Get<InteractionForward>().TargetEntity is { Exists: true } target)
                target.Set(entity.Get<InteractableInput>());
    }
}
