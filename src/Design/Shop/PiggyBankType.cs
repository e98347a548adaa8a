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

    public bool TryGetShiftLevelContent(int shiftLevel, [NotNullWhen(true)] out PiggyBankContent? content) =>
        (content = ShiftLevelContent.FirstOrDefault(each => each.ShiftLevel == shiftLevel)) is not null;
}

public sealed record PiggyBankContent
{
    public int ShiftLevel { get; init; }
    public int InitialHC { get; init; }
    public int MaxHC { get; init; }

    /// <summary>From this content on it can be bought.</summary>
    public int MilestoneThreshold { get; init; }

    public IReadOnlyList<ItemTransaction> Rewards { get; init; } = [];
}
