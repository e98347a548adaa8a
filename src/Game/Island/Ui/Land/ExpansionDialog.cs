/*
 * Shows a piece of land with its price and buys it through the ground service. The first unmet
 * requirement goes to the price tray as the obstacle.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Grounds;

namespace Kestrel.Tidewood.Game.Island.Ui.Land;

/// <summary>Sells a piece of land beside the player's own. Answers whether it was bought.</summary>
sealed class ExpansionDialog(Id<BuildingGroundType> ground, int expansion) : View<bool>
{
    protected override void OnCreated()
    {
        var (design, now) = (Get<IBalancingDataService>().Current, Get<IBuildingGroundService>()[ground].Current);
        // The ground must still have an expansion to sell when this opens, as the requirements are
        // read from it at once.
        var next = now.NextExpansion!;
        var obstacles = next.Requirements.Select(wanted => Obstacle.Of(design, wanted, Get<IPlayerFacts>()));
        var obstacle = obstacles.FirstOrDefault(found => found is not null);
        var price = new PriceTray(next.Cost, obstacle, "land.buy", BuyAsync);
        Add(new ExpansionLayout(now, expansion, price));
    }

    async Task BuyAsync()
    {
        // Only a successful purchase completes the dialog; after a refusal it stays open.
        if (await Get<IBuildingGroundService>().UnlockExpansionAsync(ground, expansion)) Complete(true);
    }
}
