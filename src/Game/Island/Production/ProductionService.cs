using System.Numerics;
using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Protocol;
using Rules = Kestrel.Tidewood.Design.Island.Production;

namespace Kestrel.Tidewood.Game.Island.Production;

public sealed record ProductionStartedEvent(Entity Building, RecipeType Recipe) : IGameEvent;

public sealed record ProductionCollectedEvent(Entity Building) : IGameEvent;

public sealed record RecipeSelectedEvent(RecipeType Recipe) : IGameEvent;

sealed class ProductionService : GameService, IProductionService
{
    /// <summary>Seconds between two buildings that start together: they follow each other faster and faster.</summary>
    const float FirstPause = .35f, Hurry = .75f;

    readonly Dictionary<Id<BuildingGroupType>, RecipeType> selected = [];

    public IValue<bool> CanShowFineAndInstantRecipes => Get<RecipeKnowledge>().KnowsFineAndInstant;

    public IReadOnlyList<ItemAmount> CostOf(Entity building, RecipeType recipe, int stackSize = 1) =>
        Rules.Cost(SiteOf(building), recipe, Get<IBuffService>().Active.Current, stackSize);

    public IReadOnlyList<ItemAmount> RewardOf(Entity building, RecipeType recipe, int stackSize = 1) =>
        Rules.Reward(SiteOf(building), recipe, Get<IBuffService>().Active.Current, stackSize);

    public async Task<bool> StartProductionAsync(Entity building, RecipeType recipe, int stackSize)
    {
        List<ItemAmount> missing = [];
        var costs = Get<IRequirementService>().PlayerInventory
            .InventoryItemsAvailableRequirementCheck(CostOf(building, recipe, stackSize));
        if (!await costs.WithMissingItems(missing).IsMetAsync()) return false;
        var answer = await AskAsync(new StartProductionRequest
        {
            BuildingId = IdOf(building), RecipeId = recipe.Id.Value, StackSize = stackSize,
            MissingItem = { missing.ToItemParams() },
        }, building);
        if (answer is null) return false;
        Get<IBuildingSelection>().Deselect();
        Announce(building, recipe);
        return true;
    }

    public async Task<bool> StartProduceAllAsync(Entity building, RecipeType recipe, int stackSize)
    {
        var answer = await AskAsync(new StartMultiProductionRequest
        {
            BuildingId = IdOf(building), RecipeId = recipe.Id.Value, StackSize = stackSize,
        }, building);
        if (answer is null) return false;
        Get<IBuildingSelection>().Deselect();
        var pause = FirstPause;
        foreach (var record in answer.Building)
        {
            if (Get<IBuildingService>().Find(record.BuildingId) is { } started) Announce(started, recipe);
            await Loop.Delay(pause, Loop.Quitting);
            pause *= Hurry;
        }
        if (answer.FailedBuilding is { } idle && Get<IBuildingService>().Find(idle.BuildingId) is { } left)
            Get<IBuildingSelection>().Select(left);
        return true;
    }

    public async Task<bool> TryCollectProductAsync(Entity building)
    {
        if (!building.TryGet<ProductionData>(out var made)) return false;
        if (!await Get<IRequirementService>().HaveRoomAsync(RewardOf(building, made.Recipe, made.Ready))) return false;
        if (await AskAsync(new CollectProductsRequest { BuildingId = IdOf(building) }, building) is null) return false;
        Get<IAudioService>().Play("collect", PlaceOf(building));
        Events.SendEvent(new ProductionCollectedEvent(building));
        return true;
    }

    public async Task<bool> CancelProductionAsync(Entity building) =>
        await AskAsync(new CancelProductionRequest { BuildingId = IdOf(building) }, building) is not null;

    public RecipeType? LastSelectedRecipe(Id<BuildingGroupType> buildings) => selected.GetValueOrDefault(buildings);

    public void SelectRecipe(RecipeType recipe)
    {
        selected[recipe.BuildingGroupId] = recipe;
        Events.SendEvent(new RecipeSelectedEvent(recipe));
    }

    void Announce(Entity building, RecipeType recipe)
    {
        Get<IAudioService>().Play("complete", PlaceOf(building));
        Events.SendEvent(new ProductionStartedEvent(building, recipe));
    }

    Task<TResponse?> AskAsync<TResponse>(IRequest<TResponse> request, Entity building)
        where TResponse : class, IMessage<TResponse>, new() =>
        Get<IslandRequests>().AskAsync(request, PlaceOf(building));

    BuildingSite SiteOf(Entity building)
    {
        var (type, ground) = (building.Get<Building>().Type, building.Get<Building>().Ground);
        return new(type, ground, Get<IPlayerInventoryService>().Amount(Design.BuildingGrounds[ground].Happiness));
    }

    static Vector3 PlaceOf(Entity building) => building.Get<WorldPosition>().Value;

    static int IdOf(Entity building) => building.Get<Building>().Id;
}
