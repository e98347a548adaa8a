using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Tooltips;

/// <summary>What an item is, and where it comes from.</summary>
public sealed class ItemTooltip(ItemId item) : Row
{
    protected override void OnCreated()
    {
        var design = Get<IBalancingDataService>().Current;
        var shown = design.Items[item];
        var text = new TooltipText(LocalizerParams.CreateText(design.NameKey(shown)), LocalizerParams.CreateText(design.DescriptionKey(shown)));
        text.AddFact("backpack", LocalizerParams.CreateText("tooltips.owned", Get<IPlayerInventoryService>().Amount(item)));
        if (Recipe(design) is { } recipe)
        {
            var maker = design.BuildingGroups[recipe.BuildingGroupId];
            text.AddFact(maker.Icon, LocalizerParams.CreateText("tooltips.madeIn",
                LocalizerParams.CreateText(maker.NameKey()), LocalizerParams.CreateDurationFixed(recipe.ProductionTime)));
        }
        Spacing = 24;
        Add(new IconView(design.IconOf(shown), 96) { AlignY = Align.Start });
        Add(text);
    }

    /// <summary>The quickest way to make it.</summary>
    RecipeType? Recipe(DesignData design) => design.Recipes
        .Where(recipe => recipe.RecipeCategory == RecipeCategory.Regular
            && recipe.Reward.Concat(recipe.PremiumReward).Any(reward => reward.Item == item))
        .MinBy(recipe => recipe.ProductionTime);
}
