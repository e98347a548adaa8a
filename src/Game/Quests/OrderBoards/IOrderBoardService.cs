using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Market;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards;

/// <summary>The next start or end on a board.</summary>
/// <param name="OrderId">0 for the board itself.</param>
public readonly record struct OrderBoardNextChangeAvailability(int OrderId, bool WillBeAvailable, int EndTimestamp);

/// <summary>
/// The orders of market, ship, plane and an event's customers. Boards go by the id of their design, and show their
/// rewards with the player's buffs. Each operation answers whether it was done; if the server refused, the player has
/// read why. Positions are window pixels, from which the rewards fly.
/// </summary>
public interface IOrderBoardService
{
    bool TryGetOrderBoardParam(int orderBoardBalancingId, [NotNullWhen(true)] out OrderBoardParam? board);

    bool TryGetOrdersByOrderBoardId(int boardId, [NotNullWhen(true)] out IReadOnlyList<OrderParam>? orders) =>
        (orders = TryGetOrderBoardParam(boardId, out var board) ? board.Order : null) is not null;

    bool TryGetOrderById(int boardId, int orderId, [NotNullWhen(true)] out OrderParam? order) =>
        (order = TryGetOrderBoardParam(boardId, out var board) ? board.Find(orderId) : null) is not null;

    /// <summary>Sets the other orders of a board aside, for a lesson. The server keeps them.</summary>
    /// <param name="orderId">-1 sets all aside; null shows all again.</param>
    void ShowOnlyOrder(int boardId, int? orderId);

    bool CanBeAnyOrderFulfilled(int orderBoardBalancingId);

    /// <summary>A guild mate has filled a crate, and the player hasn't taken it over yet.</summary>
    bool HasUncollectedHelp(int boardId) => TryGetOrderBoardParam(boardId, out var board)
        && board.Positions().Any(position => position.State == OrderPositionStateType.PositionHelpProvided);

    /// <param name="orderId">0 for the first.</param>
    bool WillNextOrderBeAvailableInFuture(int boardId, int orderId);

    /// <param name="orderId">0 for the first.</param>
    bool IsInRewardingPhase(int boardId, int orderId) =>
        TryGetOrderBoardParam(boardId, out var board) && board.FindOrFirst(orderId) is { RewardingPhase: true };

    bool TryGetOrderBoardNextChangeAvailability(int boardId, out OrderBoardNextChangeAvailability change);

    /// <summary>The level that brings the slot of this index.</summary>
    bool TryGetPlayerLevelUnlock(int boardId, int orderIndex, out int unlockLevel);

    /// <summary>The level that brings the next slot, or the one so many after it.</summary>
    bool TryGetNextPlayerLevelForUnlock(int boardId, int offset, out int nextUnlockLevel);

    /// <summary>Takes over a board as the server tells it, without buffs.</summary>
    /// <param name="shouldForceAnimationProgress">Vehicles are where they belong at once.</param>
    void SetOrderBoard(OrderBoardParam board, bool shouldForceAnimationProgress = false);

    /// <param name="positionId">0 for the whole order.</param>
    Task<bool> FulfillOrderAsync(
        int boardId, int orderId, int positionId, OrderPaymentType paymentType, Vector2 itemPosition);

    /// <summary>Whether the rewards fit, or the player has made room.</summary>
    Task<RequirementStatus> CheckFulfillmentStorageRequirements(int boardId, int orderId, int positionId);

    Task<bool> DismissOrderAsync(int boardId, int orderId);

    Task<bool> SkipOrderTimerAsync(int boardId, int orderId, OrderPaymentType paymentType);

    Task<bool> SkipOrderBoardTimerAsync(int boardId, OrderPaymentType paymentType);

    /// <summary>Sends the ship off.</summary>
    Task<bool> EndOrderBoardAsync(int boardId, Vector2 pelletStartPosition);

    /// <summary>Buys the slot after the last order.</summary>
    Task<bool> TryToUnlockOrderBoardSlotAsync(OrderSelectionEntryData entry, int boardId);

    Task<bool> RequestHelpAsync(int boardId, int orderId, int positionId);

    Task<bool> CollectHelpAsync(int boardId, int orderId, int positionId, Vector2 itemPosition);

    /// <summary>Only on a visited board.</summary>
    /// <exception cref="Network.NetworkException">Invalid data means that another was faster.</exception>
    Task<bool> HelpFulfillOrderAsync(
        int boardId, int orderId, int positionId, OrderPaymentType paymentType, long playerId, Vector2 itemPosition);

    Task StartEventCustomerOrderBoardAsync();

    /// <summary>Opens the dialog that belongs to the board, and ends when that has closed.</summary>
    Task OpenVehicleOrderBoardDialogAsync(int boardId);
}
