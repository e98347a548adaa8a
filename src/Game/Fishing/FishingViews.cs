/*
 * Names the keys under which fishing's views are spawned, so the code that registers a view and
 * the code that spawns it can share one constant.
 */
namespace Kestrel.Tidewood.Game.Fishing;

/// <summary>The keys of the views that fishing spawns.</summary>
public static class FishingViews
{
    public const string
        FishingShipReference = "fishing/ship",
        FishingMarketShipReference = "fishing/market-ship",
        MovementMarkerReference = "fishing/marker",
        FishingBobberReference = "fishing/bobber",
        FishingLineRendererReference = "fishing/line",
        FishingRangeLineRendererReference = "fishing/range";
}
