namespace Kestrel.Tidewood.Design.Progression;

public sealed record PlayerLevelType : IRecord<PlayerLevelType>
{
    public Id<PlayerLevelType> Id { get; init; }
    public string Name { get; init; } = "";
    public int Level { get; init; }
    public IReadOnlyList<Id<BuffType>> BuffId { get; init; } = [];

    /// <summary>Experience is a running total: it is asked for, never spent.</summary>
    public Requirements? Requirements { get; init; }

    public IReadOnlyList<ItemTransaction> Rewards { get; init; } = [];
    public IReadOnlyList<ItemTransaction> InboxRewards { get; init; } = [];

    /// <summary>How much of an item, usually experience, must be held to reach it.</summary>
    public long Needs(InventoryItemData item) =>
        Requirements?.CurrentResourceState.FirstOrDefault(held => held.Item == item).Amount ?? 0;
}
