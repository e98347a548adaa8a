using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Buildings;

namespace Kestrel.Tidewood.Game.Island.Production;

public sealed record ProductionStartedEvent(Entity Building, RecipeType Recipe) : IGameEvent;

/// <summary>Products have become ready, with each one that a constant production makes.</summary>
public sealed record ProductionFinishedEvent(Entity Building) : IGameEvent
{
    public bool TryGetProductionData(out ProductionData productionData) => Building.TryGet(out productionData);
}

public sealed record ProductionCollectedEvent(Entity Building) : IGameEvent;

public sealed record RecipeSelectedEvent(Id<RecipeType> RecipeId) : IGameEvent;

/// <param name="CanCollect">The server has handed the products over.</param>
/// <param name="ExcessItems">What didn't fit into the storage.</param>
public sealed record CollectProductData(
    bool CanCollect, IReadOnlyList<InventoryChange> InventoryChanges, IReadOnlyList<ItemTransaction> ExcessItems)
{
    public static readonly CollectProductData Null = new(false, [], []);
}

/// <summary>
/// Buildings at work. As with buildings, each call answers whether it was done; if not, the player has read why.
/// </summary>
public interface IProductionService
{
    /// <summary>Whether the player shall see fine and instant recipes already.</summary>
    IValue<bool> CanShowFineAndInstantRecipes { get; }

    /// <summary>With all bonuses that count in this building.</summary>
    IReadOnlyList<ItemTransaction> GetRecipeCosts(Entity building, RecipeType recipe, int stackSize = 1);

    IReadOnlyList<ItemTransaction> GetProductionRewards(Entity building, RecipeType recipe, int stackSize = 1);

    /// <summary>Seconds for one portion.</summary>
    int GetProductionTime(Entity building, RecipeType recipe);

    /// <summary>Offers to pay in gems for what is missing.</summary>
    Task<bool> StartProductionAsync(Entity building, RecipeType recipe, int stackSize);

    /// <summary>
    /// Starts the recipe on all idle buildings of the same kind, as far as the goods last. The first for which they
    /// don't is selected and started singly.
    /// </summary>
    Task<bool> StartProduceAllAsync(Entity building, RecipeType recipe, int stackSize);

    /// <summary>While one collection of a building is under way, a second one does nothing.</summary>
    Task<CollectProductData> TryCollectProductAsync(Entity building);

    /// <summary>
    /// Finishes a running production for gems. False only if the request fails: a player who doesn't want to pay is
    /// through with it, too.
    /// </summary>
    Task<bool> SkipProductionAsync(Entity building);

    /// <summary>Gives back what was paid.</summary>
    Task<bool> CancelProductionAsync(Entity building);

    /// <summary>What the player chose last in such a building, unless its event is over.</summary>
    bool TryGetLastSelectedRecipeId(Id<BuildingGroupType> buildings, out Id<RecipeType> recipe);

    void SetLastSelectedRecipeId(Id<BuildingGroupType> buildings, Id<RecipeType> recipe);

    bool TryGetLastSelectedRecipeGroupId(Id<BuildingGroupType> buildings, out Id<RecipeGroupType> recipes);

    void SetLastSelectedRecipeGroupId(Id<BuildingGroupType> buildings, Id<RecipeGroupType> recipes);
}
