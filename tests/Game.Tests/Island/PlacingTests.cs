using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Island;

public sealed class PlacingTests : IDisposable
{
    readonly TestIsland island = new TestIsland().Enter();

    IBuildingPlacement Placement => island.Get<IBuildingPlacement>();

    public void Dispose() => island.Dispose();

    [Fact]
    public void A_long_press_lifts_a_building_that_then_follows_the_pointer_until_it_is_set_down()
    {
        var house = island.Building("house-1");
        var home = house.Get<GridTransform>();
        Drag(house, new(0, 0, -6));
        Assert.Equal(home with { Y = home.Y - 6 }, house.Get<GridTransform>());
        Assert.Equal(home, house.Get<BuildingParam>().Grid.ToTransform());

        island.Player.Click(Controls[2]);
        island.Player.Until(() => Placement.Held.Current is null);
        Assert.Equal(home with { Y = home.Y - 6 }, house.Get<BuildingParam>().Grid.ToTransform());
    }

    [Fact]
    public void A_building_that_has_no_room_stays_in_the_hand_until_it_is_put_back()
    {
        var house = island.Building("house-1");
        var home = house.Get<GridTransform>();
        Drag(house, new(5, 0, 1));
        Assert.False(Placement.Fits.Current);
        island.Player.Click(Controls[2]);
        island.Player.RunFor(1);
        Assert.Equal(house, Placement.Held.Current);

        island.Player.Click(Controls[0]);
        island.Player.Until(() => Placement.Held.Current is null);
        Assert.Equal(home, house.Get<GridTransform>());
    }

    [Fact]
    public void A_new_building_finds_room_by_itself_and_turns_when_asked()
    {
        var type = TestIsland.Design.Buildings["flower-bed-1"];
        Assert.True(Placement.BeginConstruction(type));
        Assert.True(Placement.Fits.Current);
        island.Player.Click(Controls[1]);
        island.Player.Click(Controls[2]);
        island.Player.Until(() => Placement.Held.Current is null);
        Assert.True(island.Building("flower-bed-1").Get<GridTransform>().IsRotated);
    }

    SignButton[] Controls => [.. island.Player.Wait<PlacementControls>().All<SignButton>()];

    /// <summary>By so many tiles.</summary>
    void Drag(Entity building, Vector3 way)
    {
        var (camera, from) = (island.Get<WorldCamera>(), building.Get<WorldPosition>().Value);
        island.Player.Drag(camera.ToWindow(from).Point, camera.ToWindow(from + way).Point, hold: .6);
    }
}
