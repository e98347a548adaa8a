using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;

namespace Kestrel.Tidewood.Game.Island.Ui.Recipes;

static class ProductionStackSizeHelper
{
    /// <summary>As many portions as the goods last for, and at least one.</summary>
    /// <param name="costs">Of one portion.</param>
    public static int GetPreselectedStackSizeForRecipe(
        int maxStackSize, IEnumerable<ItemTransaction> costs, int playerLevel, int useMaxStackSizeAsDefaultMinLevel,
        IInventory inventory)
    {
        if (playerLevel < useMaxStackSizeAsDefaultMinLevel) return 1;
        var producible = costs.Where(cost => cost.Amount > 0)
            .Select(cost => inventory.GetAmount(cost.Item) / cost.Amount);
        return (int)Math.Max(1, producible.Append(maxStackSize).Min());
    }
}
