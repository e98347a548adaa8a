using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop;

public interface IDailyDealService
{
    IReadOnlyList<DailyDealContainerParam> GetActiveDailyDeals(DailyDealGroup group);
}

public interface IHotDealService
{
    IReadOnlyList<HotDealContainerParam> GetActiveHotDeals();
}
