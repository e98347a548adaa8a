/*
 * Gives the rest of the game one entry point to the player's boards. Questions are answered from
 * the OrderBoardStore, while filling, waiting and completing go to services of their own.
 * Unlocking a slot and asking for help are sent to the server from here. The methods don't change
 * a board themselves after a request: the answer's handlers put the new board in the store. An
 * unknown board gives false or a failed requirement rather than an exception in the queries.
 */
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Market;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards;

/// <summary>The player's own boards. Answers are stored before any of these operations goes on.</summary>
sealed class OrderBoardService : GameService, IOrderBoardService
{
    OrderBoardStore Store => Get<OrderBoardStore>();

    int Now => Get<ITimeService>().CurrentUtcTimestampInt;

    /// <summary>
    /// This is the board as shown, with buffs and without orders set aside, not the server's own
    /// version.
    /// </summary>
    public bool TryGetOrderBoardParam(int orderBoardBalancingId, [NotNullWhen(true)] out OrderBoardParam? board) =>
        (board = Store.Find(orderBoardBalancingId)?.OrderBoardParam) is not null;

    /// <summary>
    /// A null order brings all orders back. The shown board is kept apart from this setting, so the
    /// store has to update it afterwards.
    /// </summary>
    public void ShowOnlyOrder(int boardId, int? orderId)
    {
        if (Store.Find(boardId) is not { } data) return;
        data.OnlyOrder = orderId;
        Store.Update(data);
    }

    /// <summary>
    /// Reads a flag kept with the board and doesn't check the inventory again.
    /// </summary>
    public bool CanBeAnyOrderFulfilled(int orderBoardBalancingId) =>
        Store.Find(orderBoardBalancingId) is { CanAtLeastOneOrderBeCompleted: true };

    /// <summary>
    /// Order 0 stands for the first one. If the board or order is missing, the comparison with null
    /// gives false.
    /// </summary>
    public bool WillNextOrderBeAvailableInFuture(int boardId, int orderId) =>
        Now < Store.Find(boardId)?.OrderBoardParam.FindOrFirst(orderId)?.StartTime;

    /// <summary>
    /// True means that the board is known, not that a change lies ahead.
    /// </summary>
    public bool TryGetOrderBoardNextChangeAvailability(int boardId, out OrderBoardNextChangeAvailability change)
    {
        change = Store.Find(boardId)?.NextChange ?? default;
        return Store.Find(boardId) is not null;
    }

    /// <summary>
    /// An index outside the list gives level 0, which counts as no unlock.
    /// </summary>
    public bool TryGetPlayerLevelUnlock(int boardId, int orderIndex, out int unlockLevel) =>
        (unlockLevel = Store.Find(boardId)?.Type.PlayerLevelsToGetSlotResource.ElementAtOrDefault(orderIndex) ?? 0) > 0;

    /// <summary>
    /// The number of slot items held serves as the index of the next level. With 2 held and offset
    /// 0 it reads the third entry, with offset 1 the fourth. A type without a slot item counts as 0
    /// held.
    /// </summary>
    public bool TryGetNextPlayerLevelForUnlock(int boardId, int offset, out int nextUnlockLevel)
    {
        var held = Store.Find(boardId)?.Type.SlotResource is { } item
            ? Get<IPlayerInventoryService>().GetAmount(item)
            : 0;
        return TryGetPlayerLevelUnlock(boardId, (int)held + offset, out nextUnlockLevel);
    }

    public void SetOrderBoard(OrderBoardParam board, bool shouldForceAnimationProgress) =>
        Store.SetOrderBoard(board, shouldForceAnimationProgress);

    public Task<bool> FulfillOrderAsync(
        int boardId, int orderId, int positionId, OrderPaymentType paymentType, Vector2 itemPosition) =>
        Get<OrderFulfillment>().FulfillOrderAsync(boardId, orderId, positionId, paymentType, itemPosition);

