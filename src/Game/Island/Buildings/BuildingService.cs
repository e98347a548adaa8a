using System.Numerics;
using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Sparks;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Island.Buildings;

sealed class BuildingService : GameService, IBuildingService
{
    public Entity? Find(int buildingId) => Get<BuildingRecords>().Find(buildingId);

    /// <summary>What takes no time needs no unveiling either.</summary>
    public async Task<bool> ConstructBuildingAsync(
        BuildingType building, BuildingGroundType ground, GridTransform place)
    {
        List<ItemAmount> missing = [];
        var check = Get<IRequirementService>().Buildings
            .ConstructionRequirementCheck(building.Id, ground.Id, place.X, place.Y, place.IsRotated);
        if (!await check.WithMissingItems(missing).IsMetAsync()) return false;
        var request = new ConstructBuildingRequest
        {
            BalancingId = building.Id.Value, BuildingGroundId = ground.Id.Value, Grid = place.ToParam(),
            MissingItem = { missing.ToItemParams() },
        };
        var answer = await Get<IslandRequests>().AskAsync(request, MiddleOf(building, ground, place));
        if (answer is not null && building.ConstructionTime == 0 && Find(answer.Building.BuildingId) is { } built)
            await FinishBuildingAsync(built);
        return answer is not null;
    }

    public Task<bool> FinishBuildingAsync(Entity building) =>
        AskAsync(new FinishBuildingRequest { BuildingId = IdOf(building) }, building);

    public async Task<bool> TryUpgradeBuildingAsync(Entity building)
    {
        List<ItemAmount> missing = [];
        var check = Get<IRequirementService>().Buildings.UpgradeRequirementCheck(building.Get<Building>().Type.Id);
        if (!await check.WithMissingItems(missing).IsMetAsync()) return false;
        var request = new UpgradeBuildingRequest
        {
            BuildingId = IdOf(building), MissingItem = { missing.ToItemParams() },
        };
        return await AskAsync(request, building);
    }

    public long SkipPrice(Entity building) => building.TryGet<TimerData>(out var timer)
        ? Prices.Skip(Design, (long)timer.EndTimestamp - Get<ITimeService>().CurrentUtcTimestampInt)
        : 0;

    public async Task<bool> SkipTimeAsync(Entity building) =>
        await CanPayAsync([new(Design.Constants.HardCurrency, SkipPrice(building))])
        && await AskAsync(new SkipBuildingTimeRequest { BuildingId = IdOf(building) }, building);

    public Task<bool> MoveBuildingAsync(Entity building, GridTransform place) =>
        AskAsync(new MoveBuildingRequest { BuildingId = IdOf(building), Grid = place.ToParam() }, building);

    public Task<bool> PlaceBuildingAsync(
        BuildingType building, BuildingGroundType ground, GridTransform place, bool takeFromLimitedStorage) =>
        AskAsync(new PlaceBuildingRequest
        {
            BalancingId = building.Id.Value, BuildingGroundId = ground.Id.Value, Grid = place.ToParam(),
            TakeFromLimitedStorage = takeFromLimitedStorage,
        }, MiddleOf(building, ground, place));

    public Task<bool> StoreBuildingAsync(Entity building) =>
        LeaveAsync(new StoreBuildingRequest { BuildingId = IdOf(building) }, building);

    public Task<bool> DestructBuildingAsync(Entity building) =>
        LeaveAsync(new DestructBuildingRequest { BuildingId = IdOf(building) }, building);

    public Task<bool> DemolishStoredBuildingAsync(BuildingType building, bool takeFromLimitedStorage) =>
        AskAsync(new DemolishStoredBuildingRequest
        {
            BalancingId = building.Id.Value, TakeFromLimitedStorage = takeFromLimitedStorage,
        }, Get<IGameCamera>().Position);

    /// <summary>Only the first skin shows; the others stay as they are.</summary>
    public Task<bool> SetBuildingSkinAsync(Entity building, SkinType? skin)
    {
        var others = building.Get<BuildingParam>().Skin.Skip(1);
        var skins = others.Prepend(skin?.Id.Value ?? 0);
        return AskAsync(new StyleBuildingRequest { BuildingId = IdOf(building), SkinId = { skins } }, building);
    }

    /// <summary>The building is gone after this.</summary>
    async Task<bool> LeaveAsync<TResponse>(IRequest<TResponse> request, Entity building)
        where TResponse : class, IMessage<TResponse>, new()
    {
        if (!await AskAsync(request, building)) return false;
        if (!building.Exists) return true;
        Stage.Root.Add(Bursts.Dust(PlaceOf(building)));
        Get<BuildingRecords>().Remove(building);
        return true;
    }

    Task<bool> AskAsync<TResponse>(IRequest<TResponse> request, Entity building)
        where TResponse : class, IMessage<TResponse>, new() => AskAsync(request, PlaceOf(building));

    async Task<bool> AskAsync<TResponse>(IRequest<TResponse> request, Vector3 place)
        where TResponse : class, IMessage<TResponse>, new() =>
        await Get<IslandRequests>().AskAsync(request, place) is not null;

    Task<bool> CanPayAsync(IReadOnlyList<ItemAmount> costs) => Get<IRequirementService>().CanPayAsync(costs);

    Vector3 MiddleOf(BuildingType building, BuildingGroundType ground, GridTransform place) =>
        Get<IBuildingGroundService>()[ground.Id].Current
            .MiddleOf(Footprint.Of(building, place.X, place.Y, place.IsRotated));

    static Vector3 PlaceOf(Entity building) => building.Get<WorldPosition>().Value;

    static int IdOf(Entity building) => building.Get<Building>().Id;
}
