/*
 * Carries out what the player does with buildings, from constructing to demolishing, and passes
 * the server's lists on to BuildingRecords, which holds the entities. An action checks its
 * requirements where it has any, builds a request and sends it through AskAsync, whose false means
 * that no answer came back. Effects, events and seen marks follow only after an answer. Since
 * entities can vanish during a wait, methods read what they need beforehand or check Exists
 * afterwards.
 */
using System.Numerics;
using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Island.BuildingStorage;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Island.Sparks;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Island.Buildings;

sealed class BuildingService : GameService, IBuildingService
{
    /// <summary>
    /// Buildings whose finish request is under way, so that a second tap doesn't send another.
    /// </summary>
    readonly HashSet<Entity> finishing = [];

    BuildingRecords Records => Get<BuildingRecords>();

    /// <summary>
    /// The camera's position in the world, used for rewards that have no better place to start
    /// from.
    /// </summary>
    Vector3 ScreenCenter => Get<IGameCamera>().Position;

    public void SetData(IReadOnlyList<BuildingParam> buildings, bool isPlayerData, bool isComplete)
    {
        // A complete list of the player's is filed as Island, so guild and event buildings missing
        // from it stay. An incomplete one removes nothing.
        if (isComplete) Records.SetData(isPlayerData ? BuildingList.Island : BuildingList.Visited, buildings);
        else foreach (var record in buildings) Records.SetData(record, isPlayerData);
    }

    public void SetEventBuildingData(IReadOnlyList<BuildingParam> buildings) =>
        Records.SetData(BuildingList.Event, buildings);

    public void SetGuildBuildingData(IReadOnlyList<BuildingParam> buildings) =>
        Records.SetData(BuildingList.Guild, buildings);

    public bool TryGetBuildingByGroundAndServerId(Id<BuildingGroundType> ground, int buildingId, out Entity building) =>
        TryGet(Records.Own, known => known.Ground == ground && known.Id == buildingId, out building);

    public bool TryGetBuildingByGroundAndBalancingId(
        Id<BuildingGroundType> ground, Id<BuildingType> type, out Entity building) =>
        TryGet(Records.Own, known => known.Ground == ground && known.Type.Id == type, out building);

    /// <summary>
    /// Guild buildings have a lookup of their own because an id alone could fit one of each.
    /// </summary>
    public bool TryGetPlayerBuildingByServerId(int buildingId, out Entity building) =>
        TryGet(Records.Own.Without<GuildBuildingTag>(), known => known.Id == buildingId, out building);

    public bool TryGetGuildBuildingByServerId(int buildingId, out Entity building) =>
        TryGet(Records.Own.With<GuildBuildingTag>(), known => known.Id == buildingId, out building);

    public Entity? Find(int buildingId) => Records.Find(buildingId);

    /// <summary>
    /// A group that is unknown or has no focus settings gets the default ones.
    /// </summary>
    public BuildingStateFocusSettings GetBuildingStateFocusSettings(Id<BuildingGroupType> group) =>
        Design.BuildingGroups.Find(group)?.FocusSettings ?? BuildingStateFocusSettings.Default;

    public async Task<bool> ConstructBuildingAsync(
        BuildingType building, BuildingGroundType ground, GridTransform place)
    {
        // Filled while the check runs, so the request that carries it can only be built
        // afterwards.
        List<ItemTransaction> missing = [];
        var check = Get<IRequirementService>().Buildings
            .ConstructionRequirementCheck(building.Id, ground.Id, place.X, place.Y, place.IsRotated);
        var status = await check.WithMissingItems(missing).CheckAsync();
        if (!status.IsMet())
        {
            Log.Warning<BuildingService>(
                $"Can not construct building with balancing id {building.Id.Value} on ground {ground.Id.Value} at "
                + $"{place.X}, {place.Y} and size {building.XExtend}x{building.YExtend} because of "
                + $"requirementStatus {status}");
            return false;
        }
        var request = new ConstructBuildingRequest
        {
            BalancingId = building.Id.Value, BuildingGroundId = ground.Id.Value, Grid = place.ToParam(),
            MissingItem = { missing.ToRepeatedItemParams() },
        };
        // Rewards fly when a building is finished, and the server finishes at once what takes no time.
        var isFinished = building.ConstructionTime == 0;
        // Nothing below runs without an answer, so a refused construction is neither marked as
        // seen nor announced.
        if (!await AskAsync(request, MiddleOf(building, ground, place), dropsPellets: isFinished)) return false;
        Get<IBuildingSeenStatusService>().TryMarkBuildingIdAsSeen(building.Id);
        if (isFinished) Events.SendEvent(new BuildingUpgradeEvent(building.Name));
        return true;
    }

