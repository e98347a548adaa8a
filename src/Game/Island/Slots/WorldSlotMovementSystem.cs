using Kestrel.Tidewood.Engine.Entities;

namespace Kestrel.Tidewood.Game.Island.Slots;

/// <summary>Carries the user of a dynamic slot along when the slot moves or turns.</summary>
[RunsAfter<HandleWorldSlotsSystem>]
sealed class WorldSlotMovementSystem : GameSystem
{
    Query Slots => World.With<WorldSlot>().With<WorldSlotUsage>()
        .With<WorldPosition>().With<WorldRotation>().With<WorldScale>();

    protected override void OnCreated() => Require(Slots);

    protected override void Update(float delta)
    {
        foreach (var slot in Slots.Changed<WorldPosition, WorldRotation>())
        {
            var position = slot.Get<WorldPosition>();
            var rotation = slot.Get<WorldRotation>();
            var scale = slot.Get<WorldScale>();

            // Later look-ups and claims must find the slot's current position.
            var moved = new WorldSlot(slot.Get<WorldSlot>().Id, position.Value, rotation.Value, scale.Value);
            if (moved != slot.Get<WorldSlot>()) slot.Set(moved);
            if (slot.Get<WorldSlotUsage>().Usage is { Exists: true } user) user.Set(position).Set(rotation).Set(scale);
        }
    }
}

/// <summary>Lets a destroyed dynamic slot go for good, once every system of the frame could see it.</summary>
sealed class WorldSlotCleanupSystem : GameSystem
{
    Query Destroyed => World.With<WorldSlotCleanup>().Without<WorldSlot>();

    protected override void OnCreated() => Require(Destroyed);

    protected override void Update(float delta)
    {
        foreach (var slot in Destroyed) World.EndSimulation.Do(() => slot.Remove<WorldSlotCleanup>());
    }
}
