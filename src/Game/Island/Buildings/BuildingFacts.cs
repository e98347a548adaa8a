/*
 * Answers the requirement checks from live data: constructions are counted among the entities of
 * BuildingRecords, free tiles come from BuildingSpace, and finished buildings from the ground
 * service. It keeps nothing itself, so an answer holds only for the moment of the call.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Island.Grounds;

namespace Kestrel.Tidewood.Game.Island.Buildings;

/// <summary>Tells the requirement checks what stands on the player's grounds.</summary>
sealed class BuildingFacts : GameService, IBuildingFacts
{
    /// <summary>The guild's buildings need no builder.</summary>
    public int GetRunningConstructions(InventoryItemData buildSlotItem) =>
        Get<BuildingRecords>().Own.Without<GuildBuildingTag>().Count(building => building.IsBuildingUnderConstruction
            && Design.BuildingGrounds[building.Get<Building>().Ground].BuildingSlots == buildSlotItem);

    /// <summary>
    /// The id is turned into the ground's current state first, because BuildingSpace works on that.
    /// </summary>
    public bool AreTilesFree(Id<BuildingGroundType> ground, Footprint tiles) =>
        Get<BuildingSpace>().IsFree(Get<IBuildingGroundService>()[ground].Current, tiles);

    public int GetAmountOfConstructedBuildings(Id<BuildingGroupType> group) =>
        Get<IBuildingGroundService>().GetAmountOfConstructedBuildings(group);
}
