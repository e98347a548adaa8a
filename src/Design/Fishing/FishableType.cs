using Kestrel.Tidewood.Design.Events;

namespace Kestrel.Tidewood.Design.Fishing;

/// <summary>A kind of fish.</summary>
public sealed record FishableType : IRecord<FishableType>
{
    public Id<FishableType> Id { get; init; }
    public string Name { get; init; } = "";
    public Id<FishableGroupType>? FishGroupId { get; init; }
    public bool IsItVariant { get; init; }
    public int MinWeight { get; init; }
    public int MaxWeight { get; init; }
    public int BaseRarity { get; init; }
    public int MinMissionProgValue { get; init; }

    /// <summary>What a unit of weight brings.</summary>
    public double BaseSellValue { get; init; }

    public ItemId BaseSellItem { get; init; }
    public int MinLocationsForHintUnlock { get; init; }
    public int StandardDeviationValue { get; init; }
    public IReadOnlyList<ExtraReward> ExtraRewards { get; init; } = [];

    /// <summary>By ascending weight.</summary>
    public IReadOnlyList<RarityUpgrade> RarityUpgrades { get; init; } = [];

    public string Icon { get; init; } = "";
    public bool HideWeight { get; init; }

    /// <summary>Where the encyclopedia says it lives, and which lures it likes best.</summary>
    public IReadOnlyList<Id<FishingSpawnPointType>> SpawnPoints { get; init; } = [];
    public IReadOnlyList<Id<FishingLureType>> TopLures { get; init; } = [];
}

public sealed record ExtraReward
{
    public bool AffectedByWeight { get; init; }
    public Id<EventType>? EventId { get; init; }
    public IReadOnlyList<ItemAmount> SellRewards { get; init; } = [];
}

public sealed record RarityUpgrade
{
    public int UpgradeThreshold { get; init; }
    public double RarityUpgradeMultiplier { get; init; } = 1;
    public IReadOnlyList<ItemAmount> RarityRewards { get; init; } = [];
}
