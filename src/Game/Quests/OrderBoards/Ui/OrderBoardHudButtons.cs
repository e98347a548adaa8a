/*
 * Provides the HUD buttons that open order boards and the badges on them. OrderBoardHudButton
 * gives each a tick for orders that can be fulfilled, switched by EnableWhenOrderCanBeFulfilled.
 * The ship and plane buttons add a badge for arrivals and switch off the holder of the tick while
 * theirs is showing. States are read when a button is enabled and then kept up by events.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Ui;

/// <summary>Shows an indicator while an order of the board can be fulfilled.</summary>
sealed class EnableWhenOrderCanBeFulfilled(Id<OrderboardSlotType> board, UiNode container) : Component
{
    protected override void OnEnabled()
    {
        // Read once here, since the event below reports only later changes.
        container.Active = Get<IOrderBoardService>().CanBeAnyOrderFulfilled(board.Value);
        Listen<AnyOrderCanBeFulFilledStatusChangedEvent>(status =>
        {
            if (status.OrderBoardBalancingId != board.Value) return;
            // Set before the check, so the container pulses when it is visible after the change
            // and not when it has just been switched off.
            container.Active = status.AtLeastOnOrderCanBeFulfilled;
            if (container.IsEnabled) Tween.PunchScale(container, new(.3f), .5f);
        });
    }
}

/// <summary>A button of the HUD that opens a board, on a visited island too.</summary>
class OrderBoardHudButton : HudButton
{
    /// <summary>From the button's padding out to its very corner.</summary>
    protected static readonly Edges Corner = new(0, -27, -18, 0);

    public OrderBoardHudButton(Id<OrderboardSlotType> board, string icon, string name) : base(icon, name)
    {
        Board = board.Value;
        var tick = new TickBadge(45) { Margin = Corner };
        // The component sits on the holder and switches the tick inside it. That makes two
        // separate switches: subclasses turn the holder off, the component the tick, and the tick
        // is seen only when both are on.
        OrderCanBeFulfilledIndicator =
            Add(new UiNode { Children = [tick], Components = [new EnableWhenOrderCanBeFulfilled(board, tick)] });
        // The service is looked up at the press, so the same button serves a visited island and
        // the player's own.
        ActionAsync = () => VisitOrderBoardService.OrOwn(Stage).OpenVehicleOrderBoardDialogAsync(Board);
    }

    protected int Board { get; }

    protected UiNode OrderCanBeFulfilledIndicator { get; }

    /// <summary>
    /// Null when the player has no such board; the badges then count it as nothing arrived.
    /// </summary>
    protected OrderBoardParam? OwnBoard =>
        Get<IOrderBoardService>().TryGetOrderBoardParam(Board, out var board) ? board : null;

    protected int Now => Get<ITimeService>().CurrentUtcTimestampInt;
}

/// <summary>Marks a ship that has come, until the player has looked at it.</summary>
sealed class ShipHudButtonIndicatorsManager : OrderBoardHudButton
{
    readonly AlertBadge arrived;

    public ShipHudButtonIndicatorsManager() : base(OrderboardSlotType.Ship, "ship", "orders.ship")
    {
        arrived = Add(new AlertBadge { Margin = Corner });
        // The click clears the badge and lets the tick back in. The next availability change or
        // enabling asks the board again.
        Clicked += () => Show(hasArrived: false);
    }

    bool IsAtDock => OwnBoard?.IsActiveAtTime(Now) ?? false;

    protected override void OnEnabled()
    {
        Listen<OrderAvailabilityChangedEvent>(change =>
        {
            if (change.OrderBoardBalancingId != Board) return;
            // Comes before the pulse, which is meant for a badge that is visible after the change.
            Show(IsAtDock);
            if (arrived.IsEnabled) Tween.PunchScale(arrived, new(.4f), .6f);
        });
        Show(IsAtDock);
    }

    void Show(bool hasArrived)
    {
        // Badge and tick share the same corner, so just one of them may be on.
        arrived.Active = hasArrived;
        OrderCanBeFulfilledIndicator.Active = !hasArrived;
    }
}

/// <summary>Counts the planes that wait with rewards.</summary>
sealed class PlaneHudButtonIndicatorsManager : OrderBoardHudButton
{
    readonly CountBadge arrived;

    public PlaneHudButtonIndicatorsManager() : base(OrderboardSlotType.Plane, "plane", "orders.plane") =>
        arrived = Add(new CountBadge());

    protected override void OnEnabled()
    {
        // Reacts to updates of any board, since Show counts afresh from this button's own board.
        Listen<OrderBoardUpdatedEvent>(_ => Show());
        Show();
    }

    void Show()
    {
        // Counts orders that are in their rewarding phase, active now and not yet fulfilled in all
        // positions. Of three planes, two like that and one still loading give 2, which hides the
        // tick; at 0 the tick may show again.
        arrived.Count = OwnBoard?.Order.Count(order =>
            order.RewardingPhase && order.IsActiveAtTime(Now) && !order.AreAllPositionsFulfilled()) ?? 0;
        OrderCanBeFulfilledIndicator.Active = arrived.Count == 0;
    }
}
