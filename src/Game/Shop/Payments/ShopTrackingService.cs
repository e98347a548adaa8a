/*
 * Reports the steps of a shop visit as one numbered sequence. ShopClicked opens a visit by
 * resetting the shared counter and session id; the other public methods put a name and any detail
 * into Step, which stamps both on and hands them to the tracking helper.
 */
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Services.Tracking;

namespace Kestrel.Tidewood.Game.Shop.Payments;

sealed class ShopTrackingService : GameService, IShopTrackingService
{
    /// <summary>The second at which the visit began.</summary>
    int sessionId;

    int stepCount;

    public void ShopClicked(ShopClickOption shopClickOption)
    {
        // Reset before Step, or the click would still count towards the visit before.
        stepCount = 0;
        sessionId = Get<ITimeService>().CurrentUtcTimestampInt;
        Step($"shop_click#{shopClickOption}");
    }

    public void ViewLoaded(ShopTabIdentifier shopTab) => Step($"view_loaded#{shopTab.TabName}");

    public void ViewLoaded(IShopTrackingInfoProvider trackingInfoProvider) =>
        Step($"view_loaded#{trackingInfoProvider.GetTrackingInfo()}");

    public void LoadGamePackage(string trackingInfo) => Step($"loaded_game_package#{trackingInfo}");

    public void ShopCheckout() => Step("checkout");

    public void SelectGamePackage(IShopTrackingInfoProvider trackingInfoProvider) =>
        Step($"selected_game_package#{trackingInfoProvider.GetTrackingInfo()}");

    public void PaymentSuccessful(IShopTrackingInfoProvider trackingInfoProvider) =>
        Step($"payment_successful#{trackingInfoProvider.GetTrackingInfo()}");

    public void PaymentFailure(string errorMessage) => Step($"payment_failure#{errorMessage}");

    public void ShopQuit() => Step("shop_quit");

    /// <summary>
    /// The count goes up after it is read: the click is step 0, the next event step 1.
    /// </summary>
    void Step(string name) => Get<ITrackingHelper>().ShopFunnel(name, stepCount++, sessionId);
}
