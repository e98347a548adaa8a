using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Island.Grounds;

/// <summary>A record of a ground was applied, the player's own or a visited one.</summary>
public sealed record BuildingGroundDataUpdatedEvent(BuildingGround Ground) : IGameEvent;

/// <summary>One of the player's grounds has reached its next level.</summary>
public sealed record BuildingGroundLevelUpEvent(BuildingGround Ground) : IGameEvent;

/// <summary>What the player has of each ground, how it grows, and what it has room for.</summary>
public interface IBuildingGroundService
{
    /// <summary>The player's own, also during a visit, and also while it is locked.</summary>
    IValue<BuildingGround> this[Id<BuildingGroundType> ground] { get; }

    /// <summary>Those on which the player can build. Never the guild's.</summary>
    IEnumerable<BuildingGround> Owned { get; }

    /// <summary>The open island of the player that the camera is over, or was over last. Never the guild's.</summary>
    IValue<Id<BuildingGroundType>> ViewedGround { get; }

    /// <summary>What lies in the sea: the player's own, or during a visit that of the visited player.</summary>
    IValue<BuildingGround> Shown(Id<BuildingGroundType> ground);

    /// <summary>
    /// Applies ground records. Foreign ones are only shown, until <see cref="ShowOwnGrounds"/>. Own expansions without
    /// a place get one, which the server is told.
    /// </summary>
    /// <param name="buildingGroundParams">The records.</param>
    /// <param name="isOwnPlayerData">False for those of a visited player.</param>
    /// <param name="removeNotSetData">Locks the grounds that have no record.</param>
    Task SetDataAsync(
        IReadOnlyList<BuildingGroundParam> buildingGroundParams, bool isOwnPlayerData, bool removeNotSetData = false);

    /// <summary>Forgets the grounds of a visited player.</summary>
    void ShowOwnGrounds();

    /// <summary>Buys an expansion for the price of the ground's next one. Empty on success, else why not.</summary>
    /// <param name="clientExpansionId">Its place on the ground.</param>
    /// <param name="ground">Which ground.</param>
    /// <param name="missingItems">The part of the price that the player agreed to pay in gems.</param>
    Task<string> UnlockExpansionAsync(
        int clientExpansionId, Id<BuildingGroundType> ground, IReadOnlyList<ItemTransaction> missingItems);

    /// <summary>Takes an expansion that the player holds already. Empty on success, else why not.</summary>
    Task<string> PlaceExpansionAsync(int clientExpansionId, Id<BuildingGroundType> ground);

    /// <summary>The expansion that the player should buy next, and its middle.</summary>
    bool TryGetNextExpansionRecommendation(Id<BuildingGroundType> ground, out int expansion, out Vector3 worldPosition);

    /// <summary>Whether all are unlocked and no building of the player stands on one.</summary>
    bool AreTilesFree(Id<BuildingGroundType> ground, Footprint tiles);

    /// <summary>
    /// The first free place from the ground's placement corner, rotated only if there is none otherwise. Without any
    /// it is tile (0, 0), which callers test with <see cref="AreTilesFree"/>.
    /// </summary>
    GridTransform GetNextFreeGridPosition(Id<BuildingGroundType> ground, int objectWidth, int objectHeight);

    /// <summary>The player's buildings of a group, on all grounds and in any state.</summary>
    int GetAmountOfConstructedBuildings(Id<BuildingGroupType> buildingGroupId);

    /// <summary>How many people the finished buildings of a ground house, at work or not.</summary>
    int GetMaxPopulationOnBuildingGround(BuildingGroundType ground);

    /// <summary>False, and -1, until the server has told the player's grounds. A locked one has level 0.</summary>
    bool TryGetBuildingGroundLevel(Id<BuildingGroundType> ground, out int level);

    /// <summary>Takes the ground to its next level and shows that, if the player has what the level asks for.</summary>
    Task LevelUpAsync(Id<BuildingGroundType> ground);
}
