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
    public SeasonLook Look { get; init; } = new();
}

/// <summary>What tells a season from the others.</summary>
public sealed record SeasonLook
{
    public string Icon { get; init; } = "rosette";

    /// <summary>The 3D model on its banner.</summary>
    public string View { get; init; } = "";

    public SeasonBackground TitleBanner { get; init; } = new();
    public SeasonBackground FreeBackground { get; init; } = new();
    public SeasonBackground PremiumBackground { get; init; } = new();
}

/// <summary>Two colours as "#rrggbb", strewn with an icon.</summary>
public sealed record SeasonBackground
{
    public string Top { get; init; } = "#ffffff";
    public string Bottom { get; init; } = "#ffffff";
    public string Pattern { get; init; } = "";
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

    /// <summary>All that the vault holds at this level. Owners of the pass get it when the season ends.</summary>
    public IReadOnlyList<ItemTransaction> VaultRewards { get; init; } = [];

    public bool IsVaultLevel => VaultRewards.Count > 0;
}

public enum QuestSlotKind { Daily, Weekly, Seasonal, SeasonalUnlimited, SeasonalEvent }
