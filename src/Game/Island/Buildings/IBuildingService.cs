using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;

namespace Kestrel.Tidewood.Game.Island.Buildings;

/// <summary>
/// Everything that can be done with buildings. Each call asks the server, and answers whether it was done. If not,
/// nothing has changed, and the player has read why.
/// </summary>
public interface IBuildingService
{
    /// <summary>One of the player's own buildings by the server's id.</summary>
    Entity? Find(int buildingId);

    Task<bool> ConstructBuildingAsync(BuildingType building, BuildingGroundType ground, GridTransform place);

    /// <summary>Unveils what is finished: a construction or an upgrade.</summary>
    Task<bool> FinishBuildingAsync(Entity building);

    Task<bool> TryUpgradeBuildingAsync(Entity building);

    /// <summary>In gems, now.</summary>
    long SkipPrice(Entity building);

    /// <summary>Pays for not waiting, be it for a construction, an upgrade or a production.</summary>
    Task<bool> SkipTimeAsync(Entity building);

    Task<bool> MoveBuildingAsync(Entity building, GridTransform place);

    /// <summary>Puts it into the storage.</summary>
    Task<bool> StoreBuildingAsync(Entity building);

    /// <summary>Takes it out of the storage.</summary>
    Task<bool> PlaceBuildingAsync(
        BuildingType building, BuildingGroundType ground, GridTransform place, bool takeFromLimitedStorage);

    Task<bool> DestructBuildingAsync(Entity building);

    Task<bool> DemolishStoredBuildingAsync(BuildingType building, bool takeFromLimitedStorage);

    /// <summary>Gives it another look; null for its own.</summary>
    Task<bool> SetBuildingSkinAsync(Entity building, SkinType? skin);
}
