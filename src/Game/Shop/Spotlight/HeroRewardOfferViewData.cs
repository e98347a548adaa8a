/*
 * Turns a payment offer package into the finished values of a hero card, so that the card itself
 * needs no service. The factory method asks the offer for its heroes and picture, lets GetRewards
 * sort the rewards, and then adds either the discount with the former price or the bonus. The
 * record is a snapshot: to show the effect of a purchase it has to be made again.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Shop;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Shop.Ui.Cards;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.Spotlight;

/// <param name="Reward">Null where the offer names no hero; then only its picture shows.</param>
sealed record HeroReward(ItemTransaction? Reward, string Icon);

/// <summary>What a card with hero rewards shows. What is null isn't shown.</summary>
sealed record HeroRewardOfferViewData(
    HeroReward FirstHeroReward, HeroReward? SecondHeroReward, IReadOnlyList<ItemTransaction> NonHeroRewards,
    LocalizerParams CostAmountParam, bool IsSoldOut, Action OnClicked)
{
    public LocalizerParams? BonusBadgeLocalizerParam { get; init; }

    public LocalizerParams? PercentageDiscountBadgeLocalizerParam { get; init; }

    public LocalizerParams? StrikeThroughCostAmountLocalizerParam { get; init; }

    public static HeroRewardOfferViewData GetHeroRewardOfferViewDataForPackage(
        Toolbox tools, PaymentOfferPackage package, Action<PaymentOfferPackage> buy)
    {
        var balancing = tools.Get<IBalancingDataService>();
        var (offer, variant) = (package.OfferBalancingAsset, package.SpecificationId);
        // The results of both calls go unchecked here; firstHero.IsDefined decides below whether
        // the hero's icon or the offer's picture is used.
        offer.TryGetHeroRewards(variant, out var firstHero, out var secondHero);
        offer.TryGetOfferAssetReference(variant, out var picture);
        var (first, second, others) = GetRewards(firstHero, secondHero, package.OfferSpecification.Rewards);
        var hasBonus = offer.TryGetDisplayBonusFactor(variant, balancing.AbTestGroup, out var bonus);
        var isSoldOut = tools.Get<IPaymentOfferService>().RemainingPurchases(package) < 1;
        // The first place is filled in any case, if need be with the offer's picture and no
        // reward. The second exists only when a reward matched the second hero, so defining that
        // hero is not enough.
        var data = new HeroRewardOfferViewData(
            new(first, firstHero.IsDefined ? firstHero.IconIn(balancing.Current) : picture),
            second is null ? null : new(second, secondHero.IconIn(balancing.Current)), others,
            SpecialRewardOfferViewDataListCreator.GetCostButtonLocalizerParams(package, isSoldOut), isSoldOut,
            () => buy(package));
        // A discount takes precedence over a bonus: an offer with both shows only the discount
        // badge, along with the struck-through price. The bonus badge comes without a former
        // price.
        if (!offer.TryGetDiscountBadgeFactor(variant, out var discount))
            return data with { BonusBadgeLocalizerParam = hasBonus ? Percent("shop.bonus", bonus) : null };
        return data with
        {
            PercentageDiscountBadgeLocalizerParam = Percent("spotlight.discount", discount),
            StrikeThroughCostAmountLocalizerParam =
                PaymentOfferPriceHelper.GetDiscountStrikeThroughLocalizerParam(package, discount),
        };
    }

    static (ItemTransaction? First, ItemTransaction? Second, List<ItemTransaction> Others) GetRewards(
        HeroRewardData firstHero, HeroRewardData secondHero, IEnumerable<ItemTransaction> rewards)
    {
        ItemTransaction? first = null, second = null;
        List<ItemTransaction> others = [];
        // The first hero is asked first, so a reward that matches both goes to it. If the heroes
        // are a boat and gems, then gems, boat and coins become second, first and others. The
        // others keep the order of the offer.
        foreach (var reward in rewards)
            if (firstHero.MatchesTransactionType(reward)) first = reward;
            else if (secondHero.MatchesTransactionType(reward)) second = reward;
            else others.Add(reward);
        return (first, second, others);
    }

    /// <summary>
    /// Expects a fraction: .25 puts the number 25 into the text.
    /// </summary>
    static LocalizerParams Percent(string key, float share) =>
        LocalizerParams.CreateText(key, LocalizerParams.CreateNumber(share * 100));
}
