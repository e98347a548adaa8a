using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;

namespace Kestrel.Tidewood.Game.Island.Ui.Recipes;

public static class ProductionStackSizeHelper
{
    /// <summary>As many portions as the goods last for, and at least one.</summary>
    /// <param name="costs">Of one portion.</param>
    public static int GetPreselectedStackSizeForRecipe(
        int maxStackSize, IEnumerable<ItemTransaction> costs, int playerLevel, int useMaxStackSizeAsDefaultMinLevel,
        IInventory inventory)
    {
        if (playerLevel < useMaxStackSizeAsDefaultMinLevel) return 1;
        return Math.Max(1, GetProducibleAmount(maxStackSize, costs, inventory));
    }

    /// <param name="costs">Of one portion.</param>
    public static int GetProducibleAmount(int maxStackSize, IEnumerable<ItemTransaction> costs, IInventory inventory) =>
        (int)costs.Where(cost => cost.Amount > 0)
            .Select(cost => inventory.GetAmount(cost.Item) / cost.Amount)
            .Append(maxStackSize).Min();
}