    public async Task<bool> FinishBuildingAsync(Entity building)
    {
        // False also while an earlier request for the same building is still waiting.
        if (!building.Exists || finishing.Contains(building)) return false;
        if (!building.IsBuildingReadyToUnveil)
        {
            Log.Warning<BuildingService>(
                $"Ignoring request to finish building with serverId {IdOf(building)} since it is not in the correct "
                + $"state = {building.Get<BuildingState>()}");
            return false;
        }
        // Read before the request, because the entity may be gone or changed when the answer
        // comes.
        var name = building.Get<Building>().Type.Name;
        finishing.Add(building);
        try
        {
            if (!await AskAsync(new FinishBuildingRequest { BuildingId = IdOf(building) }, building)) return false;
        }
        finally
        {
            // Done even if the request fails or throws; otherwise the building could not be
            // finished again.
            finishing.Remove(building);
        }
        Events.SendEvent(new BuildingUpgradeEvent(name));
        return true;
    }

    public async Task<bool> TryUpgradeBuildingAsync(Entity building)
    {
        List<ItemTransaction> missing = [];
        var check = Get<IRequirementService>().Buildings.UpgradeRequirementCheck(building.Get<Building>().Type.Id);
        // Guild buildings take no builder, and their request carries no missing items, so they go
        // their own way.
        if (building.Has<GuildBuildingTag>())
            return await check.WithoutBuildSlotCheck().IsMetAsync() && await UpgradeGuildBuildingAsync(building);
        // Rent that is ready counts towards the costs, because the server pays it out before the
        // upgrade.
        check = check.WithEarnings(RentOf(building)).WithMissingItems(missing);
        // The check may take a while, and the building may be gone after it.
        if (!await check.IsMetAsync() || !building.Exists) return false;
        var request = new UpgradeBuildingRequest
        {
            BuildingId = IdOf(building), MissingItem = { missing.ToRepeatedItemParams() },
        };
        // No pellets fly yet; the rewards come when the upgrade is finished.
        return await AskAsync(request, building, dropsPellets: false);
    }

    /// <summary>
    /// Priced by the time left: with an end at 1000.7 and the clock at 940, the cast cuts the
    /// fraction and 60 seconds are charged. It works for any running timer, production included,
    /// and gives 0 without one.
    /// </summary>
    public long SkipPrice(Entity building) => building.TryGet<TimerData>(out var timer)
        ? Prices.Skip(Design, (long)timer.EndTimestamp - Get<ITimeService>().CurrentUtcTimestampInt)
        : 0;

    /// <summary>
    /// False only if the skip request itself gets no answer. A building that is gone or finished,
    /// and a player who doesn't pay, give true, so true doesn't prove that time was skipped.
    /// </summary>
    public async Task<bool> SkipConstructionAsync(Entity building)
    {
        if (!building.Exists) return true;
        if (!building.IsBuildingUnderConstruction)
        {
            Log.Warning<BuildingService>(
                $"Not skipping construction because construction on building with id {IdOf(building)} is already "
                + $"finished on ground = {building.Get<Building>().Ground.Value}");
            return true;
        }
        // The price is worked out once, before the wait for the player.
        if (!await CanPayAsync([new(Design.Constants.HardCurrency, SkipPrice(building))])) return true;
        // The site may have finished while the player bought the gems.
        return !building.IsBuildingUnderConstruction || await AskAsync(
            new SkipBuildingTimeRequest { BuildingId = IdOf(building) }, building, dropsPellets: false);
    }

    /// <summary>
    /// Only asks the server; the entity's own place isn't changed here.
    /// </summary>
    public Task<bool> MoveBuildingAsync(Entity building, GridTransform place) =>
        AskAsync(new MoveBuildingRequest { BuildingId = IdOf(building), Grid = place.ToParam() }, building);

    public async Task<bool> PlaceBuildingAsync(
        BuildingType building, BuildingGroundType ground, GridTransform place, bool takeFromLimitedStorage)
    {
        var request = new PlaceBuildingRequest
        {
            BalancingId = building.Id.Value, BuildingGroundId = ground.Id.Value, Grid = place.ToParam(),
            TakeFromLimitedStorage = takeFromLimitedStorage,
        };
        // No entity exists yet, so the rewards start from the middle of the tiles that it will
        // take.
        if (!await AskAsync(request, MiddleOf(building, ground, place))) return false;
        Get<IBuildingSeenStatusService>().TryMarkBuildingIdAsSeen(building.Id);
        return true;
    }

