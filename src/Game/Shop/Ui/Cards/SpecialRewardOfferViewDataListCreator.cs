/*
 * Builds the card data for offers with several rewards, in shop order. Each package is compared
 * with the pass offer of the current season: a match becomes a card whose click opens the season
 * pass dialog, while the rest become cards whose click hands the package to the caller's buy
 * action. Both kinds take name, picture, price text and sold-out state from the same helpers. The
 * services are looked up in the toolbox at each use and no result is kept, so a card is a snapshot
 * and a change in the offers needs a new list.
 */
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.Ui.Cards;

/// <summary>Turns offers with several rewards into cards.</summary>
public sealed class SpecialRewardOfferViewDataListCreator(Toolbox tools, string rewardTitleKey = "shop.rewardTitle")
{
    ISeasonPassQuestsImpl Season => tools.Get<IQuestService>().SeasonalQuests;

    /// <summary>The season pass is listed only while it can be bought.</summary>
    public List<ASpecialRewardOfferViewData> GetSortedSpecialRewardViewDataList(
        IEnumerable<PaymentOfferPackage> packages, Action<PaymentOfferPackage> buy) =>
    [
        .. from package in packages.InShopOrder()
        let isSeasonPass = IsSeasonPassOffer(package)
        where !isSeasonPass || Season.CanBuySeasonPass()
        select GetSpecialRewardOfferViewDataForPackage(package, buy, isSeasonPass),
    ];

    /// <summary>
    /// The flag decides alone, without another look at the package. For a season pass the buy
    /// action goes unused.
    /// </summary>
    public ASpecialRewardOfferViewData GetSpecialRewardOfferViewDataForPackage(
        PaymentOfferPackage package, Action<PaymentOfferPackage> buy, bool isSeasonPassOffer) => isSeasonPassOffer
        ? GetSeasonPassSpecialOfferViewData(package)
        : GetDefaultSpecialRewardOfferViewData(package, buy);

    public static LocalizerParams GetCostButtonLocalizerParams(PaymentOfferPackage package, bool isSoldOut) => isSoldOut
        ? LocalizerParams.CreateText("shop.soldOut")
        : LocalizerParams.CreateUnlocalizedPlainText(package.PaymentPackage.PriceFormatted);

    /// <summary>
    /// False for each package while there is no season asset, so all of them then become ordinary
    /// cards.
    /// </summary>
    public bool IsSeasonPassOffer(PaymentOfferPackage package) =>
        Season.TryGetSeasonFestivalBalancingAsset(out var season) && season.SeasonPassOfferId?.Value == package.OfferId;

    public SpecialRewardOfferViewData GetDefaultSpecialRewardOfferViewData(
        PaymentOfferPackage package, Action<PaymentOfferPackage> buy)
    {
        var balancing = tools.Get<IBalancingDataService>();
        // ToList makes a copy, so taking the gems out below leaves the specification's own rewards
        // as they were.
        var rewards = package.OfferSpecification.Rewards.ToList();
        // The gems move from the list into the title: rewards of 500 coins and 80 gems give a
        // title with 80 and a list with just the coins. Without gems the index is -1, the title
        // gets 0 and nothing is removed.
        var gemsAt = rewards.FindLastIndex(reward => reward.Item == balancing.Current.Constants.HardCurrency);
        var gems = gemsAt < 0 ? 0 : rewards[gemsAt].Amount;
        if (gemsAt >= 0) rewards.RemoveAt(gemsAt);
        // The bonus is a fraction, so .25 puts 25 on the badge. The same factor goes into the
        // struck-through price; without a bonus both stay null and neither is shown.
        var hasBonus = package.OfferBalancingAsset
            .TryGetDisplayBonusFactor(package.SpecificationId, balancing.AbTestGroup, out var bonus);
        // Read once, so that the flag and the text on the button can't disagree.
        var isSoldOut = IsSoldOut(package);
        return new()
        {
            OfferNameParam = NameOf(package), OfferImage = PictureOf(package), TrackingInfo = package.GetTrackingInfo(),
            EndTimeStamp = package.EndTimestamp,
            BonusBadgeLocalizerParam =
                hasBonus ? LocalizerParams.CreateText("shop.bonus", LocalizerParams.CreateNumber(bonus * 100)) : null,
            RewardTitleParam = LocalizerParams.CreateText(rewardTitleKey, gems),
            Rewards = rewards,
            IsSoldOut = isSoldOut, CostAmountParam = GetCostButtonLocalizerParams(package, isSoldOut),
            StrikeThroughCostAmountLocalizerParam =
                hasBonus ? PaymentOfferPriceHelper.GetStrikeThroughLocalizerParam(package, bonus) : null,
            OnClicked = () => buy(package),
        };
    }

    /// <summary>
    /// Fills only what both kinds of card share: there is no end time, hence no banner, and no list
    /// of rewards.
    /// </summary>
    SeasonPassSpecialOfferViewData GetSeasonPassSpecialOfferViewData(PaymentOfferPackage package) =>
        new(() => Season.OpenBuySeasonPassDialogAsync(ShopClickOption.SeasonPassSpecialOffer))
        {
            OfferNameParam = NameOf(package), OfferImage = PictureOf(package), TrackingInfo = package.GetTrackingInfo(),
            IsSoldOut = IsSoldOut(package), CostAmountParam = GetCostButtonLocalizerParams(package, IsSoldOut(package)),
        };

    bool IsSoldOut(PaymentOfferPackage package) => tools.Get<IPaymentOfferService>().RemainingPurchases(package) < 1;

    static LocalizerParams NameOf(PaymentOfferPackage package) =>
        LocalizerParams.CreateText(package.OfferBalancingAsset.OfferNameKey(package.SpecificationId));

    /// <summary>
    /// The empty string stands for "no icon" in the card data, so a missing picture needs no null.
    /// </summary>
    static string PictureOf(PaymentOfferPackage package) =>
        package.OfferBalancingAsset.TryGetOfferAssetReference(package.SpecificationId, out var icon) ? icon : "";
}
