using Kestrel.Tidewood.Design.Content;
using Kestrel.Tidewood.Design.Quests;

namespace Kestrel.Tidewood.Design.Shop;

public enum SpotlightOfferLayoutOptions { Default, HeroReward }

/// <summary>How an offer looks outside the shop: its button on the HUD, and its own dialog.</summary>
public sealed record SpotlightOfferOptions
{
    public static readonly SpotlightOfferOptions None = new();

    public string HudIconReference { get; init; } = "";

    /// <summary>Who presents it.</summary>
    public CharacterAppearance? CharacterReference { get; init; }

    public SpotlightOfferLayoutOptions Layout { get; init; }
}

/// <summary>A reward that is shown large, in front of the others. Content may write the item's name alone.</summary>
[Shorthand(nameof(ItemData))]
public sealed record HeroRewardData
{
    public InventoryItemData ItemData { get; init; }

    /// <summary>Empty for the item's own picture.</summary>
    public string RewardIconReference { get; init; } = "";

    public bool IsDefined => ItemData != default;

    public bool MatchesTransactionType(ItemTransaction transaction) => transaction.Item == ItemData;

    public string IconIn(DesignData design) =>
        RewardIconReference.Length > 0 ? RewardIconReference : design.Items.Find(ItemData)?.Icon ?? "";
}
