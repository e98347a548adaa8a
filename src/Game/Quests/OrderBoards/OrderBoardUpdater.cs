/*
 * Turns changes elsewhere in the game into requests for a fresh list of boards. Listeners for
 * buffs, slot resources, events and unlocks lead to the one Refresher, whose request hands the
 * answer to OrderBoardStore, and the store replaces what it holds. Dismissals take a separate
 * path: the store asks for them when a board has run out, and each is sent once at a time per
 * board. While the game state is being applied, buff and inventory changes are ignored and
 * requests for the boards wait.
 */
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards;

/// <summary>Asks the server anew when slots, buffs, events or time have changed the boards.</summary>
sealed class OrderBoardUpdater : GameService
{
    /// <summary>
    /// Boards whose dismissal is under way. The store's timer may ask again before the answer is
    /// there, and such a repeat is dropped.
    /// </summary>
    readonly HashSet<int> dismissing = [];

    /// <summary>While the player's state is applied, its boards are as new as can be.</summary>
    public bool IsInGameStateInitializerMode { get; set; }

    OrderBoardStore Store => Get<OrderBoardStore>();

    /// <summary>
    /// Made on first use and then kept, so that all requests for the boards share one instance.
    /// </summary>
    Refresher Boards => field ??=
        new(() => Loop.RepeatUntilAnsweredAsync<OrderBoardService>(RequestOrderBoardInfoAsync));

    public void RequestOrderBoardInfoInBackground() => Guard.InBackground(Boards.RunAsync);

    public void DismissOrderBoardInBackground(int boardId)
    {
        if (!dismissing.Add(boardId)) return;
        Guard.InBackground(async () =>
        {
            // Frees the id when the request fails, too, or the board could not be dismissed again.
            using var _ = new DisposeAction(() => dismissing.Remove(boardId));
            // Names no order, unlike the dismissal in OrderWaits, which sets an order id as well.
            await Get<INetworkService>().SendNetworkMessageAsync(new DismissOrderRequest { BalancingId = boardId });
        });
    }

    protected override void Initialize()
    {
        Get<IBuffService>().AddListenerToBuffContext(BuffContext.Order, (_, _) => OnOrderBoardBuffUpdated());
        Events.AddListener<InventoryChangedEvent>(OnInventoryChanged);
        Events.AddListener<EventStartedEvent>(started => OnEventChanged(started.EventParam, hasEnded: false));
        Events.AddListener<EventEndedEvent>(ended => OnEventChanged(ended.EventParam, hasEnded: true));
        Events.AddListener<MysteryIslandUnlockedEvent>(_ => RequestOrderBoardInfoInBackground());
        Events.AddListener<FeatureUnlockChangedEvent>(unlocked =>
        {
            if (Design.OrderboardSlots.Any(type => type.FeatureUnlockId == unlocked.FeatureId))
                RequestOrderBoardInfoInBackground();
        });
    }

    async Task RequestOrderBoardInfoAsync()
    {
        // A request made during initialization is only put off, not lost.
        await Loop.Until(() => !IsInGameStateInitializerMode);
        var answer = await Get<INetworkService>().SendNetworkMessageAsync(new OrderboardInfoRequest());
        // The answer counts as the full list: the store removes any board that it leaves out.
        Store.SetOrderBoards(answer.OrderBoard, shouldForceAnimationProgress: false);
    }

    void OnOrderBoardBuffUpdated()
    {
        // With no boards held, there is nothing whose buffs could be out of date.
        if (Store.All.Count > 0 && !IsInGameStateInitializerMode) RequestOrderBoardInfoInBackground();
    }

    void OnInventoryChanged(InventoryChangedEvent update)
    {
        if (IsInGameStateInitializerMode || update.Inventory is not IPlayerInventoryService) return;
        // Each type whose slot resource is among the changes starts its own update.
        foreach (var type in Design.OrderboardSlots)
            if (update.Changes.Any(change => change.Item == type.SlotResource))
                Guard.InBackground(() => UpdateOrdersAfterSlotChangeAsync(type));
    }

    async Task UpdateOrdersAfterSlotChangeAsync(OrderboardSlotType type)
    {
        // The answer that changed the slots may bring their orders too.
        await Loop.NextFrame();
        // Slots and orders are compared only after the frame has passed. If the market holds 3
        // orders but 4 slots are open, the unlock request goes first and is awaited, so that the
        // list asked for below can include the new order. With equal counts only the list is
        // requested.
        var slots = type.OpenSlots(Get<IPlayerInventoryService>(), Get<IBuffService>().Active.Current);
        if (type.Id == OrderboardSlotType.Market && Store.Find(type.Id.Value) is { } market
            && market.Unbuffed.Order.Count != slots)
            await Get<INetworkService>().SendNetworkMessageAsync(new UnlockMarketOrderBoardSlotsRequest());
        RequestOrderBoardInfoInBackground();
    }

    void OnEventChanged(EventParam run, bool hasEnded)
    {
        if (Design.Events.Find(new(run.BalancingId)) is not { } type) return;
        var board = type.EventOrderboardsMetaData?.OrderboardId;
        // At its end, an event's own board is removed at once without asking the server; at the
        // start, the server has to supply it.
        if (hasEnded && Design.OrderboardSlots.Find(board) is { IsEventRelated: true } ended)
            Store.Remove(ended.Id.Value);
        else if (!hasEnded && board is not null)
            RequestOrderBoardInfoInBackground();
        // Runs at both start and end, whether or not the event has a board.
        if (Design.OrderboardEventResourceDefinitions.Any(goods => goods.BelongsTo(type)))
            Guard.InBackground(UpdateEventGoodsAsync);
    }

    /// <summary>From its start to its end, an event pays its goods for the orders of other boards, too.</summary>
    async Task UpdateEventGoodsAsync()
    {
        await Loop.Delay(1); // The server's clock may be behind.
        await Boards.RunAsync();
    }
}
