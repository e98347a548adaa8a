using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Shop.Ui.Cards;

/// <summary>The look of a price button.</summary>
enum CostType { Free, SoftCurrency, HardCurrency, Premium, Advertisement }

abstract record ASingleRewardOfferViewDataEntry
{
    public string TrackingInfo { get; init; } = "";

    public int SortOrder { get; init; } = int.MaxValue;
}

sealed record OfferwallEntryPointData : ASingleRewardOfferViewDataEntry;

/// <summary>What a card with one reward shows. What is null isn't shown.</summary>
sealed record SingleRewardOfferViewData : ASingleRewardOfferViewDataEntry
{
    /// <summary>Fills an empty place of the two rows.</summary>
    public static readonly SingleRewardOfferViewData Ghost = new() { IsGhostData = true };

    public bool IsGhostData { get; private init; }

    public string TitleKey { get; init; } = "";

    public string RewardIcon { get; init; } = "";

    public ItemTransaction Reward { get; init; }

    public Id<RandomResourceContainerType>? RandomResourceRewardContainerId { get; init; }

    public int? StrikeThroughRewardAmount { get; init; }

    public CostType CostType { get; init; }

    /// <summary>Empty for none.</summary>
    public string CostIcon { get; init; } = "";

    /// <summary>Null for what is free, or costs money.</summary>
    public ItemTransaction? Cost { get; init; }

    public LocalizerParams? CostAmountParam { get; init; }

    /// <summary>Null if purchases aren't limited, or the limit isn't told.</summary>
    public int? RemainingPurchaseAmount { get; init; }

    public bool ShowAsSoldOut { get; init; }

    public LocalizerParams? BadgeLocalizerParams { get; init; }

    public Func<Task> OnClicked { get; init; } = () => Task.CompletedTask;
}