    /// <summary>
    /// The removal is handed over as a callback, so the request is made and sent only when
    /// StoreAsync calls it. Rewards start at the screen's centre, the sparkles at the building.
    /// </summary>
    public Task<bool> StoreBuildingAsync(Entity building) => Get<BuildingStorageService>().StoreAsync(
        building,
        () => RemoveAsync(
            new StoreBuildingRequest { BuildingId = IdOf(building) }, building, ScreenCenter, ParticleBursts.Sparkles));

    /// <summary>
    /// Both the rewards and the dust start where the building stands.
    /// </summary>
    public Task<bool> DestructBuildingAsync(Entity building) =>
        RemoveAsync(
            new DestructBuildingRequest { BuildingId = IdOf(building) },
            building, PlaceOf(building), ParticleBursts.Dust);

    /// <summary>Whoever stores two of a kind may want both gone, so the same again counts.</summary>
    public async Task<bool> DemolishStoredBuildingAsync(BuildingType building, bool takeFromLimitedStorage)
    {
        var request = new DemolishStoredBuildingRequest
        {
            BalancingId = building.Id.Value, TakeFromLimitedStorage = takeFromLimitedStorage,
        };
        // Goes through the player's requests rather than AskOnceAsync, and these take a point in
        // the window instead of one in the world.
        return await Get<IPlayerRequests>().AskAsync(request, Get<WorldCamera>().ToWindow(ScreenCenter).Point) is not null;
    }

    /// <summary>
    /// What a house has earned by itself, which the server pays out before anything else is done to it.
    /// </summary>
    IReadOnlyList<ItemTransaction> RentOf(Entity building) =>
        building.TryGet<ProductionData>(out var work) && work.Recipe.HasConstantProduction
            ? Get<IProductionService>().GetProductionRewards(building, work.Recipe, work.Ready)
            : [];

    async Task<bool> UpgradeGuildBuildingAsync(Entity building)
    {
        // Read before waiting, so the confetti doesn't depend on the entity afterwards.
        var place = PlaceOf(building);
        if (!await AskAsync(new UpgradeGuildBuildingRequest { BuildingId = IdOf(building) }, place)) return false;
        Stage.Root.Add(ParticleBursts.Confetti(place));
        return true;
    }

    /// <summary>The building is gone after this.</summary>
    async Task<bool> RemoveAsync<TResponse>(
        IRequest<TResponse> request, Entity building, Vector3 rewardsFrom, Func<Vector3, Burst> effect)
        where TResponse : class, IMessage<TResponse>, new()
    {
        if (!await AskAsync(request, rewardsFrom)) return false;
        // The aim is reached if something else removed the building during the wait, for instance
        // a new complete list.
        if (!building.Exists) return true;
        // The effect needs the building's position, so it comes before the removal.
        Stage.Root.Add(effect(PlaceOf(building)));
        Records.RemoveBuilding(building);
        return true;
    }

    /// <summary>
    /// Reads the position at once, so the building must exist and have been placed when this is
    /// called.
    /// </summary>
    Task<bool> AskAsync<TResponse>(IRequest<TResponse> request, Entity building, bool dropsPellets = true)
        where TResponse : class, IMessage<TResponse>, new() => AskAsync(request, PlaceOf(building), dropsPellets);

    /// <summary>
    /// Turns the answer into success or failure; its content isn't used here.
    /// </summary>
    async Task<bool> AskAsync<TResponse>(IRequest<TResponse> request, Vector3 place, bool dropsPellets = true)
        where TResponse : class, IMessage<TResponse>, new() =>
        await Get<IslandRequests>().AskOnceAsync(request, place, dropsPellets) is not null;

    Task<bool> CanPayAsync(IReadOnlyList<ItemTransaction> costs) => Get<IRequirementService>().CanPayAsync(costs);

    /// <summary>
    /// Turning matters here, since it can change which tiles are taken and so where their middle
    /// is.
    /// </summary>
    Vector3 MiddleOf(BuildingType building, BuildingGroundType ground, GridTransform place) =>
        Get<IBuildingGroundService>()[ground.Id].Current
            .MiddleOf(Footprint.Of(building, place.X, place.Y, place.IsRotated));

    static bool TryGet(Query buildings, Func<Building, bool> isWanted, out Entity building)
    {
        // Without a match this is the default entity, which doesn't exist, so the result is false.
        building = buildings.FirstOrDefault(entity => isWanted(entity.Get<Building>()));
        return building.Exists;
    }

    static Vector3 PlaceOf(Entity building) => building.Get<WorldPosition>().Value;

    static int IdOf(Entity building) => building.Get<Building>().Id;
}
