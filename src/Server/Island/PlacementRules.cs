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
        if (type.IsOutskirtBuilding)
            return;
        if (place is null)
            throw new Refused(StatusCode.InvalidData);

        var rotated = place.RotationMode == GridRotationMode.Rotated;
        var taken = player.Island.Buildings
            .Where(other => other.Ground == building.Ground && other != building)
            .Select(other => Footprint.Of(design.Buildings[other.Type], other.X, other.Y, other.IsRotated));
        var ground = player.Island.Ground(building.Ground.Value);
        if (!design.BuildingGrounds[building.Ground].Layout.AreTilesFree(
            Footprint.Of(type, place.PosX, place.PosY, rotated), ground.Expansions, taken))
            throw new Refused(StatusCode.BuildingPositionOccupied);

        (building.X, building.Y, building.IsRotated) = (place.PosX, place.PosY, rotated);
    }
}
