using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Design.TimeUnits;

namespace Kestrel.Tidewood.Server.Shop.Deals;

/// <summary>Deals that are drawn together: a group of the daily deals, or the hot deals.</summary>
/// <param name="Name">Saved games know it by this.</param>
/// <param name="Period">Seconds from one draw to the next.</param>
sealed record Shelf(string Name, DealKind Kind, int Period, IReadOnlyList<IDeal> Deals)
{
    public static Shelf Daily(DesignData design, DailyDealGroup group)
    {
        var deals = design.DailyDeals.Where(deal => deal.DailyDealGroup == group).ToList();
        var period = deals.Select(deal => deal.RefreshTimer).Where(seconds => seconds > 0).DefaultIfEmpty(Day).Min();
        return new($"daily{(int)group}", DealKind.Daily, period, deals);
    }

    public static Shelf Hot(DesignData design) => new(
        "hot", DealKind.Hot, design.DealSlotAmounts.FirstOrDefault()?.HotDealRefreshTimer ?? Day, [.. design.HotDeals]);

    public IDeal? Find(int id) => Deals.FirstOrDefault(deal => deal.ContainerId == id);
}

/// <summary>How daily and hot deals are refused, and where their videos count.</summary>
sealed record DealKind(StatusCode Gone, StatusCode SoldOut, StatusCode Owned, Id<AdvertisementPlacement> Video)
{
    public static readonly DealKind Daily = new(
        StatusCode.InvalidDailyDealContainerId, StatusCode.DailyDealContainerStackSizeReached,
        StatusCode.DailyDealContainerRewardAlreadyOwned, AdvertisementPlacement.DailyDeal);

    public static readonly DealKind Hot = new(
        StatusCode.InvalidHotDealContainerId, StatusCode.HotDealContainerStackSizeReached,
        StatusCode.HotDealContainerRewardAlreadyOwned, AdvertisementPlacement.HotDeal);
}
