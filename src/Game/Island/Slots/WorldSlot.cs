using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Sync;

namespace Kestrel.Tidewood.Game.Island.Slots;

/// <summary>
/// A place on the island where one thing can stand: a resident, a board, a boat. The entity also has its world
/// position, rotation and scale.
/// </summary>
public readonly record struct WorldSlot(int Id);

/// <summary>
/// Lets an entity stand on a slot and go along with it: <c>entity.Set(new UsedWorldSlotId(7))</c>. If there is no such
/// slot yet, it waits where it is.
/// </summary>
public readonly record struct UsedWorldSlotId(int Value);

public static class WorldSlots
{
    extension(Engine.Entities.World world)
    {
        public Entity? FindWorldSlot(int id)
        {
            foreach (var slot in world.With<WorldSlot>())
                if (slot.Get<WorldSlot>().Id == id) return slot;
            return null;
        }
    }

    /// <summary>Whether something stands on the slot.</summary>
    public static bool IsTaken(Entity slot) => slot.TryGet<DataSyncReceivers>(out var users) && users.Count > 0;
}
