/*
 * Fills the rows of crates in a vehicle's dialog from its order board and handles the taps on
 * them. While it is enabled, changes of inventory, counters, events or the board lead to
 * SetOrderBoardItemData, which matches orders to containers by slot and passes them through Fill.
 * Fill gives the crates OrderBoardItemClickedAsync as their callback, so a tap comes back here and
 * may collect help, collect a reward or open an OrderBoardContextPanel. Subclasses supply the
 * containers, the phase times and the test for an active order.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion.States;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.Profile.PlayerActionCounters;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Names;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Protocol.OrderPositionStateType;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Vehicles;

/// <summary>What the dialogs of ship and planes share: rows of crates, and what a tap on one does.</summary>
/// <param name="boards">The player's own, or those of a visited island.</param>
abstract class AVehicleOrderBoardDialog(OrderboardSlotType type, IOrderBoardService boards) : View<bool>
{
    protected OrderboardSlotType BoardType => type;

    protected IOrderBoardService OrderBoardService => boards;

    protected int BoardId => type.Id.Value;

    protected int Now => Get<ITimeService>().CurrentUtcTimestampInt;

    protected bool IsVisiting => Get<IVisitOtherPlayerService>().IsVisitingAnotherPlayer;

    /// <summary>Says whose it is, for a visitor's own looks the same.</summary>
    protected Localizer Title => IsVisiting
        ? new($"orders.{type.Name}.visited", PlayerNames.ToText(Get<IVisitOtherPlayerService>().OtherPlayerName))
        : new($"orders.{type.Name}.title");

    /// <summary>One for each slot. Orders beyond them aren't shown.</summary>
    protected abstract IReadOnlyList<AOrderBoardItemsContainer> Containers { get; }

    /// <summary>Answers whether the vehicle is at the board.</summary>
    protected abstract bool TryGetCurrentPhaseEndTimeStamp(OrderBoardParam board, OrderParam order, out int end);

    protected abstract Task<bool> SkipOrderAsync(int orderId);

    /// <summary>
    /// False has two effects: Fill shows the vehicle as Producing, and a tap on a crate of the
    /// order returns the default result.
    /// </summary>
    protected abstract bool IsOrderActive(OrderBoardParam board, OrderParam order);

    /// <summary>Shows what concerns the whole board, after the rows.</summary>
    protected virtual void SetOrderBoardData(OrderBoardParam board) { }

    protected override void OnEnabled()
    {
        Listen<InventoryChangedEvent>(_ => SetOrderBoardItemData());
        Listen<PlayerActionCountersChangedEvent>(_ => SetOrderBoardItemData());
        Listen<EventStartedEvent>(_ => SetOrderBoardItemData());
        Listen<EventEndedEvent>(_ => SetOrderBoardItemData());
        Listen<OrderBoardUpdatedEvent>(update =>
        {
            if (update.UpdatedOrderBoard.BalancingId == BoardId) SetOrderBoardItemData();
        });
        // The listeners only hear of later changes, so the first filling is done by hand.
        SetOrderBoardItemData();
    }

    void SetOrderBoardItemData()
    {
        // Without a board the rows keep what they last showed.
        if (!boards.TryGetOrderBoardParam(BoardId, out var board)) return;
        // Slots count from 0 here but from 1 in Find, so the first container takes Find(1).
        // UnlockLevelOf is given the slot counted from 0.
        foreach (var (slot, container) in Containers.Index())
            if (board.Find(slot + 1) is { } order) Fill(container, board, order);
            else container.Setup(new() { UnLockLevel = UnlockLevelOf(slot) });
        SetOrderBoardData(board);
    }

    int UnlockLevelOf(int slot) => boards.TryGetPlayerLevelUnlock(BoardId, slot, out var level) ? level : 0;

    void Fill(AOrderBoardItemsContainer container, OrderBoardParam board, OrderParam order)
    {
        var isAway = boards.WillNextOrderBeAvailableInFuture(BoardId, order.OrderId);
        // Initialisers run in the order written: TryGetCurrentPhaseEndTimeStamp has to stay ahead
        // of EndTimeStamp, which reads the value it puts out.
        container.Setup(new()
        {
            IsUnlocked = true, IsContainerPresent = TryGetCurrentPhaseEndTimeStamp(board, order, out var end),
            EndTimeStamp = end, OnSkipClicked = () => SkipOrderAsync(order.OrderId),
            OrderBoardItemData = FillItemsData(order, isAway),
            BaseOrderTournamentPoints = order.PointsReward, EventReward = order.EventReward,
        });

        // Being away or inactive wins over the reward phase. Show answers true only when an
        // earlier, different state turns into Producing, so a dialog opened while the vehicle is
        // already gone doesn't count as a departure.
        var setsOff = container.Vehicle.Show(isAway || !IsOrderActive(board, order) ? AnimationTimelineState.Producing
            : order.RewardingPhase ? AnimationTimelineState.ReadyToCollect
            : AnimationTimelineState.Idle);

        // New players watch it leave the island.
        if (!setsOff || !Get<IDeliveryAnimationLevels>().IncludePlayer(type)) return;
        Get<VehicleDepartures>().SeeOff(type, order.OrderId);
        CompleteWithDefault();
    }

    List<OrderBoardItemData> FillItemsData(OrderParam order, bool isAway)
    {
        if (order.Position.Count == 0)
            Log.Warning<AVehicleOrderBoardDialog>($"No items found for order id {order.OrderId}");
        var guild = Get<IGuildService>();
        // The probation check is reached only by guild members; a player on probation is treated
        // as having no mates to ask.
        var hasMates = guild.IsPlayerInGuild
            && !Get<IGuildMemberManagement>().IsMemberInProbation(Get<IPlayerService>().PlayerId.Current);
        // One crate that is neither open nor fulfilled blocks asking for the whole order. With the
        // states open, help requested, open, none of the three can ask: the second explains itself
        // with the same-position text, the other two with the same-order text.
        var asked = order.Position.FirstOrDefault(crate => crate.State is not (PositionOpen or PositionFulfilled));
        return [.. order.Position.Select(position =>
            new OrderBoardItemData(BoardId, order.OrderId, position, OrderBoardItemClickedAsync)
            {
                IsRewardPhase = order.RewardingPhase, WillNextOrderBeAvailableInFuture = isAway,
                Obstacle = ObstacleFor(position),
                CanAskForHelp = hasMates && asked is null, IsAskForHelpVisible = hasMates && !IsVisiting,
                LocaKeyToUseForInactiveAskForHelpButtonFloatingText = asked is null ? null
                    : ReferenceEquals(asked, position) ? type.AlreadyAskedForHelpInSamePositionFloatingTextLocaKey
                    : type.AlreadyAskedForHelpInSameOrderFloatingTextLocaKey,
            })];
    }

    /// <summary>Visitors only fill what they were asked for, and only so often a day.</summary>
    LocalizerParams? ObstacleFor(OrderPositionParam crate) => crate.State switch
    {
        _ when !IsVisiting => null,
        PositionOpen => LocalizerParams.CreateText("orders.help.notAsked"),
        PositionHelpRequested => Get<VisitorHelp>().LimitOf(type),
        _ => null,
    };

    async Task<OrderBoardItemContextPanelResultType> OrderBoardItemClickedAsync(
        OrderBoardItemData item, OrderBoardContextPosition at)
    {
        var crate = item.OrderPositionParam;
        var point = at.Position.Center;
        // The crate's data dates from the last filling, so the order is looked up again; if it is
        // gone or no longer active, the tap does nothing.
        if (!boards.TryGetOrderBoardParam(BoardId, out var board) || board.Find(item.OrderId) is not { } order
            || !IsOrderActive(board, order)) return default;
        // This comes before the return below, so a crate filled by a helper still names them
        // although the tap has no other effect. A visitor is also told while the help waits to be
        // collected.
        if (crate.State == PositionHelpFulfilled || (IsVisiting && crate.State == PositionHelpProvided))
            TellOfHelper("orders.help.received", crate, point);
        if (crate.IsAlreadyFulfilled() || (IsVisiting && crate.State != PositionHelpRequested)) return default;

        // Only the owner gets here with this state, since visitors go on past the line above only
        // for a crate with requested help.
        if (crate.State == PositionHelpProvided)
        {
            if (!await boards.CollectHelpAsync(BoardId, item.OrderId, crate.PositionId, point)) return default;
            // The dialog may have been destroyed during the await. The text is skipped then, but
            // the help was collected and the result still says so.
            if (!IsDestroyed) TellOfHelper("orders.help.sent", crate, point);
            return OrderBoardItemContextPanelResultType.OrderFulfilled;
        }

        // In the reward phase there is nothing to choose, so the tap fulfils the position at once,
        // without a panel.
        if (item.IsRewardPhase)
            return await boards.FulfillOrderAsync(
                BoardId, item.OrderId, crate.PositionId, OrderPaymentType.DefaultCost, point)
                ? OrderBoardItemContextPanelResultType.OrderFulfilled
                : default;

        var panel = new OrderBoardContextPanel(type, item, at, boards);
        // If the dialog is destroyed while the panel is open, the panel is completed too, and the
        // await below can end. Leaving the method removes the registration.
        using var end = UntilDestroyed.Register(panel.CompleteWithDefault);
        return await Get<IUiStackingService>().AskAsync(panel);
    }

    /// <summary>
    /// The text appears once the name has been looked up, at the point where the tap was.
    /// </summary>
    void TellOfHelper(string key, OrderPositionParam crate, Vector2 point)
    {
        var texts = Get<IFloatingTextService>();
        var lookup = Get<IPlayerInfoLookupService>().GetPlayerInfoAsync(crate.FulfillingPlayerId);
        InBackground(async () => texts.ShowText(point,
            LocalizerParams.CreateText(key, PlayerNames.ToText((await lookup).PlayerName))));
    }
}
