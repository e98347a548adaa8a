using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Events;
using Kestrel.Tidewood.Server.Island;

namespace Kestrel.Tidewood.Server.Quests.OrderBoards;

/// <summary>Finds the goods that a player's buildings can make, ingredients included.</summary>
sealed class MakeableGoods(DesignData design, RequirementChecker requirements, EventFeature events)
{
    /// <summary>Whoever has no workshop at all is asked for the cheapest good there is.</summary>
    /// <param name="host">The event whose own goods are wanted; null = the usual goods.</param>
    public IReadOnlyList<ResourceType> Of(Player player, Id<EventType>? host = null)
    {
        var waiting = player.Island.Buildings
            .Select(LevelAtWork).OfType<BuildingType>().Distinct()
            .SelectMany(building => design.Levels.Recipes(building.Id))
            .Where(recipe => recipe.RecipeCategory != RecipeCategory.Instant && events.IsRunning(recipe.RelatedEvent))
            .Where(recipe => requirements.Meets(player, recipe.Requirements)).ToList();
        var made = new HashSet<InventoryItemData>();
        while (waiting.Find(HasIngredients) is { } recipe)
        {
            waiting.Remove(recipe);
            made.UnionWith(recipe.Reward.Select(product => product.Item));
        }

        var goods = design.Resources
            .Where(good => good.RelatedEvent == host && (host is not null || IsUsual(good.Item)))
            .Where(good => PriceOf(good.Item) > 0).ToList();
        if (goods.Count == 0 && host is not null) return Of(player);
        return goods.FindAll(good => made.Contains(good.Item)) is { Count: > 0 } makeable
            ? makeable
            : [.. goods.OrderBy(good => PriceOf(good.Item)).Take(1)];

        bool HasIngredients(RecipeType recipe) =>
            recipe.Cost.All(cost => !IsMade(cost.Item) || made.Contains(cost.Item));

        bool IsMade(InventoryItemData item) =>
            IsUsual(item) || design.Items.Find(item) is ResourceType { RelatedEvent: not null };

        static bool IsUsual(InventoryItemData item) => item.Group == InventoryGroupType.Goods;
    }

    /// <summary>The coins that selling one brings.</summary>
    public double PriceOf(InventoryItemData good) => Prices.SoftCurrencyExchangeRate(design, good) ?? 0;

    /// <summary>While a level is built, only the one before it counts.</summary>
    BuildingType? LevelAtWork(Building building) => building.Construction is null
        ? design.Buildings[building.Type]
        : design.Levels.Before(design.Buildings[building.Type]);
}
