using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.Ui.Cards;

public abstract record ASpecialRewardOfferViewData
{
    /// <summary>An icon; empty for none.</summary>
    public string OfferImage { get; init; } = "";

    public required LocalizerParams OfferNameParam { get; init; }

    public required LocalizerParams CostAmountParam { get; init; }

    public string TrackingInfo { get; init; } = "";

    public bool IsSoldOut { get; init; }
}

/// <summary>What the card of a bundle shows. What is null isn't shown.</summary>
public sealed record SpecialRewardOfferViewData : ASpecialRewardOfferViewData
{
    /// <summary>Server time; 0 = no end, and no banner.</summary>
    public int EndTimeStamp { get; init; }

    /// <summary>Stands in the banner.</summary>
    public LocalizerParams? DiscountParam { get; init; }

    public LocalizerParams? BonusBadgeLocalizerParam { get; init; }

    /// <summary>Names the gems, which <see cref="Rewards"/> leaves out.</summary>
    public required LocalizerParams RewardTitleParam { get; init; }

    public IReadOnlyList<ItemTransaction> Rewards { get; init; } = [];

    public LocalizerParams? StrikeThroughCostAmountLocalizerParam { get; init; }

    public Action? OnClicked { get; init; }

    public bool HasBanner => EndTimeStamp > 0;
}

public sealed record SeasonPassSpecialOfferViewData(Func<Task> ClickCallback) : ASpecialRewardOfferViewData;
