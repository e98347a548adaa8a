/*
 * Shows a ship board as one of two panels in the same space: the dock, with cargo rows, reward
 * steps and the send button, or the wait, with a return timer and the next ship's requirements.
 * OnCreated builds both, and SetOrderBoardData picks one by comparing the clock with the board's
 * start. Each row lights its own lamp when its crates are full, and the reward displays hold those
 * same lamps, so they can tell which row was just filled. The lamps must therefore be up to date
 * before the rewards are set. Sending goes through ShipSendDialog, which asks the player first.
 */
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Quests.Characters;
using Kestrel.Tidewood.Game.Quests.OrderBoards.Scenery;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Vehicles;

/// <summary>The ship's crates and the rewards that they light; while it is away, when it will be back.</summary>
sealed class ShipOrderBoardDialog : AVehicleOrderBoardDialog
{
    /// <summary>
    /// One picture serves the whole dialog: each row gets this same instance as its vehicle, and it
    /// starts with no cargo until a board is set.
    /// </summary>
    readonly VehiclePicture ship = new(VehicleModels.ShipWith(0), size: 345, way: new(900, 0));
    readonly CharacterInstance captain = new()
    {
        Width = 180, Height = 180, AlignX = Align.Start, AlignY = Align.End, Margin = new(30, 0, 0, 0),
    };
    readonly ShipOrderBoardItemsContainer[] rows;
    readonly ShipRewardDisplays rewards;
    readonly TimerDisplayHolder returnsIn = new() { WarnsFrom = 0, AlignY = Align.Center };
    readonly TimerDisplayHolder leavesIn = new()
    {
        AlignY = Align.Center, Components = [new UiElementRegisterer(UiElementType.ShipOrderBoardTimer)],
    };
    readonly SkipButton skip = new(SkipTimerType.ShipOrderBoardCooldown, 0)
    {
        Text = LocalizerParams.CreateText("orders.skip"),
    };
    readonly RewardDisplay nextRequirements = new(size: 108);
    readonly Button send = new()
    {
        Label = new Localizer("orders.ship.send"), Icon = "anchor", Colors = Palette.Orange, MinWidth = 300,
        Components = [new UiElementRegisterer(UiElementType.ShipOrderBoardSendButton)],
    };
    /// <summary>
    /// This and the next field are filled in OnCreated, so SetOrderBoardData must not run before
    /// it.
    /// </summary>
    Row atDock = null!;
    Panel unavailable = null!;

    public ShipOrderBoardDialog(OrderboardSlotType type, IOrderBoardService boards) : base(type, boards)
    {
        // The rows come first because the reward displays are built from their lamps.
        rows = [.. type.Slot.Select((_, row) => new ShipOrderBoardItemsContainer(ship, row))];
        rewards = new([.. rows.Select(row => row.Light)]);
        rewards.Add(new UiElementRegisterer(UiElementType.ShipOrderBoardRewardsContent));
    }

    protected override IReadOnlyList<AOrderBoardItemsContainer> Containers => rows;

    protected override void OnCreated()
    {
        // A visitor loses the skip button altogether but still sees the send button, which is
        // unavailable and has a text to say that only the owner may use it.
        send.IsAvailable = skip.Active = !IsVisiting;
        send.ActionAsync = SendShipAsync;
        send.Refused = () =>
            Get<IFloatingTextService>().ShowText(send, LocalizerParams.CreateText("orders.ship.onlyOwner"));
        // The 0 only fills the parameter: SkipOrderAsync ignores the order id here and skips the
        // wait of the whole board.
        skip.ActionAsync = () => SkipOrderAsync(0);
        // A fixed board starts its next period when this timer runs out, so the timer then needs a
        // new end.
        leavesIn.Ended = () => InBackground(ShowNextPeriodAsync);

        var focus = new FocusOrderBoardBuilding(BoardType.Id) { AlignX = Align.End, AlignY = Align.Start, Margin = 15 };
        Add(new DialogFrame
        {
            Icon = "ship", Title = Title, Width = 1500,
            Children =
            [
                new Panel
                {
                    Style = Plates.Stage with { Colors = Palette.Sea }, Height = 210, Children = [ship, captain, focus],
                },
                new UiNode { Height = 540, Children = [atDock = AtDock(), unavailable = Unavailable()] },
            ],
        });
    }

    protected override bool TryGetCurrentPhaseEndTimeStamp(OrderBoardParam board, OrderParam order, out int end)
    {
        // While the ship is away the phase ends at the board's start, and from then on at its end.
        // With a start of 1000 and an end of 1600, the result is 1000 at time 900 and 1600 at time
        // 1000. One of the two applies at any time, hence the constant true below.
        end = Now < board.StartTime ? board.StartTime : board.EndTime;
        return true;
    }

    protected override Task<bool> SkipOrderAsync(int orderId) =>
        OrderBoardService.SkipOrderBoardTimerAsync(BoardId, OrderPaymentType.DefaultCost);

    /// <summary>
    /// The orders of a ship share the board's time, so the order itself is not asked.
    /// </summary>
    protected override bool IsOrderActive(OrderBoardParam board, OrderParam order) => board.IsActiveAtTime(Now);

