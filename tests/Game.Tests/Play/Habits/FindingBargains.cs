using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Game.Shop;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>
/// Buys a deal of the day that costs no gems, once there is plenty to pay it with; somebody rich takes them all.
/// </summary>
sealed class FindingBargains : IHabit
{
    const int Plenty = 6, Riches = 300;

    int visit;

    public bool Act(Islander player)
    {
        if (visit == player.Visits) return false;
        var deals = player.Get<IDailyDealService>();
        foreach (var group in Enum.GetValues<DailyDealGroup>())
            foreach (var offer in deals.GetActiveDailyDeals(group) ?? [])
            {
                var deal = player.Design.DailyDeals[new Id<DailyDealType>(offer.DailyDealContainerId)];
                if (deal.IsAdvertisement || deal.Cost is not { } cost
                    || cost.Item == player.Design.Constants.HardCurrency
                    || player.Has(cost.Item) < cost.Amount * Plenty || offer.TempPurchaseAmount > 0) continue;
                if (player.Has(cost.Item) < cost.Amount * Riches) visit = player.Visits;
                return player.Do(() => deals.TryPurchaseDailyDealAsync(deal), agrees: true);
            }
        return false;
    }
}
