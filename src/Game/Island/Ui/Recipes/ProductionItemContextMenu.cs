/*
 * Ties the layout to the recipe on show. A choice from the list or from the variants ends in
 * SetProductionData, which stores the row and refreshes all that depends on it; a changed number
 * of portions refreshes only costs, rewards and times. The start callbacks read the row and the
 * stack size when pressed, so they act on what is shown at that moment. The row is null until
 * UpdateRecipeVariants or SetProductionData has run, so one of them has to come before any use.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.Recipes;

/// <summary>What the chosen recipe takes and brings, in how many portions, and the button that starts it.</summary>
sealed class ProductionItemContextMenu : UiNode
{
    /// <summary>Newer players shouldn't spend all of a rare ingredient with one click.</summary>
    const int PremiumMinLevel = 12;

    readonly ProductionItemContextMenuLayout layout = new();
    ProductionItemViewData row = null!;
    /// <summary>
    /// Null until the first proposal, so the first recipe gets an amount proposed too.
    /// </summary>
    Id<RecipeType>? proposed;

    public ProductionItemContextMenu()
    {
        Add(layout);
        layout.StackSize.Changed = _ => OnProductionItemDataChanged();
        layout.Variants.Selected = SelectRecipe;
        layout.Start.ActionAsync = () => Production.StartProductionAsync(row.Entity, row.Recipe, StackSize);
        layout.ProduceAll.Toggled = ChooseKey;
        layout.ProduceAll.StartAsync = () => Production.StartProduceAllAsync(row.Entity, row.Recipe, StackSize);
        layout.Information.ActionAsync = ShowBuildingInfoAsync;
    }

    int StackSize => (int)layout.StackSize.Value;

    IProductionService Production => Get<IProductionService>();

    DesignData Design => Get<IBalancingDataService>().Current;

    /// <summary>Selects the variant of this row that the player chose last, otherwise shows the row itself.</summary>
    public void UpdateRecipeVariants(ProductionItemViewData listed)
    {
        // The flag is set only on variants that are enabled, so a remembered one that is locked
        // isn't found and the listed row is shown.
        var last = VariantsOf(listed).FirstOrDefault(variant => variant.WasSelectedWhenDataWasCreated);
        if (last is null || last.Recipe.Id == listed.Recipe.Id) SetProductionData(listed);
        else SelectRecipe(last);
    }

    public void SetProductionData(ProductionItemViewData chosen)
    {
        // Has to come first: the proposed amount, the variants and the button's text below are
        // worked out from this field.
        row = chosen;
        var recipe = row.Recipe;
        if (proposed != recipe.Id) ProposeAmount(recipe);
        // The portions that the stock covers. With a maximum of 10, 35 goods in stock and a cost
        // of 10 each, that is 3; it can be 0, although the selectable minimum is 1.
        layout.StackSize.PauseAt = ProductionStackSizeHelper.GetProducibleAmount(
            recipe.MaxStackSize, Production.GetRecipeCosts(row.Entity, recipe), Get<IPlayerInventoryService>());
        layout.Title.Shows = LocalizerParams.CreateText(recipe.NameKey());
        layout.Variants.UpdateVariants(VariantsOf(row), recipe.Id);
        // With a single idle building the offer would do no more than the plain start button, so
        // it needs two.
        EnableProduceAll(
            row.IdleBuildingCount >= 2 && Get<IFeatureUnlockService>().IsFeatureUnlocked(FeatureUnlockType.ProduceAll));
        // Stores the number of buildings that SetCosts multiplies by, so it must run before
        // OnProductionItemDataChanged passes the costs on.
        layout.ProduceAll.SetProductionData(row);
        UpdateStorageValue(recipe);
        // Called directly, so that costs, rewards and time are also refreshed when the same recipe
        // comes again and no amount is proposed.
        OnProductionItemDataChanged();
    }

    void SelectRecipe(ProductionItemViewData variant)
    {
        // Stores the recipe alone: the variants share the group of their row, so choosing one
        // doesn't change the group.
        SetProductionData(variant);
        Production.SetLastSelectedRecipeId(variant.Recipe.BuildingGroupId, variant.Recipe.Id);
    }

    /// <summary>Once for each choice: a second press on the same must not undo the chosen amount.</summary>
    void ProposeAmount(RecipeType recipe)
    {
        proposed = recipe.Id;
        layout.StackSize.SetParams(recipe.MaxStackSize, min: 1, delta: 1, resetCurrentToMin: true);
        // Must follow SetParams, which puts the number back to its minimum and would wipe out the
        // proposal.
        layout.StackSize.SetSilently(GetPreselectedStackSize(recipe));
    }

    /// <summary>
    /// Below the minimum level the helper proposes 1. For a rare variant that level is 12: a player
    /// at level 11 gets 1 portion, one at level 12 as many as the stock covers, up to the recipe's
    /// maximum.
    /// </summary>
    int GetPreselectedStackSize(RecipeType recipe) => ProductionStackSizeHelper.GetPreselectedStackSizeForRecipe(
        recipe.MaxStackSize, Production.GetRecipeCosts(row.Entity, recipe),
        Get<IPlayerService>().PlayerLevel.Current,
        row.IsPremiumVariant ? PremiumMinLevel : GroupOf(recipe).UseMaxStackSizeAsDefaultMinLevel,
        Get<IPlayerInventoryService>());

    void UpdateStorageValue(RecipeType recipe)
    {
        // Only the first reward's stock is shown. Without a reward the error is logged and the
        // display keeps what it had before.
        if (recipe.Reward is [var first, ..]) layout.Storage.ShowInventoryStorage(first.Item);
        else Log.Error<ProductionItemContextMenu>($"No recipe reward for recipe {recipe.Name} (id {recipe.Id}) found");
    }

    void OnProductionItemDataChanged()
    {
        // These are the costs of the whole stack in one building; ProduceAll multiplies them by
        // its number of buildings.
        var costs = Production.GetRecipeCosts(row.Entity, row.Recipe, StackSize);
        layout.SetCostDisplays(costs);
        layout.Start.FurtherCosts = costs;
        layout.ProduceAll.SetCosts(costs);
        layout.SetRewardDisplays(Production.GetProductionRewards(row.Entity, row.Recipe, StackSize));
        // The cast comes before the multiplication, so the product is worked out in 64 bits.
        layout.SetTimerDisplayText((long)row.Recipe.ProductionTime * StackSize);
    }

    void EnableProduceAll(bool isAvailable)
    {
        layout.ProduceAll.Active = isAvailable;
        layout.Start.Text = LocalizerParams.CreateText(StartKey());
        ShowWhetherRare();
    }

    /// <summary>The button itself says that it takes something rare.</summary>
    void ShowWhetherRare()
    {
        // A variant without a main cost item doesn't count as rare here, so it gets no icon and
        // keeps its key.
        var rare = row.IsPremiumVariant ? row.Recipe.MainCostItem : null;
        layout.Start.Icon = rare is { } item ? Design.IconOf(Design.Items[item]) : "";
        layout.Start.IsRare = rare is not null;
        ChooseKey();
    }

    /// <summary>The key presses the button in front, unless that takes something rare.</summary>
    void ChooseKey()
    {
        // Both shortcuts listen to the same input, so this one goes off while the offer is
        // unfolded; otherwise one key press would reach two buttons. For something rare both are
        // off and it takes a click.
        layout.StartKey.IsOn = !layout.Start.IsRare && !layout.ProduceAll.IsUnfolded;
        layout.ProduceAll.StartKey.IsOn = !layout.Start.IsRare;
    }

    /// <summary>Each kind of building has its own word for it: sow, grind, bake.</summary>
    string StartKey() => row.Recipe.ProduceButtonLocaKey is { Length: > 0 } own
        ? own
        : $"start.{GroupOf(row.Recipe).Name}";

    BuildingGroupType GroupOf(RecipeType recipe) => Design.BuildingGroups[recipe.BuildingGroupId];

    Task ShowBuildingInfoAsync() => Get<IUiStackingService>().AskAsync(
        new BuildingInfoDialog(BuildingInfoData.Of(row.Entity) with { DefaultItemBalancingId = row.Recipe.Id.Value }));

    List<ProductionItemViewData> VariantsOf(ProductionItemViewData listed)
    {
        List<ProductionItemViewData> variants = [];
        Get<ProductionItemDataFactory>().FillProductionItemDataForRecipeGroup(listed, variants);
        return variants;
    }
}
