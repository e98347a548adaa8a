using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design.Fishing;

/// <summary>The items and records that fishing as a whole relies on.</summary>
public sealed record FishingConstants
{
    /// <summary>What fish sell for.</summary>
    public InventoryItemData Silver { get; init; }

    /// <summary>The player has as many places for fish as they hold of this, before buffs.</summary>
    public InventoryItemData StorageSlots { get; init; }

    /// <summary>Every player gets these once.</summary>
    public IReadOnlyList<ItemTransaction> StartItems { get; init; } = [];

    public Id<FishingLureType>? DefaultLure { get; init; }

    /// <summary>The wait between two claims of <see cref="FreeLure"/>.</summary>
    public Id<ResetTimerType>? LureTimer { get; init; }

    public IReadOnlyList<ItemTransaction> FreeLure { get; init; } = [];

    /// <summary>What now and then hangs on the line beside a fish.</summary>
    public IReadOnlyList<ItemTransaction> Treasure { get; init; } = [];
}
