/*
 * Lets the player choose one order of the market board and deliver, dismiss or speed it up. The
 * selection widget holds the chosen id, and Selected looks the order up from it on each read, so
 * no order is kept that could go stale. Taps, inventory changes and board updates all pass through
 * SelectOrder, which checks the id and then has Show redraw both sides. The buttons call back into
 * FulfillAsync and DismissAsync, whose changes come back as board updates.
 */
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Quests.Characters;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Market;

/// <summary>The notes of the market on the left, and on the right the one that is chosen.</summary>
sealed class MarketOrderBoardDialog(OrderboardSlotType board) : View<bool>
{
    static readonly string[] Thanks = ["orders.market.thanks1", "orders.market.thanks2", "orders.market.thanks3"];

    readonly OrderThanks thanks = new() { Margin = -12 };
    readonly CharacterInstance trader = new() { Width = 270, Height = 405, AlignX = Align.Center };
    readonly OrderRequirements requirements = new(132) { ShouldPreviewRequirements = true };
    readonly OrderRewards rewards = new(102) { ShouldPreviewRewards = true };
    readonly OrderCooldown cooldown = new();
    readonly Localizer adFulfillmentText = new("orders.market.video") { Style = TextStyles.Heading };
    /// <summary>
    /// These fields are filled in OnCreated, which has to run before anything that selects or shows
    /// an order.
    /// </summary>
    MarketOrderSelection selection = null!;
    MarketOrderButtons buttons = null!;
    Column noOrderSelected = null!, orderSelected = null!;
    IOrderBoardService boards = null!;
    /// <summary>
    /// Counts the successful deliveries of this dialog and picks the next text of thanks.
    /// </summary>
    int deliveries;

    /// <summary>The order that is chosen when it opens; by default none is.</summary>
    public int FirstSelection { get; init; }

    int BoardId => board.Id.Value;

    /// <summary>
    /// Null when the id matches no order, as with 0, which SelectOrder uses for no choice.
    /// </summary>
    OrderParam? Selected => boards.TryGetOrderById(BoardId, selection.SelectedOrderId, out var order) ? order : null;

    protected override void OnCreated()
    {
        boards = Get<IOrderBoardService>();
        selection = new(board, OnOrderSelected);
        // The id isn't checked yet; SelectOrder does that in OnEnabled and falls back to 0 if
        // there is no such order.
        selection.UpdateSelection(FirstSelection);
        // The callbacks read the selected id when they are called, not now, so they needn't be set
        // again when the choice changes. For storage, any status other than RequirementsNotMet
        // lets the delivery go ahead.
        buttons = new(board)
        {
            CanStoreAsync = async () =>
                await boards.CheckFulfillmentStorageRequirements(BoardId, selection.SelectedOrderId, 0)
                    != RequirementStatus.RequirementsNotMet,
            FulfillAsync = FulfillAsync,
            DismissAsync = DismissAsync,
            SkipAsync = payment => boards.SkipOrderTimerAsync(BoardId, selection.SelectedOrderId, payment),
        };
        trader.Appearance = new(Character.Pim, CharacterEmotion.Happy);
        noOrderSelected = new()
        {
            Spacing = 18, Gather = Align.Center,
            Children = [trader, new Localizer("orders.market.choose") { Style = TextStyles.Heading }],
        };
        orderSelected = new()
        {
            Children =
            [
                new Column
                {
                    Grow = 1, Spacing = 27, Gather = Align.Center,
                    Children = [cooldown, adFulfillmentText, requirements, rewards],
                },
                buttons,
            ],
        };
        var focus = new FocusOrderBoardBuilding(board.Id) { AlignX = Align.End, AlignY = Align.Start };
        var details = new Panel
        {
            Style = Plates.Card, Width = 720, Padding = 27,
            Children = [noOrderSelected, orderSelected, focus, thanks],
        };
        Add(new DialogFrame
        {
            Icon = "basket", Title = new Localizer("orders.market"),
            Children =
            [
                new Row
                {
                    Spacing = 27,
                    Children = [new Panel { Style = Plates.Tray, Padding = 24, Children = [selection] }, details],
                },
            ],
        });
    }

