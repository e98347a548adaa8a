using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Data.Displays;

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
            var text = new TooltipText(CreateText(Design.NameKey(shown)), CreateText(Design.DescriptionKey(shown)));
            text.AddFact("backpack", CreateText("tooltips.owned", Get<IPlayerInventoryService>().Amount(item)));
            if (QuickestRecipe() is { } recipe)
            {
                var maker = Design.BuildingGroups[recipe.BuildingGroupId];
                var time = CreateDurationFixed(recipe.ProductionTime);
                text.AddFact(maker.Icon, CreateText("tooltips.madeIn", CreateText(maker.NameKey()), time));
            }
            return text;
        }
    }

    RecipeType? QuickestRecipe()
    {
        var quickest = Design.Recipes
            .Where(recipe => recipe.RecipeCategory == RecipeCategory.Regular
                && recipe.Reward.Concat(recipe.PremiumReward).Any(reward => reward.Item == item))
            .MinBy(recipe => recipe.ProductionTime);
        return quickest is null ? null : AsThePlayerMakesIt(quickest);
    }

    /// <summary>Higher levels are faster: the player's best building counts.</summary>
    RecipeType AsThePlayerMakesIt(RecipeType recipe)
    {
        BuildingType? best = null;
        foreach (var entity in Get<Engine.Entities.World>().With<Building>().Without<OtherPlayerOwnedTag>())
        {
            var own = entity.Get<Building>().Type;
            var isMaker = own.BuildingGroupId == recipe.BuildingGroupId;
            if (isMaker && own.BuildingLevel > (best?.BuildingLevel ?? 0)) best = own;
        }
        return best is null ? recipe : Design.Levels.Recipe(best.Id, recipe.Id) ?? recipe;
    }
}
