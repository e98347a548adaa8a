using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Tests.Island;

namespace Kestrel.Tidewood.Game.Tests.Fishing;

public sealed class FishingOpeningTests
{
    [Fact]
    public void An_old_world_gets_its_ship_and_its_fish_with_level_four()
    {
        using var island = new TestIsland(oldWorld: true).Enter();
        var world = island.Get<Engine.Entities.World>();
        Assert.False(world.FishingShip.Exists);

        island.GrowTo(4);

        island.Player.Until(() => !world.With<FishTag>().IsEmpty);
        Assert.Equal((1, 1), (world.With<FishingShipTag>().Count, world.With<FishingMarketShipTag>().Count));
    }
}
