using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;

namespace Kestrel.Tidewood.Game.Island.Grounds;

/// <summary>What the buildings take of a ground, and what they give it.</summary>
sealed class GroundQueries : GameService
{
    /// <summary>Those set aside during a visit count, too. A building that is still being placed has no id.</summary>
    IEnumerable<Entity> OwnBuildings =>
        Get<Engine.Entities.World>().Everything.With<Building>().Without<OtherPlayerOwnedTag>()
            .Where(building => building.Get<Building>().Id != 0);

    /// <summary>The tiles on which the ground's owner has buildings. One in the player's hand takes none.</summary>
    public HashSet<(int X, int Y)> OccupiedTiles(BuildingGround ground) =>
    [
        .. from building in Get<Engine.Entities.World>().Everything
               .With<Building>().With<GridTransform>().Without<MoveSelectionTag>()
           where building.Get<Building>().Ground == ground.Type.Id
           where building.Has<OtherPlayerOwnedTag>() == ground.IsForeign
           from tile in building.Footprint.Tiles()
           select tile,
    ];

    /// <summary>The owner's land without buildings.</summary>
    public HashSet<(int X, int Y)> FreeTiles(BuildingGround ground) =>
        [.. ground.Unlocked.SelectMany(expansion => ground[expansion].Tiles()).Except(OccupiedTiles(ground))];

    public bool AreTilesFree(BuildingGround ground, Footprint tiles) =>
        ground.HasUnlocked(tiles) && !OccupiedTiles(ground).Overlaps(tiles.Tiles());

    public GridTransform? TryGetFreePosition(BuildingGround ground, int width, int height)
    {
        var free = FreeTiles(ground);
        if (free.Count < width * height) return null;
        return Search(width, height, isRotated: false) ?? Search(height, width, isRotated: true);

        GridTransform? Search(int alongX, int alongY, bool isRotated)
        {
            foreach (var (x, y) in ground.Layout.TilesInPlacementOrder())
                if (new Footprint(x, y, alongX, alongY).Tiles().All(free.Contains)) return new(x, y, isRotated);
            return null;
        }
    }

    public int CountBuildings(Id<BuildingGroupType> group) =>
        OwnBuildings.Count(building => building.Get<Building>().Type.BuildingGroupId == group);

    public int Capacity(BuildingGroundType ground) => (int)(
        from building in OwnBuildings
        where building.Get<Building>().Ground == ground.Id
        from effect in StandingLevel(building)?.FinishStates.Effects.EffectResources ?? []
        where effect.Item == ground.Workers && effect.Amount > 0
        select effect.Amount).Sum();

    /// <summary>The level that is finished: none at first, and the previous one during an upgrade.</summary>
    BuildingType? StandingLevel(Entity building) => building.Get<BuildingState>() switch
    {
        BuildingState.Construction or BuildingState.ConstructionFinished => null,
        BuildingState.Upgrade or BuildingState.UpgradeFinished => Design.Levels.Before(building.Get<Building>().Type),
        _ => building.Get<Building>().Type,
    };
}
