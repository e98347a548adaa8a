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
            .Set(new WorldPosition(ground.MiddleOf(building.Footprint))).Set(new WorldRotation(place.Rotation));
    }

    public bool IsFree(BuildingGround ground, Footprint tiles) =>
        ground.Layout.IsFree(tiles, ground.Unlocked, TakenOn(ground.Type.Id));

    public bool IsTaken(BuildingGround ground, Footprint tiles) => TakenOn(ground.Type.Id).Any(tiles.Overlaps);

    /// <summary>One of the places made for such buildings, otherwise the first one that is free.</summary>
    public GridTransform? FindRoom(BuildingGround ground, BuildingType building)
    {
        var taken = TakenOn(ground.Type.Id).SelectMany(tiles => tiles.Tiles()).ToHashSet();
        foreach (var place in Places(ground.Layout, building))
        {
            var tiles = Footprint.Of(building, place.X, place.Y, place.IsRotated);
            if (!tiles.Tiles().Any(taken.Contains) && ground.Layout.IsFree(tiles, ground.Unlocked, [])) return place;
        }
        return null;
    }

    IEnumerable<Footprint> TakenOn(Id<BuildingGroundType> ground) =>
        from building in Get<Engine.Entities.World>().With<Building>().With<GridTransform>().Without<MoveSelectionTag>()
        where building.Get<Building>().Ground == ground
        select building.Footprint;

    static IEnumerable<GridTransform> Places(GroundLayout layout, BuildingType building)
    {
        var made = layout.PreDefinedGridPositions.Where(spot => spot.BuildingGroupId == building.BuildingGroupId);
        foreach (var spot in made) yield return new(spot.X, spot.Y, spot.Rotated);
        var corner = layout.ConstructionPlacementDirection;
        var isTop = corner is PlacementDirection.TopLeft or PlacementDirection.TopRight;
        var isRight = corner is PlacementDirection.BottomRight or PlacementDirection.TopRight;
        foreach (var isRotated in (bool[])[false, true])
            foreach (var y in From(isTop, layout.HeightInTiles))
                foreach (var x in From(isRight, layout.WidthInTiles))
                    yield return new(x, y, isRotated);
    }

    static IEnumerable<int> From(bool isFarEnd, int length) =>
        isFarEnd ? Enumerable.Range(0, length).Reverse() : Enumerable.Range(0, length);
}
