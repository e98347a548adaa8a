using System.Diagnostics.CodeAnalysis;

namespace Kestrel.Tidewood.Design.Shop;

/// <summary>Gems that pile up until the player buys them.</summary>
public sealed record PiggyBankType : IRecord<PiggyBankType>
{
    public Id<PiggyBankType> Id { get; init; }
    public string Name { get; init; } = "";
    public Id<OfferType>? RelatedOfferId { get; init; }

    /// <summary>Seconds after the end of its event.</summary>
    public int LastChanceDuration { get; init; }

    public IReadOnlyList<PiggyBankContent> ShiftLevelContent { get; init; } = [];

    /// <summary>What each delivered order adds.</summary>
    public int GemsPerOrder { get; init; }

    public bool TryGetShiftLevelContent(int shiftLevel, [NotNullWhen(true)] out PiggyBankContent? content) =>
        (content = ShiftLevelContent.FirstOrDefault(row => row.ShiftLevel == shiftLevel)) is not null;

    /// <summary>The variant of its offer that sells the bank of that shift level.</summary>
    public OfferSpecification? VariantFor(DesignData design, int shiftLevel) => design.Offers.Find(RelatedOfferId)
        ?.Specifications.FirstOrDefault(one => one.SpecificationRequirements?.ShiftLevel.Contains(shiftLevel) == true);
}

public sealed record PiggyBankContent
{
    public int ShiftLevel { get; init; }
    public int InitialHC { get; init; }
    public int MaxHC { get; init; }

    /// <summary>From this content on it can be bought.</summary>
    public int MilestoneThreshold { get; init; }

    /// <summary>What it pays besides the gems in it.</summary>
    public IReadOnlyList<ItemTransaction> Rewards { get; init; } = [];
}
