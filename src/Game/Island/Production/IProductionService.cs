using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;

namespace Kestrel.Tidewood.Game.Island.Production;

/// <summary>
/// Buildings at work. As with buildings, each call answers whether it was done; if not, the player has read why.
/// </summary>
public interface IProductionService
{
    /// <summary>Whether the player shall see fine and instant recipes already.</summary>
    IValue<bool> CanShowFineAndInstantRecipes { get; }

    /// <summary>With all bonuses that count in this building.</summary>
    IReadOnlyList<ItemAmount> CostOf(Entity building, RecipeType recipe, int stackSize = 1);

    IReadOnlyList<ItemAmount> RewardOf(Entity building, RecipeType recipe, int stackSize = 1);

    Task<bool> StartProductionAsync(Entity building, RecipeType recipe, int stackSize);

    /// <summary>
    /// Starts the recipe on all idle buildings of the same kind, as far as the goods last. The first that has to stay
    /// idle is selected.
    /// </summary>
    Task<bool> StartProduceAllAsync(Entity building, RecipeType recipe, int stackSize);

    Task<bool> TryCollectProductAsync(Entity building);

    /// <summary>Gives back what was paid.</summary>
    Task<bool> CancelProductionAsync(Entity building);

    /// <summary>What the player made last in such a building.</summary>
    RecipeType? LastSelectedRecipe(Id<BuildingGroupType> buildings);

    void SelectRecipe(RecipeType recipe);
}
