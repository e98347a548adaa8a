namespace Kestrel.Tidewood.Game.Shop.Ui.Cards;

/// <summary>The texts and icons of a page's cards.</summary>
sealed record ShopTabSingleRewardScrollerReferences(
    string FreeLocaKey = "shop.free",
    string SoldOutLocaKey = "shop.soldOut",
    string AlreadyOwnedLocaKey = "shop.alreadyOwned",
    string WatchAdLocaKey = "shop.watchAd",
    string BadgeMultiplierLocalizationKey = "shop.multiplier",
    string WatchAdIconReference = "video",
    string SoldOutIconReference = "yes");
