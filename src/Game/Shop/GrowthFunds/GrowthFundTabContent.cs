/*
 * Builds the page for one growth fund and keeps it in step with the player's purchases. The
 * constructor lays out the fixed parts, OnCreated fills in the text that doesn't change, and
 * OnEnabled subscribes to events and draws the rest. Each refresh goes through
 * UpdateGrowthFundDisplay, which sets the package list, the purchase state and the current offer,
 * then hands the variant to ShowOffer for picture, badge and prices. The offer field links the two
 * halves: the refresh sets it, and the buy button uses whatever it holds at the click.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Shop.Ui.Cards;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.GrowthFunds;

/// <summary>A fund's page: its picture and price above the row of its packages.</summary>
sealed class GrowthFundTabContent : Column
{
    readonly OfferType fund;
    readonly GrowthFundScrollerController packages = new();
    readonly IconView picture = new(size: 156);
    readonly BonusSticker bonusBadge = new() { Margin = new(-18, -15, 0, 0) };
    readonly Localizer about = new() { Style = TextStyles.Body with { Align = TextAlign.Left }, MaxLines = 3 };
    readonly Localizer price = new() { MaxLines = 1 };
    readonly StrikeThroughLabel formerPrice = new();
    readonly OwnedLabel purchased = new("growthFund.purchased") { TextStyle = TextStyles.Heading };
    readonly Button buy;
    readonly Column buying;
    /// <summary>
    /// Null while the shop lists no active offer for this fund. Replaced on each refresh, so read
    /// it at the time of use.
    /// </summary>
    PaymentOfferPackage? offer;

    public GrowthFundTabContent(OfferType growthFund)
    {
        fund = growthFund;
        packages.SetClaimCallback(ClaimGrowthFundPackageAsync);
        buy = new() { Label = price, Colors = Palette.Orange, Height = 90, Action = OnBuyButtonClicked };
        buying = new() { Gather = Align.Center, Spacing = 6, Children = [formerPrice, buy] };
        var name = new Localizer(fund.NameKey()) { Style = TextStyles.Body with { Size = 39, Align = TextAlign.Left } };
        var header = new Row
        {
            Spacing = 24,
            Children =
            [
                new CardStage(new SunRays(162) { Align = Align.Center })
                {
                    Width = 300, Height = 174, Children = [picture, bonusBadge],
                },
                new Column { Grow = 1, Gather = Align.Center, Spacing = 6, Children = [name, about] },
                new UiNode { Width = 270, Children = [buying, purchased] },
            ],
        };
        Spacing = 9;
        Children =
            [header, new Panel { Style = Plates.Tray, Grow = 1, Children = [packages] }, new ScrollBar(packages)];
    }

    /// <summary>
    /// Services are looked up on each use, not kept in fields.
    /// </summary>
    IGrowthFundService Funds => Get<IGrowthFundService>();

    IPaymentOfferService Offers => Get<IPaymentOfferService>();

    /// <summary>
    /// Adds up the gems over the rewards of all the fund's packages: packages with 100, 200 and 300
    /// gems give 600. Other items don't count, and without packages the text says 0.
    /// </summary>
    protected override void OnCreated()
    {
        List<ResourceExchangeContainerType> all = [];
        Funds.TryGetPackagesForGrowthFund(fund, all);
        var gems = Get<IBalancingDataService>().Current.Constants.HardCurrency;
        var total = all.SelectMany(each => each.Reward).Where(each => each.Item == gems).Sum(each => each.Amount);
        about.Shows = LocalizerParams.CreateText("growthFund.about", total);
    }

    /// <summary>
    /// Packages are paid with the fund's main cost item, which buying the fund gives, so a change
    /// in its amount can alter both the purchase state and the packages. Other inventory changes
    /// are ignored to spare needless redraws. Only the first display asks for scrolling; later ones
    /// pass false so that the list doesn't move under the player's finger.
    /// </summary>
    protected override void OnEnabled()
    {
        Listen<OfferPackageUpdatedEvent>(_ => UpdateGrowthFundDisplay(autoScroll: false));
        if (Funds.TryGetMainCostForGrowthFundPackages(fund.Id.Value, out var mainCost))
            Listen<InventoryChangedEvent>(changed =>
            {
                if (changed.Changes.Any(change => change.Item == mainCost)) UpdateGrowthFundDisplay(autoScroll: false);
            });
        UpdateGrowthFundDisplay(autoScroll: true);
        // Has to follow the first refresh, which sets the offer. Later refreshes don't report a
        // view again.
        if (offer is not null) Get<IShopTrackingService>().ViewLoaded(offer);
    }

    void UpdateGrowthFundDisplay(bool autoScroll)
    {
        packages.ShowGrowthFundPackages(fund, autoScroll);
        // The owned label and the buy column share one place in the header, so exactly one of them
        // is active.
        purchased.Active = Funds.DidUserPurchaseGrowthFund(fund);
        buying.Active = !purchased.Active;
        // Stays null if the fund names no shop tab, if that tab has no active offers, or if none
        // of them carries the fund's id.
        offer = fund.DisplayOptions.TryGetShopTabIdentifier(out var tab)
            && Offers.TryGetActiveOffersByCategory(OfferDisplayCategory.ShopDialog, new(tab), out var listed)
                ? listed.Find(each => each.OfferId == fund.Id.Value)
                : null;
        // Without an active offer the first specification still supplies picture and badge, so the
        // fund must have at least one.
        ShowOffer(offer?.SpecificationId ?? fund.Specifications[0].SpecificationId);
    }

    /// <summary>A discount goes before a bonus.</summary>
    void ShowOffer(int variant)
    {
        // Picture and badge depend only on the fund and the variant, so they are set before the
        // check for a missing offer.
        picture.Icon = fund.TryGetOfferAssetReference(variant, out var icon) ? icon : "";
        var hasBonus = fund.TryGetDisplayBonusFactor(variant, Get<IBalancingDataService>().AbTestGroup, out var bonus);
        var hasDiscount = fund.TryGetDiscountBadgeFactor(variant, out var discount);
        // Factors are fractions shown as percentages: a discount of 0.3 reads 30. With neither
        // factor the badge gets null.
        bonusBadge.Shows =
            hasDiscount ? LocalizerParams.CreateText("spotlight.discount", LocalizerParams.CreateNumber(discount * 100))
            : hasBonus ? LocalizerParams.CreateText("shop.bonus", LocalizerParams.CreateNumber(bonus * 100))
            : null;
        // Both prices need the offer's payment package. Without one they keep what they showed
        // before.
        if (offer is null) return;
        formerPrice.Shows =
            hasDiscount ? PaymentOfferPriceHelper.GetDiscountStrikeThroughLocalizerParam(offer, discount)
            : hasBonus ? PaymentOfferPriceHelper.GetStrikeThroughLocalizerParam(offer, bonus)
            : null;
        price.Shows = LocalizerParams.CreateUnlocalizedPlainText(offer.PaymentPackage.PriceFormatted);
    }

    void OnBuyButtonClicked()
    {
        if (offer is not null) Offers.PurchaseOffer(offer);
        else Log.Error<GrowthFundTabContent>("Can't buy growth fund, because paymentOfferPackage is null!");
    }

    /// <summary>
    /// Tapping a package ends at the first check that applies: unknown id, level too low, already
    /// claimed, fund owned, fund not owned. A player without the fund who taps a locked package
    /// therefore reads about the level, not about buying.
    /// </summary>
    Task ClaimGrowthFundPackageAsync(int containerId)
    {
        var exchanges = Get<IResourceExchangeOfferService>();
        if (!exchanges.TryGetResourceExchangeContainerBalancingAsset(containerId, out var package))
            return Task.CompletedTask;
        if (!Stage.Tools.IsUnlocked(package))
            return SayAsync("shop.unlocksAtLevel", package.Requirements?.MinPlayerLevel ?? 0);
        if (Stage.Tools.IsSoldOut(package)) return SayAsync("growthFund.alreadyClaimed");
        if (Funds.DidUserPurchaseGrowthFund(fund))
            return Get<IPlayerRequests>().TryAsync(exchanges.PurchaseOfferAsync(containerId));
        // Draws the eye to the buy button, which is on show because the fund isn't owned.
        Tween.PunchScale(buy, new(.2f), .6f);
        return SayAsync("growthFund.afterPurchase");
    }

    /// <summary>
    /// The text appears where the pointer is at the moment of the call.
    /// </summary>
    Task SayAsync(string key, params LocalizerParams[] placeholders) => Get<IFloatingTextService>()
        .ShowTextAsync(Get<IInputService>().PointerPosition, LocalizerParams.CreateText(key, placeholders));
}
