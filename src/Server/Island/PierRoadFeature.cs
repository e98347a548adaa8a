/*
 * Adds up to two missing road tiles to a player's island through a set-up step. Complete picks the
 * tiles from the start layout in the design, and IsMissing decides for each whether the road still
 * leads up to it and the place is free.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Island;

/// <summary>
/// The first players' road ends two tiles before the pier. Where it still does, they get those of today's start.
/// </summary>
sealed class PierRoadFeature(DesignData design, BuildingFeature buildings, PlacementRules placement) : Feature
{
    const int RoadX = 35, FirstMissingY = 52, LastMissingY = 53;

    public override IEnumerable<SetUpStep<Player>> PlayerSetUp => [new("road to the pier", Complete)];

    /// <summary>
    /// Tiles are added as they are met, so a new one at Y 52 can serve as the neighbour that Y 53
    /// needs.
    /// </summary>
    void Complete(Player player)
    {
        foreach (var start in design.Start.Grounds)
            foreach (var tile in start.Buildings)
                if (tile is { X: RoadX, Y: >= FirstMissingY and <= LastMissingY }
                    && IsMissing(player, start.Ground, tile))
                    buildings.AddStartBuildings(player, start with { Buildings = [tile] });
    }

    /// <summary>
    /// Needs the same type of building one tile before, at Y 51 for the tile at Y 52; a player who
    /// moved that piece gets nothing. This test comes first because IsFree refuses if the player
    /// lacks the ground.
    /// </summary>
    bool IsMissing(Player player, Id<BuildingGroundType> ground, StartBuilding tile) =>
        player.Island.Buildings.Exists(previous => previous.Ground == ground && previous.Type == tile.Building
            && (previous.X, previous.Y) == (tile.X, tile.Y - 1))
        && placement.IsFree(
            player, ground, Footprint.Of(design.Buildings[tile.Building], tile.X, tile.Y, tile.Rotated));
}
