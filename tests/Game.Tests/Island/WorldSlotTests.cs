/*
 * Checks how entities claim world slots by id and move with them, in a real island's world. The
 * tests only set components and then let the game run for a tenth of a second; the game itself
 * links claimant and slot in that time. Reading a component without such a run would show the
 * state before the link.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Slots;

namespace Kestrel.Tidewood.Game.Tests.Island;

public sealed class WorldSlotTests : IDisposable
{
    const int Unknown = 9007;

    static readonly Vector3 Pier = new(7, 0, 1);

    readonly TestIsland island = new();

    Engine.Entities.World World => island.Get<Engine.Entities.World>();

    public void Dispose() => island.Dispose();

    [Fact]
    public void Things_wait_for_their_slot_and_go_along_with_it()
    {
        // The claim names an id that no slot has yet, so the boat stays at the origin, where Place
        // has put it.
        var boat = Place(new()).Set(new UsedWorldSlotId(Unknown));
        Assert.Equal(default, PlaceOf(boat));

        var pier = Place(Pier).Set(new WorldSlot(Unknown, Pier, Quaternion.Identity, Vector3.One))
            .Set(new WorldSlotUsage());
        Assert.Equal(Pier, PlaceOf(boat));
        Assert.Equal(boat, pier.Get<WorldSlotUsage>().Usage);
        pier.Set(new WorldPosition(Pier + Vector3.UnitX));
        Assert.Equal(Pier + Vector3.UnitX, PlaceOf(boat));

        // The boat changes its claim without giving up the old one first. It has to take the new
        // slot's position and rotation, and the pier has to become free by itself.
        var ship = TestIsland.Design.WorldSlots["orderShip"];
        boat.Set(new UsedWorldSlotId(ship.Id.Value));
        Assert.Equal(ship.Position.ToVector3(), PlaceOf(boat));
        // Two unit quaternions with a dot product of 1 are the same rotation, here to four
        // decimals.
        Assert.Equal(1, Quaternion.Dot(Coordinates.ToRotation(ship.Rotation), boat.Get<WorldRotation>().Value), 4);
        Assert.True(pier.Get<WorldSlotUsage>().IsFree);
    }

    [Fact]
    public void A_claim_needs_no_position_and_ends_with_its_entity()
    {
        var slot = World.Create().Set(new WorldSlot(Unknown, Pier, Quaternion.Identity, Vector3.One))
            .Set(new WorldSlotUsage());
        var claimant = World.Create().Set(new UsedWorldSlotId(Unknown));
        island.Player.RunFor(.1);
        Assert.Equal(claimant, slot.Get<WorldSlotUsage>().Usage);

        claimant.Destroy();
        island.Player.RunFor(.1);
        Assert.True(slot.Get<WorldSlotUsage>().IsFree);
        Assert.False(claimant.Has<UsedWorldSlotId>());
    }

    Entity Place(Vector3 at) =>
        World.Create().Set(new WorldPosition(at)).Set(new WorldRotation()).Set(new WorldScale());

    Vector3 PlaceOf(Entity entity)
    {
        island.Player.RunFor(.1);
        return entity.Get<WorldPosition>().Value;
    }
}
