using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Market;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards;

/// <summary>The boards of the island that is being visited. All that a visitor can do there is help.</summary>
sealed class VisitOrderBoardService(Stage stage) : IOrderBoardService
{
    static readonly Task<bool> No = Task.FromResult(false);

    DesignData Design => Get<IBalancingDataService>().Current;

    /// <summary>The visited island's boards during a visit, else the player's own.</summary>
    public static IOrderBoardService OrOwn(Stage stage) => stage.Tools.Get<IVisitedIslandService>().IsVisiting
        ? new VisitOrderBoardService(stage)
        : stage.Tools.Get<IOrderBoardService>();

    public bool TryGetOrderBoardParam(int orderBoardBalancingId, [NotNullWhen(true)] out OrderBoardParam? board)
    {
        board = Design.OrderboardSlots.Find(new(orderBoardBalancingId)) is { } type
            ? Unbuffed(orderBoardBalancingId)?.WithBuffs(type, Get<IBuffService>().Active.Current)
            : null;
        return board is not null;
    }

    public bool WillNextOrderBeAvailableInFuture(int boardId, int orderId) =>
        Get<ITimeService>().CurrentUtcTimestampInt < Unbuffed(boardId)?.FindOrFirst(orderId)?.StartTime;

    public async Task<bool> HelpFulfillOrderAsync(
        int boardId, int orderId, int positionId, OrderPaymentType paymentType, long playerId, Vector2 itemPosition)
    {
        if (Get<OrderChecks>().FindActiveOrder(this, boardId, orderId) is not { } order) return false;
        var type = Design.OrderboardSlots[new Id<OrderboardSlotType>(boardId)];
        if (await Get<OrderChecks>().CheckAsync(type, order, positionId, paymentType) is not { } missing) return false;

        var answer = await Get<INetworkService>().SendNetworkMessageAsync(new HelpFulfillOrderRequest
        {
            PlayerId = playerId, BalancingId = boardId, OrderId = orderId, PositionId = positionId,
            PaymentTypeId = (int)paymentType, MissingItem = { missing },
        });
        if (Unbuffed(boardId)?.Find(orderId)?.Find(positionId) is { } crate)
        {
            crate.State = OrderPositionStateType.PositionHelpProvided;
            crate.FulfillingPlayerId = Get<IPlayerService>().PlayerId.Current;
        }

        Get<IFlyingRewardPelletService>().DropPellets(Get<OrderPellets>().GainsOf(answer), itemPosition);
        Get<OrderPellets>().DropTournamentPoints(itemPosition, order.Find(positionId)?.PointsReward ?? 0);
        return true;
    }

    public Task OpenVehicleOrderBoardDialogAsync(int boardId) =>
        Design.OrderboardSlots.Find(new(boardId)) is { ProvideOrderHelpActionCounterId: not null } type
            ? Get<IUiStackingService>().AskAsync(OrderBoardDialogs.For(type, this))
            : Task.CompletedTask;

    public bool CanBeAnyOrderFulfilled(int orderBoardBalancingId) => false;

    public bool TryGetOrderBoardNextChangeAvailability(int boardId, out OrderBoardNextChangeAvailability change) =>
        None(out change);

    public bool TryGetPlayerLevelUnlock(int boardId, int orderIndex, out int unlockLevel) => None(out unlockLevel);

    public bool TryGetNextPlayerLevelForUnlock(int boardId, int offset, out int nextUnlockLevel) =>
        None(out nextUnlockLevel);

    public void SetOrderBoard(OrderBoardParam board, bool shouldForceAnimationProgress) =>
        throw new NotSupportedException("A visited board comes with its island.");

    public Task<bool> FulfillOrderAsync(
        int boardId, int orderId, int positionId, OrderPaymentType paymentType, Vector2 itemPosition) => No;

    public Task<RequirementStatus> CheckFulfillmentStorageRequirements(int boardId, int orderId, int positionId) =>
        Task.FromResult(RequirementStatus.RequirementsNotMet);

    public Task<bool> DismissOrderAsync(int boardId, int orderId) => No;

    public Task<bool> SkipOrderTimerAsync(int boardId, int orderId, OrderPaymentType paymentType) => No;

    public Task<bool> SkipOrderBoardTimerAsync(int boardId, OrderPaymentType paymentType) => No;

    public Task<bool> EndOrderBoardAsync(int boardId, Vector2 pelletStartPosition) => No;

    public Task<bool> TryToUnlockOrderBoardSlotAsync(OrderSelectionEntryData entry, int boardId) => No;

    public Task<bool> RequestHelpAsync(int boardId, int orderId, int positionId) => No;

    public Task<bool> CollectHelpAsync(int boardId, int orderId, int positionId, Vector2 itemPosition) => No;

    public Task StartEventCustomerOrderBoardAsync() => No;

    OrderBoardParam? Unbuffed(int boardId) =>
        Get<IVisitedIslandService>().Visited?.OrderBoard.FirstOrDefault(board => board.BalancingId == boardId);

    T Get<T>() where T : class => stage.Tools.Get<T>();

    static bool None<T>(out T value) where T : struct
    {
        value = default;
        return false;
    }
}
