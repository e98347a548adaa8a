/*
 * Builds the tooltips of resources in two stages. TooltipCurrency gives the picture, name,
 * description and amount held; TooltipResource takes that text and adds which group of buildings
 * makes the resource and how long it takes. For this, QuickestRecipe picks a recipe from the
 * design data, and AsThePlayerMakesIt swaps it for the version of the player's own building where
 * there is one.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Energy;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>What a resource is, and how much of it is there.</summary>
public class TooltipCurrency(ResourceType resource, InventoryTypes inventory = InventoryTypes.PlayerInventory)
    : PictureTooltip
{
    protected ResourceType Resource => resource;

    protected override UiNode Picture => new IconView(resource.Icon, PictureSize);

    protected override TooltipTitled Text
    {
        get
        {
            var text = new TooltipTitled(CreateText(resource.NameKey()), CreateText(resource.DescriptionKey()));
            var held = inventory.ServiceOn(Stage).GetAmount(resource.Item);
            // Outside the guild's inventory, what lies in an energy pool counts as owned, too: 3
            // held and 4 in the pool give 7. An item without a pool yields null and adds 0.
            text.AddFact("storage", inventory == InventoryTypes.GuildInventory
                ? CreateText("tooltips.guildOwns", held)
                : CreateText("tooltips.owned", held + (Get<IEnergyService>().GetAmountInPool(resource.Item) ?? 0)));
            return text;
        }
    }
}

/// <summary>The same for goods, and where and how fast they are made.</summary>
public sealed class TooltipResource(ResourceType resource, InventoryTypes inventory = InventoryTypes.PlayerInventory)
    : TooltipCurrency(resource, inventory)
{
    DesignData Design => Get<IBalancingDataService>().Current;

    protected override TooltipTitled Text
    {
        get
        {
            var text = base.Text;
            // Chosen by the times in the design data, before the player's buildings come into it.
            if (QuickestRecipe(Design, Resource.Item) is not { } quickest) return text;
            var recipe = AsThePlayerMakesIt(quickest);
            // Checked on the player's version, so a time that comes down to 0 there also leaves
            // out the fact.
            if (recipe.ProductionTime == 0) return text;
            var maker = Design.BuildingGroups[recipe.BuildingGroupId];
            var time = CreateDurationFixed(recipe.ProductionTime);
            text.AddFact(maker.Icon, CreateText("tooltips.madeIn", CreateText(maker.NameKey()), time));
            return text;
        }
    }

    /// <summary>Null for what no building makes.</summary>
    public static RecipeType? QuickestRecipe(DesignData design, InventoryItemData item) => design.Recipes
        .Where(recipe => recipe.RecipeCategory == RecipeCategory.Regular
            && recipe.Reward.Concat(recipe.PremiumReward).Any(reward => reward.Item == item))
        .MinBy(recipe => recipe.ProductionTime);

    /// <summary>Higher levels are faster: the player's best building counts.</summary>
    RecipeType AsThePlayerMakesIt(RecipeType recipe)
    {
        Entity? best = null;
        var level = 0;
        foreach (var entity in Get<Engine.Entities.World>().Everything.With<Building>().Without<OtherPlayerOwnedTag>())
        {
            var own = entity.Get<Building>().Type;
            var isMaker = own.BuildingGroupId == recipe.BuildingGroupId;
            // A level has to beat the best so far: of levels 2, 5 and 5 the second building is
            // kept, and one of level 0 doesn't count.
            if (isMaker && own.BuildingLevel > level) (best, level) = (entity, own.BuildingLevel);
        }
        // Without such a building, or without an entry for this recipe at its type, the recipe
        // comes back unchanged. The new time goes into a copy, so the design data keeps its own.
        return best is { } maker && Design.Levels.Recipe(maker.Get<Building>().Type.Id, recipe.Id) is { } made
            ? made with { ProductionTime = Get<IProductionService>().GetProductionTime(maker, made) }
            : recipe;
    }
}
