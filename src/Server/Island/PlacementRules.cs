/*
 * Decides on which ground and on which tiles a building may stand. GroundFor picks the ground
 * before a building is made; Place then checks the tiles with IsFree and writes the position only
 * if they are free. IsFree can also be asked alone, without a building.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Island;

/// <summary>Finds out whether a building may stand where the player wants it.</summary>
sealed class PlacementRules(DesignData design)
{
    /// <summary>A ground of the player that is made for the building.</summary>
    public Id<BuildingGroundType> GroundFor(Player player, BuildingType type, int ground) =>
        type.IslandTypeId is { } wanted && wanted.Value != ground
            ? throw new Refused(StatusCode.BuildingGroundNotSuitable)
            : player.Island.Ground(ground).Type;

    /// <summary>Puts the building there, or refuses.</summary>
    public void Place(Player player, Building building, GridParam? place)
    {
        var type = design.Buildings[building.Type];
        // Such a building has no place on the grid, so whatever position was sent is ignored, even
        // none.
        if (type.IsOutskirtBuilding)
            return;
        if (place is null)
            throw new Refused(StatusCode.InvalidData);

        var rotated = place.RotationMode == GridRotationMode.Rotated;
        var footprint = Footprint.Of(type, place.PosX, place.PosY, rotated);
        // The building itself is left out, so it can be moved by one tile or turned where it
        // stands, although the new footprint overlaps the old one.
        if (!IsFree(player, building.Ground, footprint, except: building))
            throw new Refused(StatusCode.BuildingPositionOccupied);

        (building.X, building.Y, building.IsRotated) = (place.PosX, place.PosY, rotated);
    }

    public bool IsFree(
        Player player, Id<BuildingGroundType> ground, Footprint footprint, Building? except = null)
    {
        // Only buildings on the same ground can be in the way; equal coordinates on another ground
        // don't matter.
        var taken = player.Island.Buildings
            .Where(other => other.Ground == ground && other != except)
            .Select(other => Footprint.Of(design.Buildings[other.Type], other.X, other.Y, other.IsRotated));
        // The layout also gets the pieces of land bought, as these decide with the buildings which
        // tiles are free. Refuses if the player lacks the ground.
        return design.BuildingGrounds[ground].Layout.AreTilesFree(
            footprint, player.Island.Ground(ground.Value).Expansions, taken);
    }
}
