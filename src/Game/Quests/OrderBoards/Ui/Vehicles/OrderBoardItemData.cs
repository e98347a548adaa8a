using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Vehicles;

public enum OrderBoardItemContextPanelResultType { None = 0, AskedForHelp = 1, OrderFulfilled = 2 }

/// <summary>Where a crate's panel points, in window pixels.</summary>
public readonly record struct OrderBoardContextPosition(Rect Position, bool ShowContextMenuUpward);

/// <summary>What one crate shows.</summary>
public sealed record OrderBoardItemData(
    int OrderBoardBalancingId, int OrderId, OrderPositionParam OrderPositionParam,
    Func<OrderBoardItemData, OrderBoardContextPosition, Task<OrderBoardItemContextPanelResultType>>
        OnOrderBoardItemClicked)
{
    public bool IsRewardPhase { get; init; }

    /// <summary>Its vehicle is away.</summary>
    public bool WillNextOrderBeAvailableInFuture { get; init; }

    /// <summary>Why a visitor can't fill it.</summary>
    public LocalizerParams? Obstacle { get; init; }

    public bool IsAskForHelpVisible { get; init; }

    public bool CanAskForHelp { get; init; }

    /// <summary>Says why no help can be asked for.</summary>
    public string? LocaKeyToUseForInactiveAskForHelpButtonFloatingText { get; init; }
}

/// <summary>What one row of a ship, or one plane, shows.</summary>
sealed record OrderBoardItemsContainerData
{
    public bool IsUnlocked { get; init; }

    public int UnLockLevel { get; init; }

    public bool IsContainerPresent { get; init; } = true;

    /// <summary>Of its present phase.</summary>
    public int EndTimeStamp { get; init; }

    public long BaseOrderTournamentPoints { get; init; }

    public IReadOnlyList<ItemParam> EventReward { get; init; } = [];

    public Func<Task>? OnSkipClicked { get; init; }

    public IReadOnlyList<OrderBoardItemData> OrderBoardItemData { get; init; } = [];
}
