using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Google.Protobuf;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Buildings.Views;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Sparks;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Game.World.Sounds;
using Kestrel.Tidewood.Protocol;

using Rules = Kestrel.Tidewood.Design.Island.Production;

namespace Kestrel.Tidewood.Game.Island.Production;

sealed class ProductionService : GameService, IProductionService
{
    /// <summary>The effects of buildings that start together follow each other faster and faster.</summary>
    const int MsBetweenVisualUpdate = 1000, MsStepBetweenVisualUpdate = 100, MsMinimumBetweenVisualUpdate = 100;

    readonly Dictionary<Id<BuildingGroupType>, Id<RecipeType>> lastSelectedRecipes = [];
    readonly Dictionary<Id<BuildingGroupType>, Id<RecipeGroupType>> lastSelectedRecipeGroups = [];
    readonly HashSet<Entity> collecting = [];

    public IValue<bool> CanShowFineAndInstantRecipes =>
        Get<FineOrInstantRecipeOwnerChecker>().CanShowFineOrInstantRecipes;

    IInventoryRequirements Inventory => Get<IRequirementService>().PlayerInventory;

    public IReadOnlyList<ItemTransaction> GetRecipeCosts(Entity building, RecipeType recipe, int stackSize = 1) =>
        Rules.Cost(SiteOf(building), recipe, Get<IBuffService>().Active.Current, stackSize);

    public IReadOnlyList<ItemTransaction> GetProductionRewards(Entity building, RecipeType recipe, int stackSize = 1) =>
        Rules.Reward(SiteOf(building), recipe, Get<IBuffService>().Active.Current, stackSize);

    public int GetProductionTime(Entity building, RecipeType recipe) =>
        Rules.Time(SiteOf(building), recipe, Get<IBuffService>().Active.Current);

    public async Task<bool> StartProductionAsync(Entity building, RecipeType recipe, int stackSize)
    {
        if (!TryValidateProduction(building, recipe.Id, out var offered)) return false;
        if (!offered.Requirements.AreMet(Get<IPlayerFacts>())) return false;
        List<ItemTransaction> missing = [];
        if (!await TryValidateRequiredItems(building, offered, stackSize, missing) || !building.Exists) return false;

        var request = new StartProductionRequest
        {
            BuildingId = IdOf(building), RecipeId = recipe.Id.Value, StackSize = stackSize,
            MissingItem = { missing.ToRepeatedItemParams() },
        };
        if (await AskAsync(request, building) is not { } answer) return false;
        if (answer.Building?.Production is null)
        {
            Log.Error<ProductionService>("Did not receive production param in StartProductionResponse for building "
                + $"{request.BuildingId} on ground {building.Get<Building>().Ground} and recipe {recipe.Id}");
            return false;
        }
        ShowProductionVFX(building);
        Events.SendEvent(new ProductionStartedEvent(building, offered));
        Deselect(building);
        return true;
    }

    public async Task<bool> StartProduceAllAsync(Entity building, RecipeType recipe, int stackSize)
    {
        if (!TryValidateProduction(building, recipe.Id, out var offered)) return false;
        if (!await TryValidateRequiredItems(building, offered, stackSize, [], withoutMissingResourcesDialog: true))
            return await StartProductionAsync(building, recipe, stackSize);

        var request = new StartMultiProductionRequest
        {
            BuildingId = IdOf(building), RecipeId = recipe.Id.Value, StackSize = stackSize,
        };
        if (await AskAsync(request, building) is not { } answer) return false;
        Deselect(building);
        List<Entity> started = [.. answer.Building.Select(Find).OfType<Entity>()];
        foreach (var each in started) Events.SendEvent(new ProductionStartedEvent(each, offered));
        await ShowOneAfterAnotherAsync(started);
        if (answer.FailedBuilding is { } failed) await StartSinglyAsync(failed, recipe, stackSize);
        return true;
    }

    public async Task<CollectProductData> TryCollectProductAsync(Entity building)
    {
        if (!building.TryGet<ProductionData>(out var production) || !collecting.Add(building))
            return CollectProductData.Null;
        try
        {
            return await CollectAsync(building, GetProductionRewards(building, production.Recipe, production.Ready));
        }
        finally
        {
            collecting.Remove(building);
        }
    }