    protected override void OnEnabled()
    {
        // Goes through SelectOrder and not just Show, so the chosen id is checked again on the
        // way.
        Listen<InventoryChangedEvent>(_ => SelectOrder(selection.SelectedOrderId));
        Listen<PlayerLevelChangedEvent>(_ => Show());
        // The start or end of an event redraws only the rewards; the choice and the rest stay
        // untouched.
        Listen<EventStartedEvent>(_ => rewards.ShowOrderRewards(Selected));
        Listen<EventEndedEvent>(_ => rewards.ShowOrderRewards(Selected));
        Listen<OrderBoardUpdatedEvent>(update =>
        {
            if (update.UpdatedOrderBoard.BalancingId == BoardId) SelectOrder(selection.SelectedOrderId);
        });
        SelectOrder(selection.SelectedOrderId);
    }

    void OnOrderSelected(int orderId)
    {
        // Only a choice made in the list hides the thanks. Refreshes call SelectOrder directly, so
        // the board update after a delivery doesn't wipe them away.
        thanks.Active = false;
        SelectOrder(orderId);
    }

    void SelectOrder(int orderId)
    {
        // An order that has left the board while selected turns into 0, and Show then returns to
        // the invitation to choose.
        selection.UpdateSelection(boards.TryGetOrderById(BoardId, orderId, out _) ? orderId : 0);
        Show();
        Stage.Events.SendEvent(new OrderBoardEntrySelectedEvent(orderId));
    }

    void Show()
    {
        // Read after the selection has been settled. The null of an empty choice is passed on to
        // every widget below, and exactly one of the two columns is active.
        var order = Selected;
        selection.UpdateOrders(boards.TryGetOrdersByOrderBoardId(BoardId, out var orders) ? orders : []);
        noOrderSelected.Active = order is null;
        orderSelected.Active = order is not null;
        requirements.ShowOrderRequirements(order);
        rewards.ShowOrderRewards(order);
        cooldown.UpdateCooldownTimer(order);
        buttons.UpdateButtonDisplays(order);
        adFulfillmentText.Active =
            order is { Ad: true } && order.IsActiveAtTime(Get<ITimeService>().CurrentUtcTimestampInt);
    }

    async Task FulfillAsync(OrderPaymentType payment)
    {
        // Note, id and goods are taken before the await: a board update during the delivery may
        // reset the selection, and the stamp and the thanks would then have nothing to refer to.
        // An order must be selected when this is called.
        var note = selection.Selected!;
        var orderId = selection.SelectedOrderId;
        var goods = Selected?.Requirements() ?? [];
        // A refused delivery and a dialog destroyed in the meantime both end here, before any
        // sound or widget is touched.
        if (!await boards.FulfillOrderAsync(BoardId, orderId, 0, payment, note.WindowBounds.Center) || IsDestroyed)
            return;

        Get<IAudioService>().Play("till");
        note.Stamp();
        // The texts take turns: deliveries 1, 2 and 3 use indices 0, 1 and 2, and the fourth
        // starts again at 0.
        thanks.Show(Character.Pim, goods, Thanks[deliveries++ % Thanks.Length]);
        buttons.TriggerDeliveryTimer(board.DeliveryDurationCooldown);

        // New players watch their delivery leave the stall.
        if (Get<IDeliveryAnimationLevels>().IncludePlayer(board)) CompleteWithDefault();
    }

    async Task DismissAsync()
    {
        // The order is held in a local across the await, since Selected may be null once it is
        // dismissed. Only a dismissal that succeeded is reported. The highlighter counts it if the
        // player couldn't have delivered the order, and stops its wiggle once the count passes 2.
        if (Selected is { } order && await boards.DismissOrderAsync(BoardId, order.OrderId))
            buttons.DismissHighlighter.CountDismissal(order);
    }
}
