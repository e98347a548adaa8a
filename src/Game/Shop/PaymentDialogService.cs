/*
 * Opens the shop, the spotlight offers and the payment messages, and decides which dialog suits a
 * request. ShowShopDialogAsync picks between a tab's own dialog, a shop that is already open and a
 * new one. ShowSpotlightOfferDialogAsync and ShowOfferAsync choose an offer or a pair of benchmark
 * and upsell, and both end in ShowSingleOfferAsync or ShowMultiOfferAsync. Dialogs go through the
 * UI stacking service, either at once or queued.
 */
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Shop.Payments;
using Kestrel.Tidewood.Game.Shop.Spotlight;
using Kestrel.Tidewood.Game.Shop.Ui;
using Kestrel.Tidewood.Game.Shop.Ui.Cards;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>
/// The tabs go into each new ShopDialog; those in elsewhere open dialogs of their own and are
/// checked first.
/// </summary>
sealed class PaymentDialogService(IEnumerable<ShopTab> tabs, IEnumerable<ShopTabElsewhere> elsewhere)
    : GameService, IPaymentDialogService
{
    static readonly ConfirmationDialogSetupData PaymentCanceledSetupData =
        new(LocalizerParams.CreateText("shop.canceled.title"), LocalizerParams.CreateText("shop.canceled.text"));

    public IValue<bool> IsShopOpen =>
        field ??= Get<IFeatureUnlockService>().FeatureUnlockedCondition(FeatureUnlockType.Shop);

    /// <summary>
    /// Like the two below, a factory: each call makes a new dialog, so no state is carried from one
    /// showing to the next.
    /// </summary>
    public Func<ISpotlightDialog> SpotlightOfferDialogSingleOfferViewAsset => () => new SpotlightDialog(Views);

    public Func<ISpotlightDialog> SpotlightOfferDialogMultiOfferViewAsset =>
        () => new SpotlightDialog(Views) { AvailableViewCount = 2 };

    public Func<ISpotlightDialog> SpotlightOfferDialogMultiOfferHeroLayoutViewAsset =>
        () => new SpotlightDialog(Views) { AvailableViewCount = 2, HasHeroLayout = true };

    IUiStackingService Views => Get<IUiStackingService>();

    IPaymentOfferService Offers => Get<IPaymentOfferService>();

    public static GenericConfirmationDialog CreatePaymentCanceledDialog() =>
        new(PaymentCanceledSetupData) { Picture = "stall" };

    public ShopDialog CreateShopDialog(ShopTabIdentifier? tab) => new(new(Stage.Tools, tabs), tab);

    public void ClaimResourcesWithoutDialog(IPlayerItems answer)
    {
        // Only gains are shown; a change of zero or less drops no pellet.
        var gains = Get<IPlayerInventoryService>().TakeChangesBy(answer)
            .Select(change => change.ToItemTransaction()).Where(gain => gain.Amount > 0);
        Get<IFlyingRewardPelletService>().DropPellets(gains, Get<UiRoot>().WindowBounds.Center);
    }

    public void ShowPaymentInProgressDialogInBackground() =>
        Guard.InBackground(() => Views.AskAsync(new PaymentInProgressDialog()));

    public void ShowPaymentCanceledDialogInBackground() =>
        Guard.InBackground(() => Views.AskAsync(CreatePaymentCanceledDialog()));

    public Task CheckForOfferPurchaseMessageAsync() => Get<PurchasePayouts>().RunAsync();

    public async Task ShowShopDialogAsync(ShopTabIdentifier? tabToSelect, bool queueDialog)
    {
        // A shop whose Ended is completed is on its way out and doesn't count as open, so a new
        // one is made. If one is open, the task ends once the tab is switched, without waiting for
        // the shop to close.
        if (elsewhere.FirstOrDefault(other => other.Tab == tabToSelect) is { } dialog) await dialog.OpenAsync();
        else if (Views.Views.OfType<ShopDialog>().FirstOrDefault(each => !each.Ended.IsCompleted) is { } open)
        {
            // A caller that doesn't queue wants the shop in view now; a queueing one leaves the
            // dialogs above it alone.
            if (!queueDialog) Uncover(open);
            open.OpenTab(tabToSelect);
        }
        else
        {
            var shop = CreateShopDialog(tabToSelect);
            await (queueDialog ? Views.AskQueuedAsync(shop) : Views.AskAsync(shop));
        }
    }

    public Task ShowSpotlightOfferDialogAsync(bool queueDialog)
    {
        if (!Offers.TryGetActiveSpotlightOffers(out var active)) return Task.CompletedTask;
        var sorted = active.ByPriority().ToList();
        foreach (var offer in sorted)
        {
            // Takes the first offer in sorted order whose partner is also active, whichever of the
            // two it is.
            if (Offers.TryGetPartnerOffer(sorted, offer, out var benchmark, out var upsell))
                return ShowMultiOfferAsync(benchmark, upsell, queueDialog);
            // An offer that names a benchmark which isn't active lets the search go on; one that
            // names none ends it. The first of the sorted offers is then shown alone, not the one
            // where the search stopped. If the first lacks its benchmark and the second has no
            // partner at all, the first is shown.
            if (offer.OfferBalancingAsset.BenchmarkOfferId is not { Value: > 0 }) break;
        }
        if (sorted is [var first, ..]) return ShowSingleOfferAsync(first, queueDialog);
        Log.Error<PaymentDialogService>("Tried to show spotlight offer but none was available");
        return Task.CompletedTask;
    }

    public Task ShowOfferAsync(PaymentOfferPackage offerToShow)
    {
        var offer = offerToShow.OfferBalancingAsset;
        // An offer with a tab in the shop is shown there, without a dialog of its own.
        if (offer.DisplayOptions.TryGetShopTabIdentifier(out var tab))
            return ShowShopDialogAsync(new(tab), queueDialog: false);
        // The result can be ignored, as the list is empty on failure and Find then gives null.
        // Only the upsell is sought: an offer that is itself an upsell appears alone, without its
        // benchmark.
        Offers.TryGetActiveOffersByCategory(offer.DisplayOptions.DisplayCategory, null, out var alike);
        return alike.Find(other => other.OfferId == offer.UpsellOfferId?.Value) is { } upsell
            ? ShowMultiOfferAsync(offerToShow, upsell, queueDialog: false)
            : ShowSingleOfferAsync(offerToShow, queueDialog: false);
    }

    Task ShowSingleOfferAsync(PaymentOfferPackage offer, bool queueDialog) =>
        SpotlightDialog.For(Views, offer).ShowSingleOfferAsync(offer, queueDialog);

    Task ShowMultiOfferAsync(PaymentOfferPackage first, PaymentOfferPackage second, bool queueDialog)
    {
        // The first offer, the benchmark of the pair, decides the layout for both.
        var create = first.OfferBalancingAsset.IsUsingHeroRewardLayout
            ? SpotlightOfferDialogMultiOfferHeroLayoutViewAsset
            : SpotlightOfferDialogMultiOfferViewAsset;
        return create().ShowMultiOfferAsync(first, second, queueDialog);
    }

    /// <summary>Closes the questions that lie over it, such as one whose price has led to the gems.</summary>
    void Uncover(ShopDialog shop)
    {
        // Takes the views that come after the shop in the stack and share its layer; those on
        // other layers stay. The list is made before any is closed, since closing may change the
        // stack being read.
        var above = Views.Views.SkipWhile(view => view != shop).Skip(1)
            .Where(view => view.Layer == shop.Layer).ToList();
        foreach (var view in above) view.CompleteWithDefault();
    }
}