    public async Task<bool> SkipProductionAsync(Entity building)
    {
        if (!building.IsIn(BuildingState.RunningProduction)) return true;
        var secondsLeft = (long)building.Get<TimerData>().EndTimestamp - Get<ITimeService>().CurrentUtcTimestampInt;
        var price = new ItemTransaction(Design.Constants.HardCurrency, Prices.Skip(Design, secondsLeft));
        if (!await Get<IRequirementService>().CanPayAsync(price)) return true;
        if (!building.IsIn(BuildingState.RunningProduction)) return true;
        if (await AskAsync(new SkipBuildingTimeRequest { BuildingId = IdOf(building) }, building) is null) return false;
        building.Set(new AnimationTimelineForceProgress(ForceMode.EndOfCurrentState));
        return true;
    }

    /// <summary>The refund is no reward, so nothing flies.</summary>
    public async Task<bool> CancelProductionAsync(Entity building)
    {
        if (!building.IsIn(BuildingState.RunningProduction)) return false;
        var request = new CancelProductionRequest { BuildingId = IdOf(building) };
        var answer = await Get<IslandRequests>().AskOnceAsync(request, PlaceOf(building), dropsPellets: false);
        if (answer is null) return false;
        building.Set(new AnimationTimelineForceProgress(ForceMode.StartOfNewState));
        return true;
    }

    public bool TryGetLastSelectedRecipeId(Id<BuildingGroupType> buildings, out Id<RecipeType> recipe)
    {
        if (lastSelectedRecipes.TryGetValue(buildings, out recipe) && Design.Recipes.TryGet(recipe, out var known)
            && known.IsInSeason(Get<IEventService>())) return true;
        recipe = default;
        return false;
    }

    public void SetLastSelectedRecipeId(Id<BuildingGroupType> buildings, Id<RecipeType> recipe)
    {
        lastSelectedRecipes[buildings] = recipe;
        Events.SendEvent(new RecipeSelectedEvent(recipe));
    }

    public bool TryGetLastSelectedRecipeGroupId(Id<BuildingGroupType> buildings, out Id<RecipeGroupType> recipes) =>
        lastSelectedRecipeGroups.TryGetValue(buildings, out recipes);

    public void SetLastSelectedRecipeGroupId(Id<BuildingGroupType> buildings, Id<RecipeGroupType> recipes) =>
        lastSelectedRecipeGroups[buildings] = recipes;

    /// <param name="offered">The recipe as this building's level makes it.</param>
    bool TryValidateProduction(Entity entity, Id<RecipeType> recipe, [NotNullWhen(true)] out RecipeType? offered)
    {
        offered = null;
        if (!entity.TryGet<Building>(out var building))
            Log.Error<ProductionService>($"Building {entity} does not exist in BuildingService.");
        else if (entity.Has<ProductionData>())
            Log.Error<ProductionService>(
                $"Building with Server Id {building.Id} on ground {building.Ground} is already producing.");
        else if (Design.Levels.Recipe(building.Type.Id, recipe) is { } found)
            offered = found;
        else
            Log.Error<ProductionService>($"Did not find recipe with id {recipe} on building {building.Type.Name}.");
        return offered is not null;
    }

    /// <param name="missingItems">Receives what the player lacks, and may have agreed to pay in gems.</param>
    Task<bool> TryValidateRequiredItems(
        Entity building, RecipeType recipe, int stackSize, List<ItemTransaction> missingItems,
        bool withoutMissingResourcesDialog = false)
    {
        var check = Inventory.InventoryItemsAvailableRequirementCheck(GetRecipeCosts(building, recipe, stackSize))
            .WithMissingItems(missingItems);
        return (withoutMissingResourcesDialog ? check.WithoutMissingResourcesDialog() : check).IsMetAsync();
    }

