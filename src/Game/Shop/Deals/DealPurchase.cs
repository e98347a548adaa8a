/*
 * Takes a deal from the press to the claimed reward, for a caller that supplies the deal, its
 * expiry and the network call. TryAsync holds the in-progress flag around RunAsync, which checks
 * remaining time, room, consent, cost, video and expiry in that order before it sends the command.
 * A check that fails goes through Refuse, which tracks the reason and gives the false that ends
 * the purchase. CloseConfirmation can be called from outside while the dialog waits, and reaches
 * it through the shared confirmation field.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Services.Adverts.Ui;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop.Deals;

/// <summary>The steps from a press on a deal to its reward. One purchase runs at a time.</summary>
/// <param name="trackingPrefix">What the reasons of failures begin with.</param>
/// <param name="gone">How the server says that the deal has expired.</param>
sealed class DealPurchase(Toolbox tools, string trackingPrefix, StatusCode gone, Id<AdvertisementPlacement> video)
{
    /// <summary>A video that starts later may end after its deal.</summary>
    const int MinRemainingTimeForAdWatch = 45;

    bool isPurchaseInProgress;
    /// <summary>
    /// Set when the dialog opens and cleared when the whole purchase ends, so CloseConfirmation
    /// does nothing outside a purchase.
    /// </summary>
    SingleCostRewardConfirmationDialog? confirmation;

    int Now => tools.Get<ITimeService>().CurrentUtcTimestampInt;

    IShopTrackingService Tracking => tools.Get<IShopTrackingService>();

    /// <param name="buyAsync">Sends the command with the missing items, and returns its answer.</param>
    public async Task<bool> TryAsync(
        IDeal deal, Func<int> expiration, Func<IEnumerable<ItemParam>, Task<IPlayerItems>> buyAsync)
    {
        // This stands before the try, so a second press can't reach the finally and clear the flag
        // of the purchase that still runs.
        if (isPurchaseInProgress)
        {
            Tracking.PaymentFailure(deal, "PaymentAlreadyInProgress");
            return false;
        }
        isPurchaseInProgress = true;
        try
        {
            // The await keeps the catch and the finally around the whole run. Returning the bare
            // task would clear the flag at the first wait.
            return await RunAsync(deal, expiration, buyAsync);
        }
        catch (NetworkException refusal) when (refusal.StatusCode == gone)
        {
            return Refuse(deal, "Expired", "shop.dealExpired");
        }
        finally
        {
            isPurchaseInProgress = false;
            confirmation = null;
        }
    }

    /// <summary>A purchase that waits there ends as not confirmed.</summary>
    public void CloseConfirmation() => confirmation?.CompleteWithDefault();

    async Task<bool> RunAsync(
        IDeal deal, Func<int> expiration, Func<IEnumerable<ItemParam>, Task<IPlayerItems>> buyAsync)
    {
        // With 45 seconds left the deal is refused, with 46 it goes on. Deals without a video skip
        // this.
        if (deal.IsAdvertisement && expiration() - Now <= MinRemainingTimeForAdWatch)
            return Refuse(deal, "WillExpire", "shop.willExpire");
        // A deal without a reward passes. One that is already owned fails before storage is looked
        // at, and NeedsInventoryCheck picks the text to show.
        if (!await HasRoomForAsync(deal))
            return Refuse(deal, "StorageFull", deal.NeedsInventoryCheck ? "shop.alreadyOwned" : "shop.storageFull");
        if (!await ConfirmAsync(deal)) return Refuse(deal, "ConfirmationCancelled");

        // The check below fills this list, and the command carries it to the server. Without a
        // cost it stays empty.
        List<ItemTransaction> missing = [];
        if (deal.Cost is { } cost && await tools.Get<IRequirementService>().PlayerInventory
                .InventoryItemsAvailableRequirementCheck(cost).WithMissingItems(missing).CheckAsync()
            == RequirementStatus.RequirementsNotMet)
            return Refuse(deal, "RequirementsNotMet");
        if (deal.IsAdvertisement && !await new VideoAdvertisementPlayer(tools, video).ShowVideoAdvertisementAsync())
            return Refuse(deal, "AdNotWatched");
        // The dialog and the video take time, so the expiry is read anew. The very second of the
        // end counts as expired.
        if (Now >= expiration()) return Refuse(deal, "Expired");

        // If this throws, nothing is claimed or tracked as successful; TryAsync turns the gone
        // status into a refusal and lets other failures through.
        var answer = await buyAsync(missing.ToRepeatedItemParams());
        tools.Get<IPaymentDialogService>().ClaimResourcesWithoutDialog(answer);
        Tracking.PaymentSuccessful(deal);
        return true;
    }

    /// <summary>What one owns only once has no storage limit to say so.</summary>
    async Task<bool> HasRoomForAsync(IDeal deal) => deal.Reward is not { } reward
        || !deal.IsOwnedBy(tools.Get<IPlayerInventoryService>())
        && await tools.Get<IRequirementService>().PlayerInventory
            .InventoryItemsStorageSpaceAvailableCheck(reward).WithoutLimitReachedHandling().IsMetAsync();

    async Task<bool> ConfirmAsync(IDeal deal)
    {
        if (deal.IsAdvertisement) return true;
        var icon = tools.Get<IBalancingDataService>().Current.IconOf(deal);
        // The field is assigned before the wait, so that CloseConfirmation can end it from
        // outside.
        await using var view = tools.Get<IUiStackingService>().Open(confirmation = new());
        var result = await confirmation.GetConfirmationResultAsync(
            deal.Cost, deal.Reward ?? default, icon, LocalizerParams.CreateText(deal.TitleLocalizationKey));
        return result == DialogProcessType.Completed;
    }

    /// <summary>
    /// The prefix "HotDeal" and the reason "Expired" are tracked as "HotDealExpired". Without a
    /// text key the player sees no floating text.
    /// </summary>
    bool Refuse(IDeal deal, string reason, string? textKey = null)
    {
        Tracking.PaymentFailure(deal, trackingPrefix + reason);
        if (textKey is not null)
            tools.Get<IFloatingTextService>()
                .ShowText(tools.Get<IInputService>().PointerPosition, LocalizerParams.CreateText(textKey));
        return false;
    }
}
