/*
 * Builds the plane board's window, with one container for each slot of the board type stacked
 * under a header. The dialog overrides what differs for planes, such as the skip call and the test
 * for an active order, and leaves the rest to its base class. Each container lays out a locked and
 * an available view once, and CompleteSetup then switches between them and fills both from the
 * data it is given. An absent plane shows faded crates, and for the owner also a timer and a skip
 * button.
 */
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.Quests.Characters;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Vehicles;

/// <summary>A row for each plane. Each comes and goes by its own clock.</summary>
sealed class PlaneOrderBoardDialog(OrderboardSlotType type, IOrderBoardService boards)
    : AVehicleOrderBoardDialog(type, boards)
{
    /// <summary>
    /// Slots count from 0 and plane orders from 1, so slot 0 becomes order 1. As an initializer
    /// this runs before the base constructor, so the rows exist whenever the base class first reads
    /// them.
    /// </summary>
    protected override IReadOnlyList<AOrderBoardItemsContainer> Containers { get; } =
        [.. type.Slot.Select((_, slot) => new PlaneOrderBoardItemsContainer(slot + 1))];

    protected override void OnCreated() => Add(new DialogFrame
    {
        Icon = "plane", Title = Title, Width = 1500,
        Children =
        [
            new Row
            {
                Spacing = 21,
                Children =
                [
                    new CharacterInstance(Character.Juno, CharacterAppearanceType.PortraitRounded)
                    {
                        Width = 108, Height = 108,
                    },
                    new Localizer("orders.plane.hint") { Style = TextStyles.Heading },
                    new UiNode { Grow = 1 },
                    new FocusOrderBoardBuilding(BoardType.Id) { AlignY = Align.Center },
                ],
            },
            new Column { Spacing = 15, Children = Containers },
        ],
    });

    protected override bool TryGetCurrentPhaseEndTimeStamp(OrderBoardParam board, OrderParam order, out int end)
    {
        end = order.StartTime;
        return Now >= order.StartTime;
    }

    /// <summary>
    /// Each plane has its own wait, so the skip names a single order, where the ship's dialog skips
    /// the timer of the whole board.
    /// </summary>
    protected override Task<bool> SkipOrderAsync(int orderId) =>
        OrderBoardService.SkipOrderTimerAsync(BoardId, orderId, OrderPaymentType.DefaultCost);

    protected override bool IsOrderActive(OrderBoardParam board, OrderParam order) => order.IsActiveAtTime(Now);
}

/// <summary>One plane: its picture, its crates, and what it is doing.</summary>
sealed class PlaneOrderBoardItemsContainer : AOrderBoardItemsContainer
{
    readonly Localizer lockedText = new() { Style = TextStyles.Soft with { Size = 32 } };
    readonly Localizer status = new() { Style = TextStyles.Heading };
    readonly TimerDisplayHolder timer = new() { WarnsFrom = 0, AlignY = Align.Center };
    readonly SkipButton skip = new(SkipTimerType.PlaneOrderBoardCooldown, 0)
    {
        Components = [new UiElementRegisterer(UiElementType.SkipPlaneCooldownButton)],
    };
    readonly OrderBonusDisplay bonus = new(66) { AlignX = Align.Start, AlignY = Align.End, Margin = 12 };
    readonly Row locked, available, waiting;

    /// <summary>
    /// The first row is the topmost, and its panels open downward; with an order id of 2 or more
    /// they open upward.
    /// </summary>
    public PlaneOrderBoardItemsContainer(int orderId)
        : base(new(VehicleModels.Plane(orderId), size: 210, way: new(330, -110)), showContextAbove: orderId > 1)
    {
        locked = new() { Spacing = 21, Gather = Align.Center, Children = [new IconView("lock", 72), lockedText] };
        waiting = new() { Spacing = 15, Gather = Align.Center, Children = [timer, skip] };
        available = new()
        {
            Spacing = 24,
            Children =
            [
                new Panel { Style = Plates.Stage, Width = 330, Children = [Vehicle, bonus] },
                Crates,
                new Column { Grow = 1, Spacing = 9, Gather = Align.Center, Children = [status, waiting] },
            ],
        };
        Height = 198;
        // Both views lie in the same panel, and CompleteSetup keeps exactly one of them active.
        Children = [new Panel { Style = Plates.Tray, Padding = 15, Children = [available, locked] }];
        // Items must already hold a crate here, so the base constructor has to have made them.
        if (orderId == 1) Items[0].Add(new UiElementRegisterer(UiElementType.PlaneOrderBoardItem));
    }

    /// <summary>
    /// Sets both views each time, the hidden one too, so nothing is left over from earlier data.
    /// </summary>
    protected override void CompleteSetup(OrderBoardItemsContainerData data)
    {
        var isVisiting = Get<IVisitOtherPlayerService>().IsVisitingAnotherPlayer;
        available.Active = data.IsUnlocked;
        locked.Active = !data.IsUnlocked;
        lockedText.Shows = isVisiting
            ? LocalizerParams.CreateText("orders.plane.slotLockedVisit")
            : LocalizerParams.CreateText("orders.plane.slotLocked", data.UnLockLevel);

        // The order of the cases matters: an absent plane wins over the reward phase. The first
        // crate speaks for the whole row, and an empty list does not match the pattern, so it
        // falls through to the loading text.
        status.Shows = LocalizerParams.CreateText(
            !data.IsContainerPresent ? isVisiting ? "orders.plane.awayVisit" : "orders.plane.returnsIn"
            : data.OrderBoardItemData is [{ IsRewardPhase: true }, ..] ? "orders.plane.collect"
            : "orders.plane.load");
        bonus.Show(data.BaseOrderTournamentPoints, data.EventReward, "orders.bonus");
        timer.EndTimestamp = skip.EndTimestamp = data.EndTimeStamp;
        // Without a skip handler the button gets an action that ends at once, so it is not left
        // with null.
        skip.ActionAsync = data.OnSkipClicked ?? (() => Task.CompletedTask);
        // Uses the same two conditions as the status text, so the timer stands beside "returnsIn"
        // and is hidden beside "awayVisit".
        waiting.Active = !data.IsContainerPresent && !isVisiting;
        Crates.Opacity = data.IsContainerPresent ? 1 : .5f;
    }
}
