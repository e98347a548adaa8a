namespace Kestrel.Tidewood.Game.Shop;

public interface IShopTrackingService
{
    /// <summary>Begins to follow a visit to the shop.</summary>
    void ShopClicked(ShopClickOption shopClickOption);
}

/// <summary>Where the shop was opened from. Tracking sends the name.</summary>
public enum ShopClickOption
{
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
