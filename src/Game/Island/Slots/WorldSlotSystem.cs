/*
 * Links each user to the slot with its id through data sync, so that the slot's later moves carry
 * over. Update picks the users to look at, and Claim makes the link and copies the slot's
 * transform straight away.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Sync;

namespace Kestrel.Tidewood.Game.Island.Slots;

/// <summary>Brings things to the slots that they ask for.</summary>
[RunsIn(SystemGroup.Sync)]
[RunsAfter<DataSyncCleanUpSystem>]
sealed class WorldSlotSystem : GameSystem
{
    Query Users => World.With<UsedWorldSlotId>().With<WorldPosition>().With<WorldRotation>().With<WorldScale>();

    protected override void OnCreated()
    {
        Require<WorldSlot>();
        Require(World.With<UsedWorldSlotId>());
    }

    /// <summary>A new slot may be the one that somebody waits for.</summary>
    protected override void Update(float delta)
    {
        var isSlotNew = World.With<WorldSlot>().HasChanged<WorldSlot>();
        // Without a matching slot the link is removed, so the user stops following the slot it had
        // before.
        foreach (var user in isSlotNew ? Users.GetEnumerator() : Users.Changed<UsedWorldSlotId>())
            if (World.FindWorldSlot(user.Get<UsedWorldSlotId>().Value) is { } slot) Claim(slot, user);
            else user.RemoveDataSync();
    }

    static void Claim(Entity slot, Entity user)
    {
        // Already linked to this slot. Going on would count the user itself as a rival and link it
        // again.
        if (user.TryGet<DataSyncSource>(out var place) && place.SourceEntity == slot) return;
        // A taken slot only causes a warning; the user is linked all the same.
        if (WorldSlots.IsTaken(slot)) Log.Warning<WorldSlotSystem>($"{slot.Get<WorldSlot>()} has several users.");
        slot.AddDataSync(user, DataSyncOptions.PositionRotationScale);
        user.Set(slot.Get<WorldPosition>()).Set(slot.Get<WorldRotation>()).Set(slot.Get<WorldScale>());
    }
}
