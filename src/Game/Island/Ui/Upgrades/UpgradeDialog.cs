using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;

namespace Kestrel.Tidewood.Game.Island.Ui.Upgrades;

/// <summary>Shows what the next level of a building brings, and starts it. Answers whether it was started.</summary>
sealed class UpgradeDialog(Entity building) : View<bool>
{
    protected override void OnCreated()
    {
        var design = Get<IBalancingDataService>().Current;
        var upgrade = Upgrade.Of(design, building, Get<IPlayerFacts>());
        var costs = upgrade.Next?.ConstructionStates.Costs ?? [];
        var price = new PriceTray(costs, upgrade.Obstacle, "building.upgrade", StartAsync);
        Add(new UpgradeLayout(design, upgrade, price));
    }

    async Task StartAsync()
    {
        if (!await Get<IBuildingService>().TryUpgradeBuildingAsync(building)) return;
        Get<IAudioService>().Play("purchase");
        Complete(true);
    }
}