    /// <summary>
    /// If the order can't be found, the requirement fails without a storage check.
    /// </summary>
    public Task<RequirementStatus> CheckFulfillmentStorageRequirements(int boardId, int orderId, int positionId) =>
        Store.Find(boardId) is { } data && data.OrderBoardParam.Find(orderId) is { } order
            ? Get<OrderChecks>().CheckStorageAsync(data.Type, order, positionId)
            : Task.FromResult(RequirementStatus.RequirementsNotMet);

    public Task<bool> DismissOrderAsync(int boardId, int orderId) =>
        Get<OrderWaits>().DismissOrderAsync(boardId, orderId);

    public Task<bool> SkipOrderTimerAsync(int boardId, int orderId, OrderPaymentType paymentType) =>
        Get<OrderWaits>().SkipOrderTimerAsync(boardId, orderId, paymentType);

    public Task<bool> SkipOrderBoardTimerAsync(int boardId, OrderPaymentType paymentType) =>
        Get<OrderWaits>().SkipOrderBoardTimerAsync(boardId, paymentType);

    public Task<bool> EndOrderBoardAsync(int boardId, Vector2 pelletStartPosition) =>
        Get<OrderBoardCompletion>().EndOrderBoardAsync(boardId, pelletStartPosition);

    public async Task<bool> TryToUnlockOrderBoardSlotAsync(OrderSelectionEntryData entry, int boardId)
    {
        // Handed to the check below and read again for the request, so the check must finish
        // before the request is built. The server is told which items were missing.
        List<ItemTransaction> missing = [];
        var price = Get<IRequirementService>().PlayerInventory.InventoryItemsAvailableRequirementCheck(entry.Slot.Cost);
        if (!await price.WithMissingItems(missing).IsMetAsync()) return false;
        return await Get<IPlayerRequests>().TryAsync(new UnlockOrderboardSlotRequest
        {
            BalancingId = boardId, MissingItem = { missing.ToRepeatedItemParams() },
        });
    }

    /// <summary>
    /// True only says that the request went through; the crate's new state comes with the stored
    /// board.
    /// </summary>
    public Task<bool> RequestHelpAsync(int boardId, int orderId, int positionId) =>
        Get<IPlayerRequests>().TryAsync(HelpRequest(boardId, orderId, positionId));

    public async Task<bool> CollectHelpAsync(int boardId, int orderId, int positionId, Vector2 itemPosition)
    {
        // Looked up before the request, because the answer may replace the board, and the pellets
        // need the order as it was when the player collected.
        var board = Store.Find(boardId);
        var order = board?.OrderBoardParam.Find(orderId);
        var request = HelpRequest(boardId, orderId, positionId);
        // The request is told not to drop pellets, since they are dropped below for this order and
        // position. Without an answer nothing is dropped.
        if (await Get<IPlayerRequests>().AskAsync(request, itemPosition, dropsPellets: false) is not { } answer)
            return false;
        // A found order implies a found board, so the board can't be null here.
        if (order is not null) Get<OrderPellets>().Drop(answer, board!.Type, order, positionId, itemPosition);
        return true;
    }

    /// <summary>Nobody helps themselves.</summary>
    public Task<bool> HelpFulfillOrderAsync(
        int boardId, int orderId, int positionId, OrderPaymentType paymentType, long playerId, Vector2 itemPosition) =>
        Task.FromResult(false);

    /// <summary>
    /// Callers can wait for the end but aren't told whether it worked.
    /// </summary>
    public Task StartEventCustomerOrderBoardAsync() =>
        Get<IPlayerRequests>().TryAsync(new StartEventCustomerOrderBoardRequest());

    /// <summary>
    /// The id must belong to a board type in the design data, as the type is looked up there and
    /// not in the store.
    /// </summary>
    public Task OpenVehicleOrderBoardDialogAsync(int boardId) => Get<IUiStackingService>()
        .AskAsync(OrderBoardDialogs.For(Design.OrderboardSlots[new Id<OrderboardSlotType>(boardId)], this));

    /// <summary>By the crate's state, the server takes it for asking or for collecting.</summary>
    static FulfillOrderRequest HelpRequest(int boardId, int orderId, int positionId) => new()
    {
        BalancingId = boardId, OrderId = orderId, PositionId = positionId, PaymentTypeId = (int)OrderPaymentType.Help,
    };
}
