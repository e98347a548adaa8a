namespace Kestrel.Tidewood.Design.Items;

/// <summary>A crate with a surprise in it.</summary>
public sealed record RandomResourceContainerType : IRecord<RandomResourceContainerType>
{
    public Id<RandomResourceContainerType> Id { get; init; }
    public string Name { get; init; } = "";
    public int DrawCount { get; init; } = 1;

    /// <summary>The item that is taken from the inventory when the crate is opened.</summary>
    public Id<ResourceType>? RelatedResourceId { get; init; }

    public IReadOnlyList<RandomContent> Content { get; init; } = [];
    public string View { get; init; } = "";

    /// <summary>What shakes and bursts in the celebration of its rewards; empty = the icon of its item.</summary>
    public string RewardCelebrationIcon { get; init; } = "";

    public bool ManualClaim { get; init; }
    public RandomResourceContainerDrawType RandomResourceContainerDrawType { get; init; }
    public IReadOnlyList<InventoryItemData> TopRewardItems { get; init; } = [];

    /// <summary>The entries that can be drawn for this player.</summary>
    public IEnumerable<RandomContent> AvailableContent(IPlayerFacts player) =>
        Content.Where(entry => entry.Requirement.AreMet(player));

    public int GetTotalWeight(IPlayerFacts player) => AvailableContent(player).Sum(entry => entry.Weight);
}

public enum RandomResourceContainerDrawType { DrawOneByOne, DrawAllAtTheSameTime }

public sealed record RandomContent
{
    public InventoryItemData Item { get; init; }
    public long Amount { get; init; } = 1;
    public int Weight { get; init; } = 1;
    public Requirements? Requirement { get; init; }
}
