using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Game.Shop.Ui.Cards;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Quests.Characters;
using Kestrel.Tidewood.Game.Shop.Ui;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.Spotlight;

/// <summary>A resident presents one offer, or two side by side. It closes when they end or are sold out.</summary>
/// <param name="offers">The first decides on the resident and the layout.</param>
sealed class SpotlightDialog(params PaymentOfferPackage[] offers) : View<bool>
{
    ASpotlightOfferLayoutHandler Layout => field ??= offers[0].OfferBalancingAsset.IsUsingHeroRewardLayout
        ? new HeroRewardSpotlightOfferLayoutHandler(offers)
        : new DefaultSpotlightOfferLayoutHandler(offers);

    DefaultTimer EndTimer => field ??= new(CompleteWithDefault, 0, "_spotlightOfferEndTimer");

    public static Task ShowSingleOfferAsync(IUiStackingService views, PaymentOfferPackage offer, bool queueDialog) =>
        new SpotlightDialog(offer).AskAsync(views, queueDialog);

    public static Task ShowMultiOfferAsync(
        IUiStackingService views, PaymentOfferPackage first, PaymentOfferPackage second, bool queueDialog) =>
        new SpotlightDialog(first, second).AskAsync(views, queueDialog);

    protected override void OnCreated()
    {
        var offer = offers[0].OfferBalancingAsset;
        var who = offer.DisplayOptions.SpotlightOfferOptions.CharacterReference;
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
                new SaveMoreButtonHandler { AlignX = Align.Center, Active = offers is [_] && offer.SaveMoreEnabled },
                new Localizer("spotlight.noMoney") { Style = TextStyles.Soft },
            ],
        });
    }

    protected override void OnStarted()
    {
        foreach (var offer in offers)
        {
            Get<IShopTrackingService>().ViewLoaded(offer);
            Get<IShopTrackingService>().LoadGamePackage(offer.GetTrackingInfo());
        }
    }

    protected override void OnEnabled()
    {
        Listen<OfferPackageUpdatedEvent>(_ => ShowOffers());
        ShowOffers();
    }

    protected override void OnDisabled() => Get<ITimerService>().CancelTimer(EndTimer);

    Task AskAsync(IUiStackingService views, bool isQueued) =>
        isQueued ? views.AskQueuedAsync(this) : views.AskAsync(this);

    void ShowOffers()
    {
        var service = Get<IPaymentOfferService>();
        Layout.UpdateOffers(new(Stage.Tools), service.PurchaseOffer);
        EndTimer.EndTimestamp = offers.Min(offer => offer.EndTimestamp > 0 ? offer.EndTimestamp : int.MaxValue);
        var hasEnded = Get<ITimeService>().CurrentUtcTimestampInt >= EndTimer.EndTimestamp;
        if (hasEnded || offers.All(offer => service.RemainingPurchases(offer) < 1)) CompleteWithDefault();
        else Get<ITimerService>().UpdateScheduledTimer(EndTimer);
    }
}
