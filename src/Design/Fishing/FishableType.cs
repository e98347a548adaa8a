using Kestrel.Tidewood.Design.Events;

namespace Kestrel.Tidewood.Design.Fishing;

/// <summary>A kind of fish. Weights are grams.</summary>
public sealed record FishableType : IRecord<FishableType>
{
    public Id<FishableType> Id { get; init; }
    public string Name { get; init; } = "";
    public Id<FishableGroupType>? FishGroupId { get; init; }
    public bool IsItVariant { get; init; }
    public int MinWeight { get; init; }
    public int MaxWeight { get; init; }
    public int BaseRarity { get; init; }

    /// <summary>The stars that it counts for in a mission at least.</summary>
    public int MinMissionProgValue { get; init; }

    /// <summary>What a unit of weight brings.</summary>
    public double BaseSellValue { get; init; }

    public InventoryItemData BaseSellItem { get; init; }
    public int MinLocationsForHintUnlock { get; init; }
    public int StandardDeviationValue { get; init; }
    public IReadOnlyList<ExtraReward> ExtraRewards { get; init; } = [];

    /// <summary>By ascending weight.</summary>
    public IReadOnlyList<RarityUpgrade> RarityUpgrades { get; init; } = [];

    public string Icon { get => field ?? $"fish-{Name}"; init; }
    public string View { get => field ?? $"fish/{Name}"; init; }
    public bool HideWeight { get; init; }

    /// <summary>What the buttons say, show and play that sell it and that let it go.</summary>
    public string SellLocalizationKey { get; init; } = "fishables.action.sell";
    public string SellAudioReference { get; init; } = "till";
    public string ReleaseLocalizationKey { get; init; } = "fishables.action.release";
    public string ReleaseAudioReference { get; init; } = "splash";
    public string ReleaseIconReference { get; init; } = "wave";

    /// <summary>The lures that it likes best, as the encyclopedia lists them.</summary>
    public IReadOnlyList<Id<FishingLureType>> TopLures { get; init; } = [];

    public string SecretHintLocaKey => $"fishables.{Name}.hint";

    /// <summary>The middle of the bell curve from which weights are drawn.</summary>
    public int AverageWeight => (MinWeight + MaxWeight) / 2;

    public int GetRarityByWeight(int weight) => BaseRarity + UpgradesAt(weight).Count();

    /// <summary>The rewards of every rarity that this weight reaches.</summary>
    public IEnumerable<ItemTransaction> GetRarityRewards(int weight) =>
        UpgradesAt(weight).SelectMany(upgrade => upgrade.RarityRewards);

    public long GetSellValueForBaseResource(int weight) => SellValue(weight, BaseSellValue);

    /// <summary>What a reward of the given amount for each unit of weight comes to.</summary>
    long SellValue(int weight, double amount) =>
        (long)((UpgradesAt(weight).LastOrDefault()?.RarityUpgradeMultiplier ?? 1) * amount * weight);

    /// <summary>All that a fish of this weight brings.</summary>
    public IEnumerable<ItemTransaction> GetSellRewards(int weight, Func<Id<EventType>, bool> runs) =>
    [
        new(BaseSellItem, GetSellValueForBaseResource(weight)),
        .. GetRarityRewards(weight),
        .. from extra in ExtraRewards
           where extra.EventId is not { } bound || runs(bound)
           from reward in extra.SellRewards
           select reward with { Amount = SellValue(extra.AffectedByWeight ? weight : 1, reward.Amount) },
    ];

    IEnumerable<RarityUpgrade> UpgradesAt(int weight) =>
        RarityUpgrades.Where(upgrade => weight >= upgrade.UpgradeThreshold);
}

public sealed record ExtraReward
{
    public bool AffectedByWeight { get; init; }
    public Id<EventType>? EventId { get; init; }
    public IReadOnlyList<ItemTransaction> SellRewards { get; init; } = [];
}

public sealed record RarityUpgrade
{
    public int UpgradeThreshold { get; init; }
    public double RarityUpgradeMultiplier { get; init; } = 1;
    public IReadOnlyList<ItemTransaction> RarityRewards { get; init; } = [];
}
