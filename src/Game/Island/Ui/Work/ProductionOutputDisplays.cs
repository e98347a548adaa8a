/*
 * Shows a production's rewards as a row of item displays. OnCreated reads ProductionData, which
 * the building must have, lets the production service work out the rewards, and adds those that
 * pass FilterRewards, in the order given.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;

namespace Kestrel.Tidewood.Game.Island.Ui.Work;

/// <summary>What a running production will bring; of a constant one, what it brings each time.</summary>
sealed class ProductionOutputDisplays(Entity building) : Row
{
    protected override void OnCreated()
    {
        Spacing = 21;
        var (recipe, stackSize, _) = building.Get<ProductionData>();
        // With a stack of 5, an ordinary recipe is reckoned for 5 and a constant one for 1.
        var rewards = Get<IProductionService>()
            .GetProductionRewards(building, recipe, recipe.HasConstantProduction ? 1 : stackSize);
        foreach (var reward in FilterRewards(rewards)) Add(new ItemDisplay(reward));
    }

    /// <summary>Leaves out people and experience.</summary>
    IEnumerable<ItemTransaction> FilterRewards(IEnumerable<ItemTransaction> rewards)
    {
        var design = Get<IBalancingDataService>().Current;
        // Each building ground names its own workers and experience items, so all grounds are
        // checked besides the general experience.
        return rewards.Where(reward => reward.Item != design.Constants.Experience
            && !design.BuildingGrounds.Any(land => reward.Item == land.Workers || reward.Item == land.Experience));
    }
}
