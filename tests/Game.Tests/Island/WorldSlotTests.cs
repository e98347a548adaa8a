using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Slots;

namespace Kestrel.Tidewood.Game.Tests.Island;

public sealed class WorldSlotTests
{
    static readonly Vector3 Pier = new(7, 0, 1), Market = new(3, 0, 3);

    [Fact]
    public void Things_wait_for_their_slot_and_go_along_with_it()
    {
        using var island = new TestIsland();
        var world = island.Get<Engine.Entities.World>();
        var boat = Place(new()).Set(new UsedWorldSlotId(7));
        Assert.Equal(default, PlaceOf(boat));

        var pier = Place(Pier).Set(new WorldSlot(7));
        Assert.Equal(Pier, PlaceOf(boat));
        Assert.True(WorldSlots.IsTaken(pier));
        pier.Set(new WorldPosition(Pier + Vector3.UnitX));
        Assert.Equal(Pier + Vector3.UnitX, PlaceOf(boat));

        Place(Market).Set(new WorldSlot(9));
        boat.Set(new UsedWorldSlotId(9));
        Assert.Equal(Market, PlaceOf(boat));
        Assert.False(WorldSlots.IsTaken(pier));

        Entity Place(Vector3 at) =>
            world.Create().Set(new WorldPosition(at)).Set(new WorldRotation()).Set(new WorldScale());

        Vector3 PlaceOf(Entity entity)
        {
            island.Player.RunFor(.1);
            return entity.Get<WorldPosition>().Value;
        }
    }
}
