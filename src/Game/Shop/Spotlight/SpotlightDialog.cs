/*
 * Presents one or two payment offers beside a character and closes by itself once there is nothing
 * left to buy. Offers must be set before the view is created, directly or through one of the Show
 * methods, because OnCreated builds the layout from them. While the view is enabled, ShowOffers
 * runs at the start and after each package update; it refreshes the cards, moves the end timer and
 * checks whether to close.
 */
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Quests.Characters;
using Kestrel.Tidewood.Game.Shop.Ui;
using Kestrel.Tidewood.Game.Shop.Ui.Cards;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.Spotlight;

/// <summary>A resident presents one offer, or two side by side. It closes when they end or are sold out.</summary>
sealed class SpotlightDialog(IUiStackingService views) : View<bool>, ISpotlightDialog
{
    public bool HasHeroLayout { get; init; }

    public int AvailableViewCount { get; init; } = 1;

    public string OfferRewardTitleKey { get; init; } = "shop.rewardTitle";

    /// <summary>Set before it opens. The first decides on the resident.</summary>
    public PaymentOfferPackage[] Offers { get; set; } = [];

    /// <summary>
    /// Made at first use from the Offers of that moment and then kept, so setting Offers later
    /// doesn't change the cards. Reading it too early, with no offers, makes the hero layout fail,
    /// since it takes its title from the first.
    /// </summary>
    ASpotlightOfferLayoutHandler Layout => field ??= HasHeroLayout
        ? new HeroRewardSpotlightOfferLayoutHandler(Offers)
        : new DefaultSpotlightOfferLayoutHandler(Offers);

    /// <summary>
    /// A single timer for the whole dialog: ShowOffers moves its end, and OnDisabled cancels the
    /// same one. The 0 is replaced before it is scheduled.
    /// </summary>
    DefaultTimer EndTimer => field ??= new(CompleteWithDefault, 0, "_spotlightOfferEndTimer");

    /// <summary>The look that suits an offer shown alone.</summary>
    public static SpotlightDialog For(IUiStackingService views, PaymentOfferPackage offer) => new(views)
    {
        HasHeroLayout = offer.OfferBalancingAsset.IsUsingHeroRewardLayout,
        OfferRewardTitleKey = offer.OfferBalancingAsset.IsHardCurrencyOnly ? "shop.onlyGems" : "shop.rewardTitle",
    };

    public Task ShowSingleOfferAsync(PaymentOfferPackage offer, bool queueDialog) => AskAsync([offer], queueDialog);

    public Task ShowMultiOfferAsync(PaymentOfferPackage first, PaymentOfferPackage second, bool queueDialog)
    {
        // A pair needs a dialog that was set up with room for two; the default is one. Otherwise
        // the error is logged and the first offer is still shown.
        if (AvailableViewCount > 1) return AskAsync([first, second], queueDialog);
        Log.Error<SpotlightDialog>($"{nameof(SpotlightDialog)} doesn't support more than one offer");
        return AskAsync([first], queueDialog);
    }

    protected override void OnCreated()
    {
        var offer = Offers[0].OfferBalancingAsset;
        var who = offer.DisplayOptions.SpotlightOfferOptions.CharacterReference;
        // An offer may name no character. The node is made all the same but stays inactive.
        var character = new CharacterInstance(who)
        {
            Width = 380, Height = 570, Facing = 1, AlignY = Align.End, Active = who is not null,
        };
        Add(new DialogFrame
        {
            Icon = "gift", Title = Layout.Title,
            Children =
            [
                new Row { Gather = Align.Center, Spacing = 12, Children = [character, Layout] },
                new SaveMoreButtonHandler { AlignX = Align.Center, Active = Offers is [_] && offer.SaveMoreEnabled },
                new Localizer("spotlight.noMoney") { Style = TextStyles.Soft },
            ],
        });
    }

    protected override void OnStarted()
    {
        foreach (var offer in Offers)
        {
            Get<IShopTrackingService>().ViewLoaded(offer);
            Get<IShopTrackingService>().LoadGamePackage(offer.GetTrackingInfo());
        }
    }

    protected override void OnEnabled()
    {
        // Filling the cards here and not in OnCreated also catches changes from the time when the
        // view was disabled and not listening.
        Listen<OfferPackageUpdatedEvent>(_ => ShowOffers());
        ShowOffers();
    }

    protected override void OnDisabled() => Get<ITimerService>().CancelTimer(EndTimer);

    Task AskAsync(PaymentOfferPackage[] shown, bool isQueued)
    {
        Offers = shown;
        return isQueued ? views.AskQueuedAsync(this) : views.AskAsync(this);
    }

    void ShowOffers()
    {
        var service = Get<IPaymentOfferService>();
        Layout.UpdateOffers(new(Stage.Tools, OfferRewardTitleKey), service.PurchaseOffer);
        // An end of 0 or less means that the offer has none; it counts as int.MaxValue and can't
        // win the minimum. Ends of 0 and 5000 give 5000, and of two real ends the earlier closes
        // the dialog for both.
        EndTimer.EndTimestamp = Offers.Min(offer => offer.EndTimestamp > 0 ? offer.EndTimestamp : int.MaxValue);
        var hasEnded = Get<ITimeService>().CurrentUtcTimestampInt >= EndTimer.EndTimestamp;
        // Also covers an offer that ran out while the dialog waited in the queue: it closes at
        // once and schedules no timer. A pair stays open as long as one of the two can still be
        // bought.
        if (hasEnded || Offers.All(offer => service.RemainingPurchases(offer) < 1)) CompleteWithDefault();
        else Get<ITimerService>().UpdateScheduledTimer(EndTimer);
    }
}
