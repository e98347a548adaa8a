using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;

/// <summary>What the building info dialog describes.</summary>
/// <param name="BuildingEntity">Null for a level that isn't placed.</param>
/// <param name="BuildingServerId">With the ground, it decides which buffs count in the table.</param>
/// <param name="IsUnderConstruction">Then the level before is the current one.</param>
public sealed record BuildingInfoData(
    Entity? BuildingEntity,
    Id<BuildingType> BuildingBalancingId,
    int BuildingServerId,
    Id<BuildingGroundType> BuildingGroundId,
    bool IsUnderConstruction = false)
{
    /// <summary>The recipe or the research that the table shows first; -1 or 0 for none.</summary>
    public int DefaultItemBalancingId { get; init; } = -1;

    public ResearchCategory ResearchCategory { get; init; }

    public bool AllowHighlighting { get; init; } = true;

    /// <summary>A building on the island, beginning with what it is making.</summary>
    public static BuildingInfoData Of(Entity entity)
    {
        var building = entity.Get<Building>();
        var isUnderConstruction = entity.IsIn(BuildingState.ConstructionOrUpgradeFinishedOrNot);
        return new(entity, building.Type.Id, building.Id, building.Ground, isUnderConstruction)
        {
            DefaultItemBalancingId = entity.TryGet<ProductionData>(out var work) ? work.Recipe.Id.Value : -1,
        };
    }

    /// <summary>A level that the player could build.</summary>
    public static BuildingInfoData Of(BuildingType level) =>
        new(null, level.Id, 0, level.IslandTypeId ?? default) { DefaultItemBalancingId = 0, AllowHighlighting = false };

    public static BuildingInfoData Of(BuildingType researchBuilding, ResearchType research) =>
        new(null, researchBuilding.Id, -1, new(-1))
        {
            DefaultItemBalancingId = research.Id.Value, ResearchCategory = research.Category,
        };
}
