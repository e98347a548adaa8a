/*
 * The shop's button on the HUD, which opens the daily deals, with a badge that counts what is new.
 * The button builds the badge and a looping hop of its icon, and passes both to a component that
 * controls them. That component counts from scratch on each event that could change the result, so
 * no event has to carry a number and a missed one is made up for by the next.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Shop.Deals;
using Kestrel.Tidewood.Game.Shop.GrowthFunds;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Shop.Ui;

sealed class ShopHudButton : HudButton
{
    public ShopHudButton(DailyDealBadgeVisibilityEvaluator daily, HotDealBadgeVisibilityEvaluator hot)
        : base("stall", "shop.hud")
    {
        ActionAsync = () => Get<IPaymentDialogService>().ShowShopDialogAsync(ShopTabIdentifier.DailyDeals);
        Add(new ShopDialogClickedTracking(this, ShopClickOption.ActionButton));
        Add(new UiElementRegisterer(UiElementType.ShopHudButton));
        // The icon has to come from the base constructor, as First throws if there is none yet.
        var icon = Children.OfType<IconView>().First();
        var highlight = Add(new TimelinePlayer { Timeline = ShopTimelines.Hop(icon, every: 3), Wrap = WrapMode.Loop });
        Add(new ShopHudButtonBadge(Add(new CountBadge()), highlight, daily, hot));
    }
}

/// <summary>Counts what is new in the shop. Daily deals alone are no reason to draw the eye.</summary>
sealed class ShopHudButtonBadge(
    CountBadge badge, TimelinePlayer highlight, DailyDealBadgeVisibilityEvaluator daily,
    HotDealBadgeVisibilityEvaluator hot) : Component
{
    /// <summary>
    /// Hot and daily deals add at most one each, however many there are, while growth funds add
    /// their full count: both kinds of deals and two funds make 4.
    /// </summary>
    public static int GetBadgeCount(bool isHotDealBadgeVisible, bool isDailyDealBadgeVisible, int growthFundCount) =>
        (isHotDealBadgeVisible ? 1 : 0) + (isDailyDealBadgeVisible ? 1 : 0) + growthFundCount;

    protected override void OnEnabled()
    {
        Listen<HotDealsReceivedEvent>(_ => UpdateBadgeVisibility());
        // Sent by the deals page once it has stored that its deals were seen, which lets the badge
        // go down while the shop is still open.
        Listen<LastKnownHotDealsTimeFrameChangedEvent>(_ => UpdateBadgeVisibility());
        Listen<DailyDealsReceivedEvent>(_ => UpdateBadgeVisibility());
        Listen<LastKnownDailyDealsTimeFrameChangedEvent>(_ => UpdateBadgeVisibility());
        Listen<PlayerLevelChangedEvent>(_ => UpdateBadgeVisibility());
        Listen<OfferPackageUpdatedEvent>(_ => UpdateBadgeVisibility());
        List<InventoryItemData> fundItems = [];
        Get<IGrowthFundService>().FillAllGrowthFundMainCosts(fundItems);
        // Growth funds depend on what the player holds, so each item that they cost is watched.
        // The list is read when the component is enabled, and a cost added later isn't watched
        // until the next time.
        foreach (var item in fundItems) Watch(Get<IPlayerInventoryService>().Held(item), _ => UpdateBadgeVisibility());
        // Gives the first count, without waiting for an event.
        UpdateBadgeVisibility();
    }

    void UpdateBadgeVisibility()
    {
        // Read once, so that the count and the hop rest on the same answer.
        var isHot = hot.IsHotDealBadgeVisible;
        var funds = new GrowthFundBadgeVisibilityEvaluator(Get<IGrowthFundService>()).GetBadgeCount();
        badge.Count = GetBadgeCount(isHot, daily.IsDailyDealBadgeVisible, funds);
        highlight.PlayWhile(isHot || funds > 0);
    }
}
