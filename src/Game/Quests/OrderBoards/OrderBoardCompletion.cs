/*
 * Ends a board in a fixed order: check that it is running, make room for the rewards, ask the
 * server, then show what was gained. A full board whose type wants it gets a celebration, and any
 * other only flying pellets. The board's state from before the request decides which rewards and
 * points are shown, while the gains come from the server's answer.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Celebrations;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Pellets;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards;

/// <summary>Sends the ship off, and celebrates a full one.</summary>
sealed class OrderBoardCompletion : GameService
{
    /// <summary>
    /// False means that nothing was completed: the board is unknown or not running, there is no
    /// room, or the request brought no answer. With a celebration, true comes only after it has
    /// ended.
    /// </summary>
    public async Task<bool> EndOrderBoardAsync(int boardId, Vector2 pelletStartPosition)
    {
        var data = Get<OrderBoardStore>().Find(boardId);
        if (ObstacleFor(boardId, data?.OrderBoardParam) is { } obstacle)
        {
            Log.Warning<OrderBoardService>(obstacle);
            return false;
        }

        // A missing board has already been turned away as an obstacle, so data is not null here.
        var board = data!.OrderBoardParam;
        // A board may be sent off partly filled, so only the steps already fulfilled count towards
        // the room needed.
        var rewards = board.Reward.Where(step => step.IsAlreadyFulfilled()).SelectMany(step => step.Reward);
        if (!await Get<IRequirementService>().HaveRoomAsync(rewards.Select(item => item.ToItemTransaction())))
            return false;
        var request = new FulfillOrderRequest { BalancingId = boardId };
        // The request drops no pellets itself, as drawn rewards may have to wait for the
        // celebration.
        if (await Get<IPlayerRequests>().AskAsync(request, pelletStartPosition, dropsPellets: false) is not { } answer)
            return false;

        var gains = Get<OrderPellets>().GainsOf(answer);
        var isFull = board.CountFulfilledOrders() == board.Order.Count;
        if (isFull && gains.Count > 0 && data.Type.ShouldDisplayRewardCelebrationStep)
            await Get<IUiStackingService>()
                .KeepQueueWaitingAsync(ShowRewardCelebrationAsync(data.Type, board, gains));
        else DropPellets(board, gains, pelletStartPosition);
        return true;
    }

    /// <summary>
    /// Null means that nothing stands in the way. Fixed boards ignore the times. With a start at
    /// 1000 and now at 940, the text says 60 seconds.
    /// </summary>
    string? ObstacleFor(int boardId, OrderBoardParam? board)
    {
        var now = Get<ITimeService>().CurrentUtcTimestampInt;
        return board is null ? $"Cannot complete unknown order board with id = {boardId}"
            : board.Fixed || board.IsActiveAtTime(now) ? null
            : now < board.StartTime
                ? $"Cannot complete order board because it is only available in {board.StartTime - now} seconds"
                : $"Cannot complete order board because it ended {now - board.EndTime} seconds ago";
    }

    /// <summary>The usual rewards fly first; then the one that was drawn gets the stage.</summary>
    async Task ShowRewardCelebrationAsync(
        OrderboardSlotType type, OrderBoardParam board, IReadOnlyList<ItemTransaction> gains)
    {
        // Compared by item alone, so a drawn reward is recognised even if its amount differs from
        // the option's.
        var drawn = gains.Where(gain => board.RewardOption.Any(option => option.ToItemTransaction().Item == gain.Item))
            .ToList();
        var others = gains.Except(drawn).ToList();
        var heldBack = drawn.ConvertAll(Get<IPlayerInventoryService>().HoldBack);
        // Releases the rewards if a step below fails. After the normal course the list is empty
        // and this does nothing.
        using var _ = new DisposeAction(() => heldBack.ForEach(gain => gain.Dispose()));

        // Asked for now: the rewards may bring the level from which nobody is shown it any more.
        var departure = Get<VehicleDepartures>().UntilSeenOffAsync(type);
        DropPellets(board, others, Get<UiRoot>().WindowBounds.Center);
        var pause = Get<IFlyingRewardPelletService>().DefaultPelletSpawnDelayInSeconds;
        // Leaves time for the other pellets: with a pause of .2 seconds, four of them add .6 to
        // the base delay. Without any, Max keeps the addition at 0.
        await Loop.Delay(type.BasePelletDelayBeforeRewardCelebration + pause * Math.Max(0, others.Count - 1));
        // The departure has been running during the delay, so the longer of the two sets the wait.
        await departure;

        // From here on the celebration holds them back itself.
        var celebration = Get<IRewardCelebrationService>().ShowRewardCelebrationWithPelletDropsAsync(
            [.. drawn], new() { SourceName = LocalizerParams.CreateText($"orders.{type.Name}.title") });
        // Released only after the celebration has been started, so that no gap arises between the
        // two holds.
        heldBack.ForEach(gain => gain.Dispose());
        heldBack.Clear();
        await celebration;
    }

    void DropPellets(OrderBoardParam board, IEnumerable<ItemTransaction> gains, Vector2 start)
    {
        Get<IFlyingRewardPelletService>().DropPellets(gains, start);
        // One reward step counts per fulfilled order: with steps of 10, 20 and 30 points and two
        // orders fulfilled, 30 points fly. They are complete even when the drawn rewards are left
        // out of the gains.
        var points = board.Reward.Take(board.CountFulfilledOrders()).Sum(step => (long)step.PointsReward);
        Get<OrderPellets>().DropTournamentPoints(start, points);
    }
}
