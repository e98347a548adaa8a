using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Game.World.SeamlessZoom;

namespace Kestrel.Tidewood.Game.Island.Overview;

/// <summary>
/// Finds each building's place and size on the map. A ground on which a building has come or moved is laid out anew,
/// but only once the camera is far enough out to show it.
/// </summary>
[RunsIn(SystemGroup.Movement)]
sealed class NewZoomAreaSystem : GameSystem
{
    const int NoPart = -1;

    readonly HashSet<Id<BuildingGroundType>> outdated = [];

    Query Buildings => World.With<Building>().With<GridTransform>().With<ZoomPriority>().With<SeamlessZoomInput>();

    protected override void OnCreated() => Require(Buildings);

    protected override void Update(float delta)
    {
        foreach (var building in Buildings.Changed<GridTransform>())
        {
            var ground = building.Get<Building>().Ground;
            var position = GroundOf(ground).MiddleOf(building.Footprint);
            building.Set(SeamlessZoomInput.InPlace(position, building.Get<ZoomPriority>().Value == NoPart ? 0 : 1));
            outdated.Add(ground);
        }
        if (World.With<TidewoodFlagSeamlessZoomTag>().IsEmpty) return;
        foreach (var ground in outdated) LayOut(GroundOf(ground));
        outdated.Clear();
    }

    void LayOut(BuildingGround ground)
    {
        var settings = Get<ISeamlessZoomService>();
        var area = new ZoomArea(ground.Layout.WidthInTiles, ground.Layout.HeightInTiles);
        area.Add(
            from building in Buildings
            where building.Get<Building>().Ground == ground.Type.Id && building.Get<ZoomPriority>().Value != NoPart
            select new ZoomObject(building.Footprint, building.Get<ZoomPriority>().Value)
            {
                DataEntity = building,
                BalancingId = building.Get<Building>().Type.Id.Value,
                MaxAmount = building.Get<ZoomMaxAmount>().Value,
            });
        area.AddBlockPositions(ground.Layout.ExcludedExpansions.Select(ground.Layout.TilesOf));
        area.Scale(settings.FinalObjectZoomScale);

        foreach (var placed in area.ZoomObjects)
        {
            var scale = placed.RemoveByScaling ? settings.FinalObjectShrinkScale : settings.FinalObjectZoomScale;
            var input = placed.DataEntity.Get<SeamlessZoomInput>();
            var position = ground.MiddleOf(placed.Tiles);
            placed.DataEntity.Set(input with { FinalPosition = position, FinalScale = new(scale) });
        }
        var covered = area.ZoomObjects.Where(placed => !placed.RemoveByScaling)
            .SelectMany(placed => placed.Tiles.Tiles())
            .Select(tile => ground.Layout.PositionToExpansionId(tile.X, tile.Y));
        Get<GroundViews>().ClearOnMap(ground.Type.Id, covered.ToHashSet());
    }

    BuildingGround GroundOf(Id<BuildingGroundType> ground) => Get<IBuildingGroundService>().Shown(ground).Current;
}