    async Task ShowOneAfterAnotherAsync(IEnumerable<Entity> buildings)
    {
        var pause = MsBetweenVisualUpdate;
        foreach (var building in buildings)
        {
            ShowProductionVFX(building);
            await Loop.Delay(pause / 1000.0, Loop.Quitting);
            pause = Math.Max(pause - MsStepBetweenVisualUpdate, MsMinimumBetweenVisualUpdate);
        }
    }

    /// <summary>Seconds have passed since the answer: a player who is busy elsewhere is left alone.</summary>
    async Task StartSinglyAsync(BuildingParam record, RecipeType recipe, int stackSize)
    {
        await Loop.Delay(MsBetweenVisualUpdate / 1000.0, Loop.Quitting);
        if (Find(record) is not { } building || !building.IsIn(BuildingState.Idle)) return;
        if (Get<ITidewoodGlobalsService>().ActiveFlags != TidewoodFlag.None) return;
        if (Get<IUiStackingService>().IsCategoryInUse(UiStackingCategory.Dialog)) return;
        Get<IBuildingSelection>().Select(building);
        await StartProductionAsync(building, recipe, stackSize);
    }

    async Task<CollectProductData> CollectAsync(Entity building, IReadOnlyList<ItemTransaction> rewards)
    {
        List<ItemTransaction> excess = [];
        var room = Inventory.InventoryItemsStorageSpaceAvailableCheck(rewards).WithExcessItems(excess);
        if (!await room.IsMetAsync() || !building.Exists) return new(false, [], excess);

        var inventory = Get<IPlayerInventoryService>();
        var before = rewards.Summed().ToDictionary(reward => reward.Item, reward => inventory.GetAmount(reward.Item));
        var place = PlaceOf(building);
        var request = new CollectProductsRequest
        {
            BuildingId = IdOf(building), DiscardExcess = inventory.Excess(rewards).Count > 0,
        };
        if (await AskAsync(request, building) is null) return CollectProductData.Null;
        Events.SendEvent(new ProductionCollectedEvent(building));
        building.Set(new AnimationTimelineForceProgress(
            building.Has<ProductionData>() ? ForceMode.StartOfNewState : ForceMode.EndOfCurrentState));
        Get<IAudioService>().PlayOnce(Get<IAudioAssetsReferenceService>().CollectProductionRef, place);
        var changes = before.Select(held => new InventoryChange(held.Key, held.Value, inventory.GetAmount(held.Key)));
        return new(true, [.. changes], excess);
    }

    /// <summary>Not on another player's island, if a visit has begun meanwhile.</summary>
    void ShowProductionVFX(Entity building)
    {
        if (!building.Exists || building.Has<Disabled>()) return;
        building.Set(new AnimationTimelineForceProgress(ForceMode.EndOfCurrentState));
        Stage.Root.Add(ParticleBursts.Sparkles(PlaceOf(building)));
        Get<IAudioService>().PlayOnce(Get<IAudioAssetsReferenceService>().StartProductionRef, PlaceOf(building));
    }

    void Deselect(Entity building)
    {
        if (Get<IBuildingSelection>().Selected.Current == building) Get<IBuildingSelection>().UnselectBuildings();
    }

    Entity? Find(BuildingParam record)
    {
        var building = Get<IBuildingService>().Find(record.BuildingId);
        if (building is null)
            Log.Error<ProductionService>($"Building with Building Id {record.BuildingId} on ground "
                + $"{record.BuildingGroundId} does not exist in BuildingService.");
        return building;
    }

    Task<TResponse?> AskAsync<TResponse>(IRequest<TResponse> request, Entity building)
        where TResponse : class, IMessage<TResponse>, new() =>
        Get<IslandRequests>().AskOnceAsync(request, PlaceOf(building));

    BuildingSite SiteOf(Entity entity)
    {
        var building = entity.Get<Building>();
        var happiness = Get<IPlayerInventoryService>().GetAmount(Design.BuildingGrounds[building.Ground].Happiness);
        return new(building.Type, building.Ground, happiness) { BuildingId = building.Id };
    }

    static Vector3 PlaceOf(Entity building) => building.Get<WorldPosition>().Value;

    static int IdOf(Entity building) => building.Get<Building>().Id;
}
