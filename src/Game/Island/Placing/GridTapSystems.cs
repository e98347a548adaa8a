using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Taps;

namespace Kestrel.Tidewood.Game.Island.Placing;

/// <summary>On the held building for one frame: the free tile of its ground that the player has tapped.</summary>
readonly record struct BuildingGroundTappedGridPosition(int X, int Y);

/// <summary>
/// Turns a tap on open ground into a tile. Outside, too near the far edges and on another building it says why not.
/// </summary>
sealed class HandleGridTapSystem : GameSystem
{
    protected override void OnCreated() => Require<MoveSelectionTag>();

    protected override void Update(float delta)
    {
        if (World.With<MoveSelectionTag>().Only is not { } building) return;
        if (World.With<InteractableInput>().First is not { } tap || !Get<EditModeLock>().IsUnlocked) return;
        var placement = Get<BuildingPlacement>();
        var point = tap.Get<InteractableInput>().Point;
        if (!tap.Has<OpenGround>())
        {
            // While one is moved, a tap on another goes on with that.
            if (building.Has<PreviewTag>() && tap != building && tap.Has<GridTransform>())
                placement.ExplainRefusal(building, tap.Footprint, point);
            return;
        }
        if (placement.TileAt(building, point) is not var (x, y)) return;
        var ground = placement.GroundOf(building);
        var tiles = building.Footprint;
        var isInside = x >= 0 && x <= ground.Layout.WidthInTiles - tiles.Width / 2f
            && y >= 0 && y <= ground.Layout.HeightInTiles - tiles.Height / 2f;
        if (isInside && Get<BuildingSpace>().IsFree(ground, new(x, y, 1, 1)))
            building.Set(new BuildingGroundTappedGridPosition(x, y));
        else placement.ExplainRefusal(building, new(x, y, 1, 1), point);
    }
}

/// <summary>Centres the held building on the tapped tile.</summary>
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
            var tiles = building.Footprint;
            placement.Move(building.Get<GridTransform>() with { X = x - tiles.Width / 2, Y = y - tiles.Height / 2 });
        }
    }
}
