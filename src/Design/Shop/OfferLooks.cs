/*
 * Works out what a variant of an offer looks like from the offer's own data, without keeping
 * state. Callers pass a specificationId; BonusOf finds that variant's bonus data by id, while
 * EntryOf finds pictures and offsets by the variant's position. The Try methods return whether
 * there is something to show and fill their out value either way.
 */
namespace Kestrel.Tidewood.Design.Shop;

/// <summary>The name, pictures and badges of an offer's variants.</summary>
public static class OfferLooks
{
    /// <summary>One test group sees a higher bonus on one offer.</summary>
    const string ConversionGroup = "conversionOfferABTestV3";
    const int ConversionOffer = 2, ConversionBonusFactor = 4;

    extension(OfferType offer)
    {
        // SpotlightOfferOptions yields the defaults for an offer that is neither on the HUD nor
        // marked NeedsSpotlightOptions, so a layout set on such an offer has no effect here.
        public bool IsUsingHeroRewardLayout =>
            offer.DisplayOptions.SpotlightOfferOptions.Layout == SpotlightOfferLayoutOptions.HeroReward;

        // One variant with an undefined first hero reward is enough. Without bonus data this is
        // false.
        public bool HasHeroRewardLayoutWithoutHeroRewards => offer.IsUsingHeroRewardLayout
            && offer.DisplayOptions.OfferSpecificationBonusData.Any(bonus => !bonus.FirstHeroReward.IsDefined);

        /// <summary>Otherwise its hero rewards stand in for its picture.</summary>
        public bool DoesNeedOfferAssetReference =>
            !offer.DisplayOptions.ShouldShowInCategory(OfferDisplayCategory.HudSpotlight)
            || !offer.IsUsingHeroRewardLayout || offer.HasHeroRewardLayoutWithoutHeroRewards;

        // An unknown variant and one with an empty key both fall back to the offer's key, such as
        // "offers.Starter" for an offer named "Starter".
        public string OfferNameKey(int specificationId) =>
            offer.FindSpecification(specificationId)?.NameKey is { Length: > 0 } key ? key : $"offers.{offer.Name}";

        public bool UsesHeroRewards(int specificationId) => offer.TryGetHeroRewards(specificationId, out _, out _);

        public bool TryGetHeroRewards(int specificationId, out HeroRewardData first, out HeroRewardData second)
        {
            // Outside the hero layout the bonus data is ignored, so both rewards come back as
            // fresh defaults. Only the first decides the result; the second may be undefined.
            var bonus = offer.IsUsingHeroRewardLayout ? offer.BonusOf(specificationId) : null;
            first = bonus?.FirstHeroReward ?? new();
            second = bonus?.SecondHeroReward ?? new();
            return first.IsDefined;
        }

        /// <param name="icon">Empty if there is none.</param>
        public bool TryGetOfferAssetReference(int specificationId, out string icon)
        {
            // The offer's own pictures win over the hero reward's icon, which serves only if there
            // are none.
            icon = offer.Pictures.Count > 0 ? offer.EntryOf(specificationId, offer.Pictures)
                : offer.TryGetHeroRewards(specificationId, out var hero, out _) ? hero.RewardIconReference
                : "";
            return icon.Length > 0;
        }

        public bool TryGetAlternateOfferAssetReference(int specificationId, out string icon)
        {
            // One alternate picture serves all variants. If it is empty, the call on the right
            // overwrites icon with the usual picture.
            icon = offer.AlternatePayoutPicture;
            return icon.Length > 0 || offer.TryGetOfferAssetReference(specificationId, out icon);
        }

        public PictureOffset GetOfferAssetPayoutOffset(int specificationId) =>
            offer.PayoutOffsets.Count > 0 ? offer.EntryOf(specificationId, offer.PayoutOffsets) : new();

        public bool TryGetDisplayBonusFactor(int specificationId, string abTestGroup, out float factor)
        {
            // The test group's factor replaces even a 0, but only for a variant that has bonus
            // data; without it the factor stays 0. The group's name must match in letter case.
            factor = offer.BonusOf(specificationId) is not { } bonus ? 0
                : offer.Id.Value == ConversionOffer && abTestGroup == ConversionGroup ? ConversionBonusFactor
                : bonus.DisplayBonusFactor;
            return factor > 0;
        }

        public bool TryGetDiscountBadgeFactor(int specificationId, out float factor) =>
            (factor = offer.BonusOf(specificationId)?.DiscountBadgeFactor ?? 0) > 0;

        public bool TryGetStrikeThroughRewardAmount(int specificationId, out int amount) =>
            (amount = offer.BonusOf(specificationId)?.StrikeThroughReward ?? 0) > 0;

        public bool TryGetBadgeMultiplier(int specificationId, out int multiplier) =>
            (multiplier = offer.BonusOf(specificationId)?.MultiplierOnBadge ?? 0) > 0;

        /// <summary>Among the first <paramref name="count"/> variants; -1 if it is none of them.</summary>
        internal int IndexOf(int specificationId, int count) =>
            offer.Specifications.Take(count).ToList().FindIndex(each => each.SpecificationId == specificationId);

        // If two entries share an id, the first counts.
        OfferSpecificationBonusData? BonusOf(int specificationId) =>
            offer.DisplayOptions.OfferSpecificationBonusData.FirstOrDefault(
                bonus => bonus.SpecificationId == specificationId);

        // Entries must not be empty, which callers check first, as the fallback reads the last
        // one. With variants 1, 2, 3 and two pictures, variant 2 gets the second; variant 3 isn't
        // among the first two, so it gets the second as well, as does an unknown id.
        T EntryOf<T>(int specificationId, IReadOnlyList<T> entries) =>
            offer.IndexOf(specificationId, entries.Count) is >= 0 and var index ? entries[index] : entries[^1];
    }
}
