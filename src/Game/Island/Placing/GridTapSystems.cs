using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Taps;

namespace Kestrel.Tidewood.Game.Island.Placing;

/// <summary>On the held building for one frame: the tile of its ground that the player has tapped.</summary>
readonly record struct BuildingGroundTappedGridPosition(int X, int Y);

/// <summary>Turns a tap on open ground into a tile, unless it lies outside or too near the far edges.</summary>
sealed class HandleGridTapSystem : GameSystem
{
    protected override void OnCreated() => Require<MoveSelectionTag>();

    protected override void Update(float delta)
    {
        if (World.With<MoveSelectionTag>().Only is not { } building) return;
        if (World.With<InteractableInput>().With<OpenGround>().First is not { } tap) return;
        var placement = Get<BuildingPlacement>();
        if (placement.TileAt(building, tap.Get<InteractableInput>().Point) is not var (x, y)) return;
        var layout = placement.GroundOf(building).Layout;
        var tiles = building.Footprint;
        if (x < 0 || x > layout.WidthInTiles - tiles.Width / 2f) return;
        if (y < 0 || y > layout.HeightInTiles - tiles.Height / 2f) return;
        building.Set(new BuildingGroundTappedGridPosition(x, y));
    }
}

/// <summary>Centres the held building on the tapped tile, if that one tile is free.</summary>
[RunsAfter<HandleGridTapSystem>]
sealed class MoveBuildingByTapSystem : GameSystem
{
    protected override void OnCreated() => Require<BuildingGroundTappedGridPosition>();

    protected override void Update(float delta)
    {
        var placement = Get<BuildingPlacement>();
        foreach (var building in World.With<BuildingGroundTappedGridPosition>())
        {
            var (x, y) = building.Get<BuildingGroundTappedGridPosition>();
            building.Remove<BuildingGroundTappedGridPosition>();
            if (!Get<EditModeLock>().IsUnlocked) continue;
            if (!Get<BuildingSpace>().IsFree(placement.GroundOf(building), new(x, y, 1, 1))) continue;
            var type = building.Get<Building>().Type;
            placement.Move(building.Get<GridTransform>() with { X = x - type.XExtend / 2, Y = y - type.YExtend / 2 });
        }
    }
}
