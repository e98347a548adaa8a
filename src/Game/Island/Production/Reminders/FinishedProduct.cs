using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Production.Reminders;

/// <summary>What a reminder names: the first product of a building's production, once all of it is ready.</summary>
public sealed record FinishedProduct(LocalizerParams Name, long Amount, string Icon)
{
    /// <summary>Null if the recipe has no product that the design data know.</summary>
    public static FinishedProduct? Of(Entity building, Toolbox tools)
    {
        var design = tools.Get<IBalancingDataService>().Current;
        var (recipe, stackSize, _) = building.Get<ProductionData>();
        if (tools.Get<IProductionService>().GetProductionRewards(building, recipe) is not [var product, ..]
            || design.Items.Find(product.Item) is not { } item) return null;

        var stacks = recipe.HasConstantProduction ? recipe.MaxStackSize : stackSize;
        var amount = product.Amount * stacks;
        return new(LocalizerParams.CreateText(design.NameKey(item), amount), amount, item.Icon);
    }
}
