using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards;

public sealed record OrderBoardUpdatedEvent(OrderBoardParam UpdatedOrderBoard) : IGameEvent;

/// <param name="OrderId">0 for the board itself.</param>
/// <param name="AvailabilityChangeTimestamp">When it ends if it is available, else when it starts; 0 = never.</param>
public sealed record OrderAvailabilityChangedEvent(
    int OrderBoardBalancingId, int OrderId, bool IsAvailable, int AvailabilityChangeTimestamp) : IGameEvent;

public sealed record AnyOrderCanBeFulFilledStatusChangedEvent(
    int OrderBoardBalancingId, bool AtLeastOnOrderCanBeFulfilled) : IGameEvent;

/// <summary>The player has delivered an order, filled a crate or unpacked one.</summary>
public sealed record OrderBoardItemFulfilled : IGameEvent;

/// <summary>The last crate that a plane brought back is unpacked.</summary>
public readonly record struct AllOrderRewardPositionsFulfilledEvent(int OrderBoardBalancingId, int OrderId)
    : IGameEvent;

/// <summary>The player has unpacked a crate that came back.</summary>
public sealed record OrderBoardRewardCollected : IGameEvent;

/// <summary>The player has ended the wait for one order.</summary>
public sealed record OrderBoardCooldownSkipped : IGameEvent;

/// <param name="OrderId">0 for none.</param>
public sealed record OrderBoardEntrySelectedEvent(int OrderId) : IGameEvent;

public sealed record ExtraMarketOrderUnlockedEvent : IGameEvent;
