using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Island.Ui.Recipes;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Steps;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tutorial.Lessons;

/// <summary>The next step to some portions of a product. What is missing for it comes first.</summary>
sealed class WayToMake(GuidanceController guidance, RecipeType recipe, int portions = 1)
{
    RecipeType? preparedFor;

    /// <summary>What has to be built anew first, for players demolish all kinds of things.</summary>
    public BuildingGroupType? Gone { get; private set; }

    /// <param name="reason">What is said where it is made; null where the lesson's own words fit.</param>
    public Signpost Next(Advice? reason = null)
    {
        Gone = null;
        return Next(recipe, portions, reason);
    }

    /// <summary>As many portions as it takes to have so much of the product.</summary>
    /// <inheritdoc cref="Next(Advice?)"/>
    public Signpost NextFor(ItemTransaction needed, Advice reason)
    {
        Gone = null;
        return Next(recipe, guidance.CountPortions(recipe, needed), reason);
    }

    Signpost Next(RecipeType wanted, int count, Advice? reason)
    {
        var makers = guidance.Design.BuildingGroups[wanted.BuildingGroupId];
        if (!guidance.FindBuilding(makers, ~(BuildingState.Construction | BuildingState.ConstructionFinished)).Exists)
        {
            Gone = makers;
            return default;
        }
        var ready = guidance.FindBuilding(makers, BuildingState.Collectable | BuildingState.UpgradeFinished);
        if (ready.Exists) return new Signpost(null, ready).Saying(new("fetch"));
        var wait = Signpost.Wait(wanted.HasConstantProduction && reason is not null ? reason : new("wait"));
        if (CountUnderWay(wanted) >= count) return wait;
        var inventory = guidance.Get<IPlayerInventoryService>();
        foreach (var cost in wanted.Cost)
            if (inventory.GetAmount(cost.Item) < cost.Amount
                && guidance.CanResourceBeProducedCondition(cost.Item) is { } ingredient)
                return Next(ingredient, guidance.CountPortions(ingredient, cost * count),
                    guidance.Missing("missing", guidance.Design.Items[wanted.Reward[0].Item], cost));
        var next = StartButtonOf(wanted, count);
        if (!next.IsThere) next = guidance.FindBuilding(makers, BuildingState.Idle);
        if (next.IsThere) return next.Saying(reason);
        return wait;
    }

    int CountUnderWay(RecipeType wanted) => guidance.Buildings.With<ProductionData>()
        .Where(building => building.IsIn(BuildingState.Production))
        .Select(building => building.Get<ProductionData>())
        .Where(production => production.Recipe.Id == wanted.Id).Sum(production => production.StackSize);

    /// <summary>Chooses the recipe first if another one is chosen.</summary>
    Signpost StartButtonOf(RecipeType wanted, int count)
    {
        var card = guidance.Control<ProductionItemViewData>(
            UiElementType.RecipeScrollerItem, shown => shown.Recipe.Id == wanted.Id);
        if (!card.IsThere) preparedFor = null;
        if (!card.IsThere || !IsChosen(wanted)) return card;
        // The panel opens with one portion. What the player chooses then is theirs.
        if (preparedFor != wanted) guidance.SetStackSizeAction(count);
        preparedFor = wanted;
        return guidance.Control(UiElementType.StartProductionButton);
    }

    bool IsChosen(RecipeType wanted) =>
        guidance.Get<IProductionService>().TryGetLastSelectedRecipeId(wanted.BuildingGroupId, out var chosen)
            ? chosen == wanted.Id
            : guidance.Control<ProductionItemViewData>(UiElementType.RecipeScrollerItem, _ => true)
                == guidance.Control<ProductionItemViewData>(
                    UiElementType.RecipeScrollerItem, shown => shown.Recipe.Id == wanted.Id);
}
