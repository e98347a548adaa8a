using Kestrel.Tidewood.Design.Shop;

namespace Kestrel.Tidewood.Design.Events;

public sealed record SeasonFestivalType : IRecord<SeasonFestivalType>
{
    public Id<SeasonFestivalType> Id { get; init; }
    public string Name { get; init; } = "";

    /// <summary>Seconds before the end.</summary>
    public int EndWarningMessageTimeOffset { get; init; }

    public InventoryItemData PassType { get; init; }
    public InventoryItemData PointsType { get; init; }
    public IReadOnlyList<QuestSlot> QuestSlot { get; init; } = [];
    public IReadOnlyList<SeasonThreshold> Threshold { get; init; } = [];
    public Id<OfferType>? SeasonPassOfferId { get; init; }
}

public sealed record QuestSlot
{
    public int SlotId { get; init; }
    public QuestSlotKind Type { get; init; }
    public Id<EventType>? EventId { get; init; }
    public bool Skip { get; init; }

    /// <summary>Seconds after the start of the event.</summary>
    public int DelayedUnlockTimer { get; init; }
}

public sealed record SeasonThreshold
{
    public int RequiredPoints { get; init; }
    public ItemTransaction? ThresholdReward { get; init; }
    public IReadOnlyList<ItemTransaction> ThresholdPassReward { get; init; } = [];
    public IReadOnlyList<ItemTransaction> VaultRewards { get; init; } = [];
}

public enum QuestSlotKind { Daily, Weekly, Seasonal, SeasonalUnlimited, SeasonalEvent }
