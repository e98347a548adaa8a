/*
 * Keeps the order boards of a visited island and lets the player fill crates there as help.
 * SetOrderBoards takes the full list, drops the boards missing from it, passes new or changed ones
 * to SetOrderBoard and sends update events. Boards are stored as received, and
 * TryGetOrderBoardParam applies the buffs when one is read. HelpFulfillOrderAsync is the only
 * action that reaches the server; those that belong to the owner answer false. OrOwn gives callers
 * this service during a visit and the player's own at other times.
 */
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Market;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards;

/// <summary>The boards of the island that is being visited. All that a visitor can do there is help.</summary>
public sealed class VisitOrderBoardService : IOrderBoardService
{
    /// <summary>
    /// One finished task, shared by the actions that a visitor is refused.
    /// </summary>
    static readonly Task<bool> No = Task.FromResult(false);

    readonly Stage stage;
    /// <summary>
    /// Keyed by balancing id, and holds only boards whose type was found in the design data.
    /// </summary>
    readonly Dictionary<int, OrderBoardData> boards = [];
    readonly OrderBoardEntities entities = new(isVisited: true);

    public VisitOrderBoardService(Stage stage)
    {
        this.stage = stage;
        entities.Join(stage);
    }

    DesignData Design => Get<IBalancingDataService>().Current;

    int Now => Get<ITimeService>().CurrentUtcTimestampInt;

    /// <summary>The visited island's boards during a visit, else the player's own.</summary>
    public static IOrderBoardService OrOwn(Stage stage) =>
        stage.Tools.Get<IVisitOtherPlayerService>() is { IsVisitingAnotherPlayer: true } visit
            ? visit.OtherPlayerOrderBoardService
            : stage.Tools.Get<IOrderBoardService>();

    /// <summary>Forgets all boards, and takes their vehicles and crates off the island.</summary>
    public void ClearData() => SetOrderBoards([], shouldForceAnimationProgress: false);

    public void SetOrderBoards(IReadOnlyList<OrderBoardParam> all, bool shouldForceAnimationProgress)
    {
        // The closed ids are listed before the loop, so removing a board does not disturb what is
        // being enumerated.
        foreach (var closed in boards.Keys.Except(all.Select(board => board.BalancingId)).ToList())
        {
            entities.DestroyOrderBoardEntitiesByOrderBoardId(closed);
            boards.Remove(closed);
        }
        foreach (var board in all)
        {
            // Compared with the board as it was received, so a change of buffs alone does not make
            // it count as new.
            var isKnown = boards.TryGetValue(board.BalancingId, out var known) && known.Unbuffed.Equals(board);
            if (isKnown) entities.Show(known!, shouldForceAnimationProgress: false); // A ship may have come back.
            else SetOrderBoard(board, shouldForceAnimationProgress);
            // Taken on its own line, so it also runs for a new board, where the condition below
            // might skip it. For a board that was not stored the count is null, and null > 0 is
            // false.
            var hasChanged = boards.GetValueOrDefault(board.BalancingId)?.TakeAvailabilityChanges(Now).Count > 0;
            // A board of unknown type has no entry, so the lookup fails and no event is sent for
            // it.
            if ((hasChanged || !isKnown) && TryGetOrderBoardParam(board.BalancingId, out var shown))
                stage.Events.SendEvent(new OrderBoardUpdatedEvent(shown));
        }
    }

    public void SetOrderBoard(OrderBoardParam board, bool shouldForceAnimationProgress = false)
    {
        // An unknown type is logged and left out instead of throwing, so the other boards in the
        // list are still handled.
        if (Design.OrderboardSlots.Find(new(board.BalancingId)) is not { } type)
        {
            Log.Error<VisitOrderBoardService>(
                $"Order board with balancing id {board.BalancingId} is not found in balancing assets!");
            return;
        }
        // A visited board has no timer: the server is asked again and again what has become of it.
        var data = boards[board.BalancingId] = new(type, timerEnded: _ => { })
        {
            Unbuffed = board, OrderBoardParam = board,
        };
        entities.Show(data, shouldForceAnimationProgress);
    }

    public bool TryGetOrderBoardParam(int orderBoardBalancingId, [NotNullWhen(true)] out OrderBoardParam? board)
    {
        // The buffs are applied at each read, so callers get the values of the moment while the
        // stored board stays unbuffed.
        board = boards.TryGetValue(orderBoardBalancingId, out var data)
            ? data.Unbuffed.WithBuffs(data.Type, Get<IBuffService>().Active.Current)
            : null;
        return board is not null;
    }

    /// <summary>
    /// For an unknown board the start time is null, and a comparison with null is false, so the
    /// answer is no instead of an exception.
    /// </summary>
    public bool WillNextOrderBeAvailableInFuture(int boardId, int orderId) =>
        Now < boards.GetValueOrDefault(boardId)?.Unbuffed.FindOrFirst(orderId)?.StartTime;

