/*
 * Offers the actions for one chosen market order and shows those that fit its state: still on its
 * way, ready to deliver, ready for a video, or held up by a running delivery. The owner hands the
 * order to UpdateButtonDisplays, which compares the clock with the order's StartTime and with
 * deliveryEndTimestamp. TriggerDeliveryTimer sets that second time, and Update redraws the row
 * once it has passed. Presses end in the delegates that the owner supplies, with the payment type
 * as the argument where there is a choice.
 */
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Services.Adverts.Ui;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Market;

/// <summary>What can be done with the chosen order: deliver it, throw it away, or end the wait for it.</summary>
sealed class MarketOrderButtons : Row, IUpdated
{
    /// <summary>Seconds. A wait that is over sooner isn't worth a video.</summary>
    const int VideoDuration = 10;

    readonly Button fulfill = new()
    {
        Label = new Localizer("orders.market.deliver"), Colors = Palette.Green, Icon = "basket", Grow = 1, Height = 96,
        Components = [Shortcut.MainButton(), new UiElementRegisterer(UiElementType.FulfillOrderButton)],
    };
    readonly VideoAdvertisementButton videoFulfill = new(AdvertisementPlacement.FulfillOrder) { Grow = 1, Height = 96 };
    readonly VideoAdvertisementButton videoSkip = new(AdvertisementPlacement.SkipOrderTime) { Grow = 1 };
    readonly SkipButton skip = new(SkipTimerType.MarketOrderBoardCooldown, 0)
    {
        Text = LocalizerParams.CreateText("orders.skip"), Grow = 1,
    };
    readonly Button dismiss = new()
    {
        Icon = "bin", Colors = Palette.Red, Width = 108, Height = 96, Padding = new(0, 6, 0, 12),
    };
    readonly TimerDisplay deliveryTimer = new();
    readonly PressArea inProgress;
    /// <summary>
    /// Null while nothing is chosen. Comparisons with its StartTime are false then, so all the
    /// buttons go inactive.
    /// </summary>
    OrderParam? order;
    /// <summary>
    /// Held apart from the order, so choosing another one doesn't end the delivery. It starts at 0,
    /// which counts as no delivery.
    /// </summary>
    int deliveryEndTimestamp;

    public MarketOrderButtons(OrderboardSlotType board)
    {
        inProgress = new()
        {
            Grow = 1, Height = 96, ActionAsync = DeliverNextAsync, Components = [Shortcut.MainButton()],
            Children =
            [
                new Panel
                {
                    Style = Plates.Groove, TextStyle = TextStyles.Heading,
                    Children =
                    [
                        new Row
                        {
                            Spacing = 18, Gather = Align.Center,
                            Children =
                            [
                                new IconView("cart", 57), new Localizer("orders.market.delivering"), deliveryTimer,
                            ],
                        },
                    ],
                },
            ],
        };
        Spacing = 18;
        Children = [dismiss, fulfill, videoFulfill, inProgress, videoSkip, skip];
        DismissHighlighter = dismiss.Add(new MarketDismissContractHighlighter(board.Id));
        // The text is built when the factory runs, so the wait in it reflects the buffs active at
        // that moment.
        dismiss.Add(new TooltipController(() => new TooltipWithDescription(LocalizerParams.CreateText(
            "orders.market.dismiss", LocalizerParams.CreateDurationFixed(
                board.BuffedWait(board.Orders.DismissCooldown, Get<IBuffService>().Active.Current))))));

        // The delegates are init properties, still unset while this constructor runs. The lambdas
        // read them at the press instead.
        fulfill.ActionAsync = () => FulfillAsync!(OrderPaymentType.DefaultCost);
        skip.ActionAsync = () => SkipAsync!(OrderPaymentType.DefaultCost);
        dismiss.ActionAsync = OnDismissOrderButtonClickedAsync;
        videoFulfill.SetAsynchronousPreCheckCallback(() => CanStoreAsync!());
        videoFulfill.SetAsynchronousAdWatchedCallback(isWatched =>
            isWatched ? FulfillAsync!(OrderPaymentType.Advertisement) : Task.CompletedTask);
        videoSkip.SetAsynchronousAdWatchedCallback(isWatched =>
            isWatched ? SkipAsync!(OrderPaymentType.Advertisement) : Task.CompletedTask);
    }

