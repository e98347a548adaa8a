/*
 * Matches entities that carry a UsedWorldSlotId with slots of that id, and keeps the result in
 * each slot's WorldSlotUsage. An update first strips destroyed claimants, then frees the slots
 * whose user no longer claims them, and last lets new claimants in; this order matters, since each
 * step relies on the one before. Placing copies the slot's transform once, and
 * WorldSlotMovementSystem handles later moves.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.World.SeamlessZoom;

namespace Kestrel.Tidewood.Game.Island.Slots;

/// <summary>Records who uses which slot, and places each new user once. It idles while nothing changes.</summary>
sealed class HandleWorldSlotsSystem : GameSystem
{
    /// <summary>
    /// Claimants at the last pass. If it was 5 and a living entity drops its UsedWorldSlotId, the
    /// count of 4 reveals that a slot may have to be freed.
    /// </summary>
    int claimCount;

    Query Slots => World.With<WorldSlot>().With<WorldSlotUsage>();

    Query Claimants => World.Everything.With<UsedWorldSlotId>().With<Alive>();

    /// <summary>
    /// UsedWorldSlotId is a clean-up component, so it outlasts its entity's destruction and can
    /// still be found here.
    /// </summary>
    Query DeletedClaimants => World.Everything.With<UsedWorldSlotId>().Without<Alive>();

    protected override void OnCreated() => Require<WorldSlot>();

    protected override void Update(float delta)
    {
        var hasChanged = !DeletedClaimants.IsEmpty || claimCount != Claimants.Count
            || Claimants.HasChanged<UsedWorldSlotId>() || Slots.HasChanged<WorldSlot>();
        if (!hasChanged) return;
        claimCount = Claimants.Count;
        // Must come before Release: while a destroyed entity keeps the component, Claims may still
        // hold for it and its slot would stay occupied.
        foreach (var deleted in DeletedClaimants) deleted.Remove<UsedWorldSlotId>();
        foreach (var slot in Slots) Release(slot);

        // A changed slot may suit anyone who waits, so all claimants are tried again. Those
        // recorded on a slot of their id return early from Claim.
        var isNewSlot = Slots.HasChanged<WorldSlot>();
        foreach (var claimant in isNewSlot ? Claimants.GetEnumerator() : Claimants.Changed<UsedWorldSlotId>())
            Claim(claimant);
    }

    /// <summary>If its user is gone or wants another slot, it goes to the next entity that claims it.</summary>
    void Release(Entity slot)
    {
        var id = slot.Get<WorldSlot>().Id;
        if (slot.Get<WorldSlotUsage>().Usage is not { } user || Claims(user, id)) return;
        slot.Set(new WorldSlotUsage(null));
        foreach (var other in Claimants)
            if (Claims(other, id)) Claim(other);
    }

    void Claim(Entity claimant)
    {
        var id = claimant.Get<UsedWorldSlotId>().Value;
        // Slots may share an id. The search goes on past the first match, because the claimant may
        // already hold a later one and must then stay there.
        Entity? first = null;
        foreach (var candidate in Slots)
        {
            if (candidate.Get<WorldSlot>().Id != id) continue;
            if (candidate.Get<WorldSlotUsage>().Usage == claimant) return;
            first ??= candidate;
        }
        if (first is not { } slot) return;
        if (claimant.Has<OtherPlayerOwnedTag>())
        {
            // The slot stays with the player's own entity, which is only set aside.
            Place(claimant, slot.Get<WorldSlot>());
            return;
        }
        if (slot.Get<WorldSlotUsage>().Usage is { } user)
            Log.Warning<HandleWorldSlotsSystem>(
                $"Duplicated world slot usages of entity {claimant} on slot {id} with {user}");
        // A newcomer replaces the recorded user, whose own transform is left alone.
        slot.Set(new WorldSlotUsage(claimant));
        Place(claimant, slot.Get<WorldSlot>());
    }

    static bool Claims(Entity entity, int id) =>
        entity.Exists && entity.TryGet<UsedWorldSlotId>(out var used) && used.Value == id;

    static void Place(Entity user, WorldSlot slot)
    {
        if (user.Has<WorldPosition>() && user.Has<WorldScale>() && user.TryGet<WorldRotation>(out var rotation))
            user.Set(new WorldPosition(slot.Position))
                .Set(rotation with { Value = slot.Rotation })
                .Set(new WorldScale(slot.Scale));
        // Keeps the offset between the original and the final position. With an original of (0, 0,
        // 0), a final of (0, 3, 0) and a slot at (5, 0, 2), the new final position is (5, 3, 2).
        if (user.TryGet<SeamlessZoomInput>(out var zoom))
            user.Set(zoom with
            {
                OriginalPosition = slot.Position, OriginalScale = slot.Scale,
                FinalPosition = slot.Position + zoom.FinalPosition - zoom.OriginalPosition,
            });
    }
}