    /// <summary>
    /// Returns false if a check refuses, before anything is sent, and true once the server has
    /// answered, even if the board has changed by then. If the request throws, nothing is dropped
    /// and no crate is marked.
    /// </summary>
    public async Task<bool> HelpFulfillOrderAsync(
        int boardId, int orderId, int positionId, OrderPaymentType paymentType, long playerId, Vector2 itemPosition)
    {
        var checks = Get<OrderChecks>();
        if (checks.FindActiveOrder(this, boardId, orderId) is not { } order) return false;
        // The indexer relies on FindActiveOrder having just found the order on a held board. The
        // instance is kept to be compared after the awaits.
        var data = boards[boardId];
        // Null means that the help was refused; anything else is the list of missing items, which
        // goes into the request.
        if (await checks.CheckAsync(data.Type, order, positionId, paymentType, isHelp: true) is not { } missing)
            return false;
        var answer = await Get<INetworkService>().SendNetworkMessageAsync(new HelpFulfillOrderRequest
        {
            PlayerId = playerId, BalancingId = boardId, OrderId = orderId, PositionId = positionId,
            PaymentTypeId = (int)paymentType, MissingItem = { missing },
        });
        // Dropped before the board is looked up again, because the player keeps these gains even
        // after sailing on.
        var pellets = Get<OrderPellets>();
        Get<IFlyingRewardPelletService>().DropPellets(pellets.GainsOf(answer), itemPosition);
        // A position id of 0 or less counts as the whole order. If a crate gives 5 points and its
        // order 20, the closing crate drops 5 and 20, and an earlier one drops 5 and 0.
        var isLast = positionId <= 0 || order.WillClosingPositionCompleteOrder(positionId);
        pellets.DropTournamentPoints(
            itemPosition, order.Find(positionId)?.PointsReward ?? 0, isLast ? order.PointsReward : 0);

        // The player may have sailed on while the answer was on its way.
        if (boards.GetValueOrDefault(boardId) != data || data.Unbuffed.Find(orderId)?.Find(positionId) is not { } crate)
            return true;
        // Reached only if the held data is still the same instance. SetOrderBoard makes a new one
        // for a changed board, so a replaced board is not marked with this help.
        crate.State = OrderPositionStateType.PositionHelpProvided;
        crate.FulfillingPlayerId = Get<IPlayerService>().PlayerId.Current;
        entities.Show(data, shouldForceAnimationProgress: false);
        if (TryGetOrderBoardParam(boardId, out var board)) stage.Events.SendEvent(new OrderBoardUpdatedEvent(board));
        return true;
    }

    /// <summary>
    /// Only a type with a counter for help opens a dialog; for others the task is finished at once.
    /// Passing this service makes the dialog work on the visited boards.
    /// </summary>
    public Task OpenVehicleOrderBoardDialogAsync(int boardId) =>
        Design.OrderboardSlots.Find(new(boardId)) is { ProvideOrderHelpActionCounterId: not null } type
            ? Get<IUiStackingService>().AskAsync(OrderBoardDialogs.For(type, this))
            : Task.CompletedTask;

    public void ShowOnlyOrder(int boardId, int? orderId) { }

    public bool CanBeAnyOrderFulfilled(int orderBoardBalancingId) => false;

    public bool TryGetOrderBoardNextChangeAvailability(int boardId, out OrderBoardNextChangeAvailability change)
    {
        change = default;
        return false;
    }

    public bool HasUncollectedHelp(int boardId) => false;

    public bool TryGetPlayerLevelUnlock(int boardId, int orderIndex, out int unlockLevel)
    {
        // With levels 0, 12 and 20, index 1 gives 12 and true, while index 0 gives false. An
        // unknown board or an index outside the list also yields 0, which stands for no level.
        unlockLevel = TypeOf(boardId)?.PlayerLevelsToGetSlotResource.ElementAtOrDefault(orderIndex) ?? 0;
        return unlockLevel > 0;
    }

    public bool TryGetNextPlayerLevelForUnlock(int boardId, int offset, out int nextUnlockLevel)
    {
        // The number of slots held serves as the index: 2 held and an offset of 0 ask for the
        // third level in the list.
        var held = TypeOf(boardId)?.SlotResource is { } item ? Get<IPlayerInventoryService>().GetAmount(item) : 0;
        return TryGetPlayerLevelUnlock(boardId, (int)held + offset, out nextUnlockLevel);
    }

    public Task<bool> FulfillOrderAsync(
        int boardId, int orderId, int positionId, OrderPaymentType paymentType, Vector2 itemPosition) => No;

    /// <summary>
    /// The cast is needed because TryGetOrderById is a default member of the interface, which the
    /// class does not expose itself. An unknown board or order answers that the requirements are
    /// not met.
    /// </summary>
    public Task<RequirementStatus> CheckFulfillmentStorageRequirements(int boardId, int orderId, int positionId) =>
        TypeOf(boardId) is { } type && ((IOrderBoardService)this).TryGetOrderById(boardId, orderId, out var order)
            ? Get<OrderChecks>().CheckStorageAsync(type, order, positionId, isHelp: true)
            : Task.FromResult(RequirementStatus.RequirementsNotMet);

    public Task<bool> DismissOrderAsync(int boardId, int orderId) => No;

    public Task<bool> SkipOrderTimerAsync(int boardId, int orderId, OrderPaymentType paymentType) => No;

    public Task<bool> SkipOrderBoardTimerAsync(int boardId, OrderPaymentType paymentType) => No;

    public Task<bool> EndOrderBoardAsync(int boardId, Vector2 pelletStartPosition) => No;

    public Task<bool> TryToUnlockOrderBoardSlotAsync(OrderSelectionEntryData entry, int boardId) => No;

    public Task<bool> RequestHelpAsync(int boardId, int orderId, int positionId) => No;

    public Task<bool> CollectHelpAsync(int boardId, int orderId, int positionId, Vector2 itemPosition) => No;

    public Task StartEventCustomerOrderBoardAsync() => No;

    /// <summary>
    /// Null for a board that is not held, which the callers turn into a plain negative answer.
    /// </summary>
    OrderboardSlotType? TypeOf(int boardId) => boards.GetValueOrDefault(boardId)?.Type;

    T Get<T>() where T : class => stage.Tools.Get<T>();
}
