/*
 * Describes a chain of offers whose steps depend on a level bracket. TryGetChainContent takes a
 * bracket's id and hands out its steps, which refer to offers or exchange containers by id. It
 * doesn't look at any Requirements, so the caller must have settled which bracket applies.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Items;

namespace Kestrel.Tidewood.Design.Shop;

/// <summary>Offers of which each opens the next.</summary>
public sealed record ChainOfferType : IRecord<ChainOfferType>, IShopTrackingInfoProvider
{
    /// <summary>As many as its dialog has cards.</summary>
    public const int MaxSteps = 6;

    public Id<ChainOfferType> Id { get; init; }
    public string Name { get; init; } = "";
    public Id<EventType>? RelatedEventId { get; init; }
    public Requirements? Requirements { get; init; }
    public IReadOnlyList<ChainBracket> LevelBrackets { get; init; } = [];
    /// <summary>
    /// Name steps in only for null; an empty string is kept.
    /// </summary>
    public string Icon { get => field ?? Name; init; }

    public string TitleLocalizationKey => this.NameKey();

    public string GetTrackingInfo() => Name;

    /// <summary>
    /// The first bracket with this id wins. An unknown id gives false, but a bracket without steps
    /// gives true and an empty list.
    /// </summary>
    public bool TryGetChainContent(int levelBracketId, [NotNullWhen(true)] out IReadOnlyList<ChainStep>? content) =>
        (content = LevelBrackets.FirstOrDefault(each => each.LevelBracketId == levelBracketId)?.ChainContent) != null;
}

public sealed record ChainBracket
{
    public int LevelBracketId { get; init; }
    public Requirements? Requirements { get; init; }
    public IReadOnlyList<ChainStep> ChainContent { get; init; } = [];
}

/// <summary>Either an offer or an exchange.</summary>
public sealed record ChainStep
{
    public int ChainPosition { get; init; }
    public Id<OfferType>? RelatedOfferId { get; init; }
    public Id<ResourceExchangeContainerType>? ResourceExchangeContainer { get; init; }
}