    protected override void SetOrderBoardData(OrderBoardParam board)
    {
        unavailable.Active = Now < board.StartTime;
        atDock.Active = !unavailable.Active;
        // While it is away the board already tells of the next ship, so the cargo stays as it left.
        if (atDock.Active) ship.Icon = VehicleModels.ShipWith(board.Positions().Count(at => at.IsAlreadyFulfilled()));
        // The captain is happy when there is nothing left to load, either because the ship is away
        // or because each order is fulfilled.
        var mood = unavailable.Active || board.CountFulfilledOrders() == board.Order.Count
            ? CharacterEmotion.Happy
            : CharacterEmotion.Default;
        captain.Appearance = new(Character.Teo, mood, CharacterAppearanceType.Portrait);
        // Both count to the start of the board, which is also the moment at which the two panels
        // change places.
        returnsIn.EndTimestamp = skip.EndTimestamp = board.StartTime;
        // Only the first order's requirements are shown, and a board without orders gives an empty
        // list instead of failing.
        nextRequirements.ShowRewardsWithoutPositiveKey(board.Order.FirstOrDefault()?.Requirements() ?? []);
        leavesIn.EndTimestamp = DepartureOf(board);
        // Relies on the rows' lamps being set for this board already, since it compares them with
        // the lamps that were on last time.
        rewards.SetupCurrentRewards(board);
    }

    /// <summary>A fixed board never ends: its time runs again and again.</summary>
    int DepartureOf(OrderBoardParam board)
    {
        // Take a start of 1000 and an end of 1600, so a period of 600. At time 2300, 1300 / 600 is
        // cut to 2, plus 1 makes 3, and the ship leaves at 1000 + 3 * 600 = 2800. At exactly 1600
        // the result is 2200, so it lies after the present. The test for a positive period keeps
        // the division from meeting zero.
        var period = board.EndTime - board.StartTime;
        return board.Fixed && period > 0 && Now >= board.EndTime
            ? board.StartTime + ((Now - board.StartTime) / period + 1) * period
            : board.EndTime;
    }

    async Task ShowNextPeriodAsync()
    {
        // This is started from the timer's own Ended callback, so the frame's wait keeps the new
        // end from being set inside that call.
        await Stage.Loop.NextFrame(UntilDisabled);
        // The board is read anew after the wait. If it is gone the timer stays as it is, and a
        // board that is not fixed gets its old end again.
        if (OrderBoardService.TryGetOrderBoardParam(BoardId, out var board)) leavesIn.EndTimestamp = DepartureOf(board);
    }

    Row AtDock() => new()
    {
        Spacing = 27,
        Children =
        [
            new Panel { Style = Plates.Tray, Padding = 21, Children = [new Column { Spacing = 15, Children = rows }] },
            new Column
            {
                Grow = 1, Spacing = 15,
                Children =
                [
                    new Localizer("orders.ship.rewards") { Style = TextStyles.Heading },
                    rewards,
                    new Row
                    {
                        Spacing = 15,
                        Children = [new Localizer("orders.ship.leavesIn"), leavesIn, new UiNode { Grow = 1 }, send],
                    },
                ],
            },
        ],
    };

    Panel Unavailable() => new()
    {
        Style = Plates.Tray, Padding = 30,
        Children =
        [
            new Column
            {
                Spacing = 27, Gather = Align.Center,
                Children =
                [
                    new Localizer("orders.ship.returnsIn") { Style = TextStyles.Heading },
                    new Row { Spacing = 21, Gather = Align.Center, Children = [returnsIn, skip] },
                    new Localizer("orders.ship.next") { Style = TextStyles.Soft, Margin = new(0, 27, 0, 0) },
                    nextRequirements,
                ],
            },
        ],
    };

    async Task SendShipAsync()
    {
        // Read at the press, so the question shows the present load; if the board is gone, no
        // question is asked.
        if (!OrderBoardService.TryGetOrderBoardParam(BoardId, out var board)) return;
        // Noted before the question opens, and passed on as the point from which the pellets start
        // once the player agrees.
        var start = send.WindowBounds.Center;
        await Get<IUiStackingService>().AskAsync(
            new ShipSendDialog(BoardType, board, () => OrderBoardService.EndOrderBoardAsync(BoardId, start)));
    }
}

/// <summary>One row of the load. Its light is on when the row is full.</summary>
sealed class ShipOrderBoardItemsContainer : AOrderBoardItemsContainer
{
    /// <summary>
    /// Indexed by row. The length check in the constructor leaves any further row without a
    /// registration.
    /// </summary>
    static readonly UiElementType[] Kinds =
        [UiElementType.ShipOrderBoardRowOne, UiElementType.ShipOrderBoardRowTwo, UiElementType.ShipOrderBoardRowThree];

    public ShipOrderBoardItemsContainer(VehiclePicture ship, int row) : base(ship, showContextAbove: true)
    {
        Children = [new Row { Spacing = 21, Children = [Crates, Light] }];
        if (row < Kinds.Length) Add(new UiElementRegisterer(Kinds[row]));
    }

    /// <summary>
    /// The dialog hands this same instance to the reward displays, which recognise a row by its
    /// lamp, so it must not be replaced.
    /// </summary>
    public ShipLight Light { get; } = new();

    /// <summary>
    /// All is true for an empty list, so the unlock test is what keeps a locked row without crates
    /// dark.
    /// </summary>
    protected override void CompleteSetup(OrderBoardItemsContainerData data) =>
        Light.IsOn = data.IsUnlocked
            && data.OrderBoardItemData.All(item => item.OrderPositionParam.IsAlreadyFulfilled());
}
