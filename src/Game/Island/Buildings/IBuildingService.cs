using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Island.Buildings;

/// <summary>
/// Everything that can be done with buildings. Each call asks the server, and answers whether it was done. If not,
/// nothing has changed, and the player has read why.
/// </summary>
public interface IBuildingService
{
    /// <summary>Takes over buildings that no answer brings by itself, such as those of a visited island.</summary>
    /// <param name="isComplete">Ends the buildings of that owner which it omits, but for event and guild ones.</param>
    void SetData(IReadOnlyList<BuildingParam> buildings, bool isPlayerData, bool isComplete);

    /// <summary>Takes over all the buildings that the player has of live events.</summary>
    void SetEventBuildingData(IReadOnlyList<BuildingParam> buildings);

    /// <summary>Takes over all the buildings of the player's guild.</summary>
    void SetGuildBuildingData(IReadOnlyList<BuildingParam> buildings);

    bool TryGetBuildingByGroundAndServerId(Id<BuildingGroundType> ground, int buildingId, out Entity building);

    bool TryGetBuildingByGroundAndBalancingId(
        Id<BuildingGroundType> ground, Id<BuildingType> type, out Entity building);

    bool TryGetPlayerBuildingByServerId(int buildingId, out Entity building);

    bool TryGetGuildBuildingByServerId(int buildingId, out Entity building);

    /// <summary>One of the player's own buildings by the server's id.</summary>
    Entity? Find(int buildingId);

    /// <summary>The group's own, otherwise those of all buildings.</summary>
    BuildingStateFocusSettings GetBuildingStateFocusSettings(Id<BuildingGroupType> group);

    Task<bool> ConstructBuildingAsync(BuildingType building, BuildingGroundType ground, GridTransform place);

    /// <summary>Unveils what is finished: a construction or an upgrade.</summary>
    Task<bool> FinishBuildingAsync(Entity building);

    Task<bool> TryUpgradeBuildingAsync(Entity building);

    /// <summary>In gems, now.</summary>
    long SkipPrice(Entity building);

    /// <summary>
    /// Pays gems to end a construction or an upgrade at once. False only if the request fails: a player who doesn't
    /// want to pay is through with it, too.
    /// </summary>
    Task<bool> SkipConstructionAsync(Entity building);

    Task<bool> MoveBuildingAsync(Entity building, GridTransform place);

    /// <summary>Puts an idle building into the storage, once there is room and the player has confirmed.</summary>
    Task<bool> StoreBuildingAsync(Entity building);

    /// <summary>Takes it out of the storage.</summary>
    Task<bool> PlaceBuildingAsync(
        BuildingType building, BuildingGroundType ground, GridTransform place, bool takeFromLimitedStorage);

    Task<bool> DestructBuildingAsync(Entity building);

    Task<bool> DemolishStoredBuildingAsync(BuildingType building, bool takeFromLimitedStorage);
}
