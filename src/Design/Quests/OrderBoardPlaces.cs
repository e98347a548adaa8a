using Kestrel.Tidewood.Design.Island;

namespace Kestrel.Tidewood.Design.Quests;

/// <summary>Where a board, or one of its orders, stands on the island.</summary>
public sealed record OrderBoardWorldSlotIdAndAssetRef
{
    /// <summary>0 for the whole board.</summary>
    public int OrderId { get; init; }

    public Id<WorldSlotType> SlotId { get; init; }
    public string AssetReference { get; init; } = "";
    public bool HasUncollectedHelpIndicator { get; init; }
}

/// <summary>Where the crates of an order stand, and their view in each state.</summary>
public sealed record OrderBoardWorldSlotIdAndAssetRefForPositions
{
    public int OrderId { get; init; }
    public IReadOnlyList<Id<WorldSlotType>> SlotIds { get; init; } = [];
    public string OpenAssetReference { get; init; } = "orders/crate-open";
    public string FulfilledAssetReference { get; init; } = "orders/crate-filled";
    public string RewardAssetReference { get; init; } = "orders/crate-reward";
    public string RequestedHelpAssetReference { get; init; } = "orders/crate-help-requested";
    public string ProvidedHelpAssetReference { get; init; } = "orders/crate-help-provided";
    public string FulfilledHelpAssetReference { get; init; } = "orders/crate-help-filled";

    /// <summary>Positions beyond the last slot share it.</summary>
    public Id<WorldSlotType> SlotOf(int positionId) => SlotIds[Math.Min(positionId, SlotIds.Count) - 1];
}
