/*
 * Reports what would keep an offer from appearing, being drawn or being sold. Run takes each offer
 * through its variants, times and looks, then tests chains, growth funds, piggy banks and the
 * overrides of A/B tests. Each helper reports against the record that has to be changed: a
 * variant, a bracket or the offer itself. Icons are compared with the art only if the report has
 * any.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Shop;

namespace Kestrel.Tidewood.Design.Content.Checks;

/// <summary>Every offer can come up, be shown and be paid for.</summary>
static class OfferCheck
{
    public static void Run(DesignData design, ContentReport report)
    {
        foreach (var offer in design.Offers)
        {
            foreach (var variant in offer.Specifications) CheckVariant(design, offer, variant, report);
            CheckTimes(offer, report);
            CheckLooks(offer, report);
        }
        foreach (var bracket in design.ChainOffers.SelectMany(chain => chain.LevelBrackets))
            CheckSteps(bracket, report);
        foreach (var fund in design.GrowthFunds) CheckFund(design, fund, report);
        foreach (var bank in design.PiggyBanks) CheckBank(design, bank, report);
        // Names that differ only in case belong to the same test. Skip(1) leaves the first
        // override alone, so of three alike two are reported.
        var overrides = design.OfferOverrides.GroupBy(each => (each.AbTestName.ToUpperInvariant(), each.BalancingId));
        foreach (var again in overrides.SelectMany(same => same.Skip(1)))
            report.If(true, again, nameof(again.BalancingId), $"Balancing override {again.Name} "
                + $"(id {again.BalancingId.Value}) is used multiple times in {again.AbTestName}");
    }

    static void CheckVariant(DesignData design, OfferType offer, OfferSpecification variant, ContentReport report)
    {
        report.If(design.StoreProducts.All(product => product.Name != variant.ShopIdPart), variant,
            nameof(variant.ShopIdPart), $"store product \"{variant.ShopIdPart}\" doesn't exist");
        // Searches for the variant by its own id. If another one comes back, the id is taken
        // twice; comparing references also tells apart two with the same content.
        report.If(!ReferenceEquals(offer.FindSpecification(variant.SpecificationId), variant), variant,
            nameof(variant.ShopIdPart), "two variants have the same id");
        offer.TryGetHeroRewards(variant.SpecificationId, out var first, out var second);
        HeroRewardData[] heroes = [first, second];
        // A hero reward that isn't defined asks for nothing; a defined one must match at least one
        // of the variant's rewards.
        report.If(heroes.Any(hero => hero.IsDefined && !variant.Rewards.Any(hero.MatchesTransactionType)),
            variant, nameof(variant.Rewards), "a hero reward is missing here");
        report.If(first.IsDefined && !offer.TryGetOfferAssetReference(variant.SpecificationId, out _), variant,
            nameof(variant.Rewards), "without pictures, the first hero reward needs a rewardIconReference");
    }

    static void CheckSteps(ChainBracket bracket, ContentReport report)
    {
        // Positions have to follow the order of the list: 1, 2, 3 passes, while 1, 3 and 2, 1 are
        // reported.
        var steps = bracket.ChainContent;
        report.If(steps.Count > ChainOfferType.MaxSteps || steps.Where((step, i) => step.ChainPosition != i + 1).Any(),
            bracket, nameof(bracket.ChainContent), $"positions count from 1 up to {ChainOfferType.MaxSteps} at most");
    }

    /// <summary>
    /// Packages whose id isn't found are passed over here. One without any cost is reported,
    /// because All holds for an empty list.
    /// </summary>
    static void CheckFund(DesignData design, GrowthFundData fund, ContentReport report) => report.If(
        fund.Packages.Select(id => design.ResourceExchangeContainers.Find(id)).Any(package => package is not null
            && (package.MaxPurchaseAmount != 1 || package.Cost.All(cost => cost.Item != fund.MainPackageCostItem))),
        fund, nameof(fund.Packages), "each package costs the fund's item, and has a maxPurchaseAmount of 1");

    /// <summary>
    /// ShiftLevelCents leaves out the first level, hence the + 1: with 4 amounts, levels 1 to 5
    /// each need content and a variant.
    /// </summary>
    static void CheckBank(DesignData design, PiggyBankType bank, ContentReport report) => report.If(
        Enumerable.Range(1, design.Constants.ShiftLevelCents.Count + 1)
            .Any(level => !bank.TryGetShiftLevelContent(level, out _) || bank.VariantFor(design, level) is null),
        bank, nameof(bank.ShiftLevelContent), "each shift level needs a row, and a variant of the offer");

    static void CheckTimes(OfferType offer, ContentReport report)
    {
        const int Cycle = CalendarEntry.CycleDays;
        report.If(offer is { Category: OfferCategory.Personal, RunTime: 0 }, offer, nameof(offer.Category),
            "a personal offer needs a runTime");
        report.If(offer.Schedule.Any(run => run.Day is < 1 or > Cycle || run.Days is < 1 or > Cycle), offer,
            nameof(offer.Schedule), $"days go from 1 to {Cycle}");
        try
        {
            // The answer doesn't matter. The call is made only to see whether the conditions can
            // be joined, which shows by a FormatException; that becomes a report, so the other
            // offers are still tested.
            offer.AreConditionsMet(_ => true);
        }
        catch (FormatException mistake)
        {
            report.If(true, offer, nameof(offer.Conditions), $"the conditions can't be joined: {mistake.Message}");
        }
    }

    static void CheckLooks(OfferType offer, ContentReport report)
    {
        var display = offer.DisplayOptions;
        // Tested only if the display options yield a tab; an offer outside the shop needs none.
        report.If(display.TryGetShopTabIdentifier(out var tab) && tab.Length == 0, offer, nameof(offer.DisplayOptions),
            "an offer in the shop needs a tabIdentifier");
        report.If(display.OfferSpecificationBonusData.Any(bonus => bonus.DiscountBadgeFactor >= 1), offer,
            nameof(offer.DisplayOptions), "a discount stays below 1");
        var isShown = display.ShouldShowInCategory(OfferDisplayCategory.HudSpotlight);
        // Pictures are asked for only if the offer appears in the spotlight and depends on a
        // picture of its own.
        report.If(isShown && offer.DoesNeedOfferAssetReference && offer.Pictures.Count == 0, offer, nameof(offer.Name),
            "this offer needs a picture");
        // Collects the icons from all places where an offer names one, so that a single loop can
        // test them.
        var icons = display.OfferSpecificationBonusData
            .SelectMany(bonus => new[] { bonus.FirstHeroReward, bonus.SecondHeroReward })
            .Select(hero => hero.RewardIconReference)
            .Concat([.. offer.Pictures, offer.AlternatePayoutPicture, display.SpotlightOfferOptions.HudIconReference]);
        // Empty references are skipped. Without Art the comparison gives null, which isn't false,
        // so nothing is reported.
        foreach (var icon in icons.Where(icon => icon.Length > 0))
            report.If(report.Art?.Icons.Contains(icon) == false, offer, nameof(offer.Name),
                $"icon \"{icon}\" doesn't exist");
    }
}