    /// <summary>Asked before a video, so that none is watched in vain.</summary>
    public required Func<Task<bool>> CanStoreAsync { get; init; }

    public required Func<OrderPaymentType, Task> FulfillAsync { get; init; }

    public required Func<OrderPaymentType, Task> SkipAsync { get; init; }

    public required Func<Task> DismissAsync { get; init; }

    public MarketDismissContractHighlighter DismissHighlighter { get; }

    int Now => Get<ITimeService>().CurrentUtcTimestampInt;

    /// <summary>
    /// With a start at 1000 this is false at 989 (11 left) and true from 990 (10 left). It stays
    /// true after the start, where the difference is negative, and is false without an order.
    /// </summary>
    bool IsNearlyOver => order?.StartTime - Now <= VideoDuration;

    public void UpdateButtonDisplays(OrderParam? shown)
    {
        order = shown;
        var isAvailable = Now >= order?.StartTime;
        var isDelivering = Now < deliveryEndTimestamp;
        // An available order shows one of three: inProgress during a delivery, else videoFulfill
        // for an ad order or fulfill for the rest. With a start at 1000 and a delivery until 1060,
        // inProgress shows at 1030 and gives way from 1060. `order!` is reached only when
        // isAvailable is true, which rules out null.
        fulfill.Active = isAvailable && !isDelivering && !order!.Ad;
        // What is missing can be bought first: that leads somewhere else.
        var lacksGoods = order?.DoesOrderHaveAtLeastOneMissingResource(Now, Get<IPlayerInventoryService>()) == true;
        fulfill.Colors = lacksGoods ? Palette.Blue : Palette.Green;
        videoFulfill.Active = isAvailable && !isDelivering && order!.Ad;
        inProgress.Active = isAvailable && isDelivering;
        dismiss.Active = isAvailable;
        skip.EndTimestamp = order?.StartTime ?? 0;
        skip.Active = videoSkip.Active = Now < order?.StartTime;
        videoSkip.SetForcedDisable(IsNearlyOver);
        videoSkip.SetAllAdsWatched(false);
        DismissHighlighter.CheckHighlightConditions();
    }

    /// <summary>No order can be delivered meanwhile, whichever is chosen.</summary>
    public void TriggerDeliveryTimer(int seconds)
    {
        // The end must be stored before the redraw, which reads it to bring up inProgress.
        deliveryTimer.EndTimestamp = deliveryEndTimestamp = Now + seconds;
        UpdateButtonDisplays(order);
    }

    public void Update(float delta)
    {
        // Time alone changes no button, so the end of a delivery has to be noticed here. The
        // redraw also releases a waiting DeliverNextAsync.
        if (inProgress.Active && Now >= deliveryEndTimestamp) UpdateButtonDisplays(order);
        // The wait can drop to its last ten seconds between two calls of UpdateButtonDisplays, so
        // the limit is checked here too.
        if (videoSkip is { Active: true, IsAvailable: true } && IsNearlyOver)
            videoSkip.EnableDisabledButton(LocalizerParams.CreateText("orders.market.nearlyHere"), forceDisable: true);
    }

    /// <summary>A press that comes too early counts as soon as the cart is back.</summary>
    async Task DeliverNextAsync()
    {
        // Remembered because the player may choose another order during the wait.
        var chosen = order;
        await Stage.Loop.Until(() => !IsEnabled || !inProgress.Active);
        // The wait also ends when the row is disabled or inProgress goes off for another order, so
        // everything is checked again. An ad order isn't delivered this way, as fulfill stays
        // inactive for it.
        if (IsEnabled && Equals(order, chosen) && fulfill.Active) await FulfillAsync(OrderPaymentType.DefaultCost);
    }

    Task OnDismissOrderButtonClickedAsync()
    {
        // A fixed order can't be thrown away: the player gets a text over the button and
        // DismissAsync isn't called.
        if (order is not { Fixed: true }) return DismissAsync();
        Get<IFloatingTextService>().ShowText(dismiss, LocalizerParams.CreateText("orders.market.cannotDismiss"));
        return Task.CompletedTask;
    }
}
