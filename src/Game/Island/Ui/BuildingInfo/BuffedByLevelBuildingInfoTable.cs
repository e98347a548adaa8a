/*
 * Fills the header and the rows of a recipe's table. Both take the recipe id from the first entry
 * of the ids and set their columns in the same order: costs, time, rewards. The header takes its
 * icons from the recipe in the design data, while each row looks up the recipe of its own level
 * and applies the active buffs to amounts and time. Cells and icons are matched by position alone,
 * so a change of order on one side needs the same change on the other.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Ui.Recipes;
using Kestrel.Tidewood.Game.Progression.Buffs;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;
using Rules = Kestrel.Tidewood.Design.Island.Production;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;

/// <summary>A recipe's costs, its time and its rewards.</summary>
/// <param name="level">A premium building has other rewards.</param>
sealed class BuffedByLevelBuildingInfoTableHeader(BuildingType level) : ABuildingInfoTableHeader
{
    /// <summary>
    /// Used by the rows' time cell too, so that the icon and the times below it keep the same share
    /// of the width.
    /// </summary>
    public const float TimeColumnWidth = 1.8f;

    protected override void Setup(IReadOnlyList<int> ids)
    {
        if (!Design.Recipes.TryGet(new(ids[0]), out var recipe))
        {
            Log.Error<BuffedByLevelBuildingInfoTableHeader>($"No RecipeBalancingAsset found for recipe id {ids[0]}");
            return;
        }
        SetupTransactionTypeIcon(recipe.Cost);
        SetIcon(null, CreateText("buildingInfo.time"), "time", TimeColumnWidth);
        SetupTransactionTypeIcon(recipe.RewardFor(level));
    }
}

/// <summary>The row level's version of the recipe, with the buffs of this very building.</summary>
sealed class BuffedByLevelBuildingInfoTableItemView : ABuildingInfoTableItemView
{
    /// <summary>
    /// Built from the current item at each read, so a reused row can't keep the site of an earlier
    /// one. The third argument is the player's amount of the ground's happiness, or 0 if the ground
    /// isn't found.
    /// </summary>
    BuildingSite Site => new(
        Item.Building, Item.BuildingGroundId,
        Design.BuildingGrounds.Find(Item.BuildingGroundId) is { } ground
            ? Get<IPlayerInventoryService>().GetAmount(ground.Happiness)
            : 0)
    {
        BuildingId = Item.ServerBuildingId,
    };

    protected override void SetupResources(BuildingInfoTableItemData item)
    {
        var id = item.ItemBalancingIds[0];
        if (Design.Levels.Recipe(item.Building.Id, new(id)) is not { } recipe)
        {
            // Levels below the one that learns the recipe lack it by design.
            if (item.Building.BuildingLevel >= (Design.Recipes.Find(new(id))?.MinBuildingLevel ?? 0))
                Log.Error<BuffedByLevelBuildingInfoTableItemView>($"Could not find recipeType for recipe id {id}");
            // The row keeps its level and shows no cells. For a recipe with a MinBuildingLevel of
            // 3, this happens silently at levels 1 and 2, while a gap from level 3 on is logged.
            return;
        }
        DisplayTransactionTypes(BuffTarget.Cost, recipe.Cost, BuildingInfoDisplayType.Deduct);
        var seconds = Rules.Time(Site, recipe, Get<IBuffService>().Active.Current);
        SetupCell(ProductionTimeText.Of(seconds), isTime: true, BuffedByLevelBuildingInfoTableHeader.TimeColumnWidth);
        DisplayTransactionTypes(BuffTarget.Reward, recipe.RewardFor(item.Building), BuildingInfoDisplayType.Increase);
    }

    void DisplayTransactionTypes(
        BuffTarget target, IEnumerable<ItemTransaction> transactions, BuildingInfoDisplayType type)
    {
        var buffs = Get<IBuffService>().Active.Current;
        foreach (var transaction in transactions)
        {
            // The buffs are applied before the sign is chosen, so a cost of 10 is written as -10,
            // but one that buffs bring down to 0 stands without a minus.
            var amount = BuffedValue.Rounded(GetBuffQueryForTargetType(target, transaction), buffs);
            SetupCell(GetDisplayLocaParams(amount, type));
        }
    }

    BuffQuery GetBuffQueryForTargetType(BuffTarget target, ItemTransaction transaction)
    {
        if (target == BuffTarget.Cost) return BuffQuery.ForSpecificBuildingProductionCost(Site, transaction);
        // A target other than cost and reward is logged and then treated as a reward, so the
        // column still gets a cell.
        if (target != BuffTarget.Reward)
            Log.Error<BuffedByLevelBuildingInfoTableItemView>($"No buff query implemented for buff target {target}");
        return BuffQuery.ForSpecificBuildingProductionRewards(Site, transaction);
    }
}
