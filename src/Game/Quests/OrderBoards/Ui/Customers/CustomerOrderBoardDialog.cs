/*
 * Shows one entry for each slot of an order board under a progress display, and carries out what
 * the entries' buttons ask for. OnCreated builds the widgets, and OnEnabled subscribes to events
 * and fills them. Inventory changes only redraw the entries, while opening and updates of this
 * board run UpdateOrderDisplayAsync, which may first start the board and then refreshes entries
 * and progress. When the board turns out to be unknown, the dialog completes with the default
 * result.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Hints;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Customers;

/// <summary>The customers of an event, under the progress that serving them brings.</summary>
sealed class CustomerOrderBoardDialog(OrderboardSlotType board) : View<bool>
{
    readonly CustomerOrderBoardProgressBarHandler progress = new(board);
    CustomerOrderBoardEntry[] entries = [];
    IOrderBoardService boards = null!;
    /// <summary>
    /// The first flag is shared by all entries, so while one press is being handled, presses on the
    /// others are dropped too.
    /// </summary>
    bool isHandlingEntryButtonAction, hasStarted;

    int CurrentOrderBoardId => board.Id.Value;

    protected override void OnCreated()
    {
        boards = Get<IOrderBoardService>();
        entries = [.. board.Slot.Select(_ => new CustomerOrderBoardEntry(OnOrderEntryButtonClickedAsync))];
        Add(new DialogFrame
        {
            Icon = "bag", Title = new Localizer("orders.customers"),
            Children = [progress, new Row { Spacing = 21, Children = entries }],
        });
    }

    protected override void OnEnabled()
    {
        Listen<InventoryChangedEvent>(_ => ShowEntries());
        // The end of some other event leaves the dialog open: it closes only if this board can no
        // longer be found.
        Listen<EventEndedEvent>(_ =>
        {
            if (!boards.TryGetOrderBoardParam(CurrentOrderBoardId, out var _)) CompleteWithDefault();
        });
        Listen<OrderBoardUpdatedEvent>(update =>
        {
            if (update.UpdatedOrderBoard.BalancingId == CurrentOrderBoardId) InBackground(UpdateOrderDisplayAsync);
        });
        ShowEntries();
        InBackground(UpdateOrderDisplayAsync);
    }

    async Task UpdateOrderDisplayAsync()
    {
        await TryToStartCustomerOrderBoardAsync();
        // The dialog may have been disabled during the await; then it must neither redraw nor
        // complete.
        if (!IsEnabled) return;
        // A known board without orders still answers true, so the dialog stays open with empty
        // places.
        if (ShowEntries())
        {
            await progress.UpdateProgressBarAsync();
            return;
        }

        Log.Error<CustomerOrderBoardDialog>($"No orders available for order board {board.Name} (id {board.Id.Value}");
        CompleteWithDefault();
    }

    /// <summary>Once for each opening: a board that stays empty isn't asked for without end.</summary>
    async Task TryToStartCustomerOrderBoardAsync()
    {
        if (hasStarted || !board.RequiresManualOrderBoardStart) return;
        // Set before the await, because an OrderBoardUpdatedEvent that arrives while the board is
        // starting comes through here again and would start it twice.
        hasStarted = true;
        if (!boards.TryGetOrdersByOrderBoardId(CurrentOrderBoardId, out var orders) || orders.Count == 0)
            await boards.StartEventCustomerOrderBoardAsync();
    }

    /// <summary>Answers whether the player has this board.</summary>
    bool ShowEntries()
    {
        var isKnown = boards.TryGetOrdersByOrderBoardId(CurrentOrderBoardId, out var orders);
        // Orders are matched to entries by index. With three entries and two orders the third gets
        // null and shows an empty place.
        foreach (var (i, entry) in entries.Index())
            entry.Setup(new(orders?.ElementAtOrDefault(i), board.AllowPurchaseOfMissingResources));
        return isKnown;
    }

    async Task OnOrderEntryButtonClickedAsync(OrderParam order, Vector2 button, bool isGuidance)
    {
        if (isHandlingEntryButtonAction) return;
        isHandlingEntryButtonAction = true;
        // Disposed on every way out, exceptions included; otherwise one failed call would leave
        // all the buttons dead.
        using var _ = new DisposeAction(() => isHandlingEntryButtonAction = false);

        // The first case that holds wins. An expired order is dismissed whichever button was
        // pressed, and a guidance press with nothing missing falls through to delivery.
        if (order.IsExpired(Get<ITimeService>().CurrentUtcTimestampInt))
            await boards.DismissOrderAsync(CurrentOrderBoardId, order.OrderId);
        else if (isGuidance && order.Requirements().MissingFrom(Get<IPlayerInventoryService>()) is [var missing, ..])
            await ShowGuidanceForMissingItemAsync(missing);
        else if (await boards.FulfillOrderAsync(CurrentOrderBoardId, order.OrderId, 0, default, button) && !IsDestroyed)
        {
            Get<IAudioService>().Play("till");
            // The order id serves as a place counted from one: id 1 is entries[0]. An id outside
            // the range finds no entry, and no thanks are shown.
            entries.ElementAtOrDefault(order.OrderId - 1)?.ShowThanks(order);
        }
    }

    Task ShowGuidanceForMissingItemAsync(ItemTransaction missing)
    {
        // Fetched before the dialog completes, so the lookup doesn't depend on a view that is
        // already closing.
        var guidance = Get<IGuidanceService>();
        CompleteWithDefault();
        return guidance.ShowGuidanceAsync(ResourceHints.GetResource, controller =>
        {
            var input = controller.GetOrAddComponent<QuestGuidanceInput>();
            input.TargetInventoryId = missing.Item.Id;
            input.TargetInventoryGroupId = missing.Item.Group.Value;
            input.TargetAmount = (int)missing.Amount;
        });
    }
}
