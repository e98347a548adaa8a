/*
 * Fills a picture tooltip for an item, with the amount the player has and, if a regular recipe
 * yields it, where and how fast it is made. QuickestRecipe picks that recipe from the design data,
 * and AsThePlayerMakesIt exchanges it for the version of the player's highest building.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Tooltips;

/// <summary>What an item is, how much the player has, and where it is made.</summary>
public sealed class ItemTooltip(ItemId item) : PictureTooltip
{
    DesignData Design => Get<IBalancingDataService>().Current;

    protected override UiNode Picture => new IconView(Design.IconOf(Design.Items[item]), PictureSize);

    protected override TooltipText Text
    {
        get
        {
            var shown = Design.Items[item];
            var text = new TooltipText(LocalizerParams.CreateText(Design.NameKey(shown)), LocalizerParams.CreateText(Design.DescriptionKey(shown)));
            text.AddFact("backpack", LocalizerParams.CreateText("tooltips.owned", Get<IPlayerInventoryService>().Amount(item)));
            if (QuickestRecipe() is { } recipe)
            {
                var maker = Design.BuildingGroups[recipe.BuildingGroupId];
                text.AddFact(maker.Icon, LocalizerParams.CreateText("tooltips.madeIn",
                    LocalizerParams.CreateText(maker.NameKey()), LocalizerParams.CreateDurationFixed(recipe.ProductionTime)));
            }
            return text;
        }
    }

    RecipeType? QuickestRecipe()
    {
        // Premium rewards count too. The times compared are those in Design.Recipes, before a
        // building's level is applied. MinBy gives null if nothing matches, and the tooltip then
        // has no such line.
        var quickest = Design.Recipes
            .Where(recipe => recipe.RecipeCategory == RecipeCategory.Regular
                && recipe.Reward.Concat(recipe.PremiumReward).Any(reward => reward.Item == item))
            .MinBy(recipe => recipe.ProductionTime);
        return quickest is null ? null : AsThePlayerMakesIt(quickest);
    }

    /// <summary>Higher levels are faster: the player's best building counts.</summary>
    RecipeType AsThePlayerMakesIt(RecipeType recipe)
    {
        // While best is null, the <= below is false and its negation accepts the first match. Then
        // only a higher level replaces it: of levels 2, 3 and 3, the first 3 stays.
        BuildingType? best = null;
        foreach (var entity in Get<Engine.Entities.World>().With<Building>().Without<OtherPlayerOwnedTag>())
            if (entity.Get<Building>().Type is var type && type.BuildingGroupId == recipe.BuildingGroupId && !(type.BuildingLevel <= best?.BuildingLevel))
                best = type;
        // The recipe stays as it is without such a building, or if Levels.Recipe gives null for
        // it.
        return best is null ? recipe : Design.Levels.Recipe(best.Id, recipe.Id) ?? recipe;
    }
}
