using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Grounds;

namespace Kestrel.Tidewood.Game.Island.Buildings;

/// <summary>On the building in the player's hand. Its old tiles are free meanwhile.</summary>
public readonly record struct MoveSelectionTag;

/// <summary>Which tiles are taken, and where there is room.</summary>
sealed class BuildingSpace : GameService
{
    /// <summary>Takes the tiles for the building, and brings it there.</summary>
    public void Put(Entity building, GridTransform place)
    {
        var ground = Get<IBuildingGroundService>()[building.Get<Building>().Ground].Current;
        building.Set(place)
            .Set(new WorldPosition(ground.MiddleOf(building.Footprint))).Set(place.Rotation);
    }

    public bool IsFree(BuildingGround ground, Footprint tiles) => Get<GroundQueries>().AreTilesFree(ground, tiles);

    public bool HasRoom(Id<BuildingGroundType> ground, BuildingType building) =>
        IsFree(Get<IBuildingGroundService>()[ground].Current, building, NextFreePosition(ground, building));

    /// <summary>The first in the ground's placement order; tile (0, 0) if there is none.</summary>
    public GridTransform NextFreePosition(Id<BuildingGroundType> ground, BuildingType building) =>
        Get<IBuildingGroundService>().GetNextFreeGridPosition(ground, building.XExtend, building.YExtend);

    /// <summary>One of the places made for such buildings, otherwise the next free one, if any.</summary>
    public GridTransform? GetFreePosition(BuildingGround ground, BuildingType building)
    {
        foreach (var place in MadeFor(building, ground.Layout).Append(NextFreePosition(ground.Type.Id, building)))
            if (IsFree(ground, building, place)) return place;
        return null;
    }

    /// <summary>All free places, the nearest to a wanted one first, and turned ones last.</summary>
    public IReadOnlyList<GridTransform> FindRoom(BuildingGround ground, BuildingType building, GridTransform near)
    {
        var free = Get<GroundQueries>().FreeTiles(ground);
        var wanted = ground.MiddleOf(At(near));
        return
        [
            .. from isTurned in (bool[])[false, true]
               from tile in free
               let place = new GridTransform(tile.X, tile.Y, near.IsRotated != isTurned)
               where At(place).Tiles().All(free.Contains)
               orderby isTurned, Vector3.DistanceSquared(wanted, ground.MiddleOf(At(place))), tile.Y, tile.X
               select place,
        ];

        Footprint At(GridTransform place) => Footprint.Of(building, place.X, place.Y, place.IsRotated);
    }

    bool IsFree(BuildingGround ground, BuildingType building, GridTransform place) =>
        IsFree(ground, Footprint.Of(building, place.X, place.Y, place.IsRotated));

    static IEnumerable<GridTransform> MadeFor(BuildingType building, BuildingGroundImmutableData layout) =>
        from spot in layout.GetPredefinedPositions(building.BuildingGroupId)
        select new GridTransform(spot.X, spot.Y, spot.Rotated);
}
