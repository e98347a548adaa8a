/*
 * Defines the reports that shop code sends as a player opens the shop, views tabs or offers, pays
 * and leaves. An implementer writes only the single-text form of PaymentFailure, since the other
 * two forms build their text and end there.
 */
using Kestrel.Tidewood.Design.Shop;

namespace Kestrel.Tidewood.Game.Shop;

/// <summary>Reports the player's way through the shop, step by step.</summary>
public interface IShopTrackingService
{
    /// <summary>Begins to follow a visit to the shop.</summary>
    void ShopClicked(ShopClickOption shopClickOption);

    void ViewLoaded(ShopTabIdentifier shopTab);

    void ViewLoaded(IShopTrackingInfoProvider trackingInfoProvider);

    void LoadGamePackage(string trackingInfo);

    void ShopCheckout();

    void SelectGamePackage(IShopTrackingInfoProvider trackingInfoProvider);

    void PaymentSuccessful(IShopTrackingInfoProvider trackingInfoProvider);

    void PaymentFailure(string errorMessage);

    /// <summary>
    /// Joins both parts with a hash sign: package "gems1" and error "timeout" are reported as
    /// "gems1#timeout".
    /// </summary>
    void PaymentFailure(string packageId, string errorMessage) => PaymentFailure($"{packageId}#{errorMessage}");

    /// <summary>
    /// Uses the tracking info as the package id and passes through the two-text form, so the report
    /// has the same format.
    /// </summary>
    void PaymentFailure(IShopTrackingInfoProvider trackingInfoProvider, string errorMessage) =>
        PaymentFailure(trackingInfoProvider.GetTrackingInfo(), errorMessage);

    void ShopQuit();
}

/// <summary>Where the shop was opened from. Tracking sends the name.</summary>
public enum ShopClickOption
{
    /// <summary>
    /// The first member has the value 0, so an unset option reads as Unknown. Renaming a member
    /// changes what is reported.
    /// </summary>
    Unknown,
    ActionButton,
    AddHardCurrencyButton,
    AddSoftCurrencyButton,
    ForcedOffer,
    HudOffer,
    LeagueOverview,
    MissingHardCurrency,
    MissingOfferOnlyItem,
    QuestShowMe,
    SpecialOffer,
    GuildFunds,
    GuildHardCurrency,
    ThemedEventMerchant,
    SkinMerchant,
    FishingMerchant,
    MysteryIsland,
    MissingCoins,
    ThemedEventOverview,
    PiggyBank,
    SeasonPassPromoButton,
    SeasonPassRewardBuyPassButton,
    SeasonPassSpecialOffer,
}
