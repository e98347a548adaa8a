/*
 * Opens a speech bubble at a crate and answers how it ended: order filled, help asked for, or
 * nothing. OnCreated builds the contents once from the crate's data, while the bonus is shown anew
 * after board updates. Both paying buttons lead to PayAsync, which fills the player's own order
 * directly and goes through HelpFulfillOrderAsync on a visit. These paths and the help button pass
 * their result to Complete; a press outside or a new UI scale ends the panel with the default.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Profile.PlayerActionCounters;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Vehicles.OrderBoardItemContextPanelResultType;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Vehicles;

/// <summary>At a crate: what it needs and brings, and the ways to fill it. On a visit, filling it is helping.</summary>
public sealed class OrderBoardContextPanel(
    OrderboardSlotType board, OrderBoardItemData item, OrderBoardContextPosition at, IOrderBoardService boards)
    : View<OrderBoardItemContextPanelResultType>
{
    readonly SpeechBubble bubble = new() { MinWidth = 450, BlocksPointer = true };
    readonly OrderBonusDisplay bonus = new(72);
    /// <summary>
    /// Created in OnCreated. PayAsync switches it off, so it has to exist before a button can be
    /// pressed.
    /// </summary>
    ClickCatcher outside = null!;
    IFloatingTextService texts = null!;

    /// <summary>Off where a tutorial shows the plain way to fill a crate.</summary>
    public bool CanShowCouponsAndHelp { get; init; } = true;

    public override DarkenBackgroundType? Darkening => DarkenBackgroundType.None;

    public override bool HidesDialogsBehind => false;

    OrderPositionParam Crate => item.OrderPositionParam;

    protected override void OnCreated()
    {
        texts = Get<IFloatingTextService>();
        var rewards = new RewardDisplay(3, 72);
        var isHelping = Get<IVisitOtherPlayerService>().IsVisitingAnotherPlayer;
        // A visitor also earns the board's reward for helping, so it is joined to the crate's own
        // before the amounts are summed.
        rewards.ShowRewards(Crate.Reward.Select(reward => reward.ToItemTransaction())
            .Concat(isHelping ? board.ProvideHelpReward : []).Summed());
        // Missing goods only turn the button from green to blue; it can still be pressed.
        var lacksGoods = Crate.DoesOrderPositionHaveMissingResources(Get<IPlayerInventoryService>());
        var column = bubble.Add(new Column
        {
            Spacing = 15,
            Children =
            [
                new Row
                {
                    Gather = Align.Center,
                    Children =
                    [
                        new ItemRequirementDisplay(Crate.Requirement?.ToItemTransaction(), 108),
                        new SignView(SignShape.Right, Palette.Orange, 42) { Margin = 15 }, rewards, bonus,
                    ],
                },
                new Button
                {
                    Label = new Localizer("orders.crate.fill"), Icon = "crate",
                    Colors = lacksGoods ? Palette.Blue : Palette.Green,
                    Components = [Shortcut.MainButton(), new UiElementRegisterer(UiElementType.LoadCrateButton)],
                    ShouldAwaitAnimationBeforeExecuting = false,
                    ActionAsync = () => PayAsync(OrderPaymentType.DefaultCost),
                },
            ],
        });
        // The coupon button needs a coupon type on the board and at least one such coupon in the
        // inventory.
        if (CanShowCouponsAndHelp && board.CouponType is { } coupon
            && Get<IPlayerInventoryService>().GetAmount(coupon) > 0)
            column.Add(CouponButton(coupon));
        // Where help can be asked for, CanShowCouponsAndHelp decides. Otherwise the item does: a
        // guild member whose order already has a request gets the button as unavailable, and
        // pressing it explains why.
        if (item.CanAskForHelp ? CanShowCouponsAndHelp : item.IsAskForHelpVisible) column.Add(HelpButton());
        // The catcher goes in before the bubble, so that the bubble lies above it and a press on
        // the bubble doesn't close the panel.
        outside = Add(new ClickCatcher(CompleteWithDefault));
        Add(new UiNode { Children = [bubble] });
    }

    protected override void OnEnabled()
    {
        // The crate's bounds were measured at the tap and don't fit a new scale, so the panel
        // closes instead of pointing at the wrong place.
        Listen<UiScaleChangedEvent>(_ => CompleteWithDefault());
        Listen<OrderBoardUpdatedEvent>(_ =>
        {
            ShowBonus();
            PointAtCrate(); // The bubble may have another width now.
        });
        ShowBonus();
    }

    /// <summary>It comes and goes with its events, also while the panel is open.</summary>
    void ShowBonus()
    {
        // The item keeps the data from the tap, so the crate is looked up again for its present
        // bonus. If the order or the position is gone, the data from the tap serves instead.
        var crate = boards.TryGetOrderById(item.OrderBoardBalancingId, item.OrderId, out var order)
            ? order.Find(Crate.PositionId) ?? Crate
            : Crate;
        bonus.Show(crate.PointsReward, crate.EventReward);
    }

    protected override Task ShowAsync()
    {
        PointAtCrate();
        // The fade is over after half of the scaling, and only the scaling is awaited.
        Tween.Fade(this, 1, .1f, from: 0);
        return Tween.Scale(bubble, 1, .2f, Ease.OutBack, from: .8f).Ended;
    }

    protected override Task HideAsync() => Tween.Fade(this, 0, .1f).Ended;

    void PointAtCrate() => bubble.PointAt(at.Position, prefersBelow: !at.ShowContextMenuUpward);

    Button CouponButton(InventoryItemData coupon) => new()
    {
        Colors = Palette.Orange, ActionAsync = () => PayAsync(OrderPaymentType.Coupon),
        ShouldAwaitAnimationBeforeExecuting = false,
        Components = [new DoubleTapBehavior(DoubleTapButtonType.SpendingCoupons)],
        Children =
        [
            new Row
            {
                Spacing = 12, Gather = Align.Center,
                Children =
                [
                    new Localizer("orders.crate.coupon"), new ItemIcon(coupon, 51) { HasTooltip = false },
                    new ItemRequirementLocalizer(coupon),
                ],
            },
        ],
    };

    /// <summary>
    /// The panel closes whether or not the request succeeds; only success answers AskedForHelp,
    /// which the crate uses to animate its badge.
    /// </summary>
    Button HelpButton() => new()
    {
        Label = new Localizer("orders.help.ask"), Icon = "hand", IsAvailable = item.CanAskForHelp,
        Components = [new DoubleTapBehavior(DoubleTapButtonType.RequestHelp)],
        ActionAsync = async () => Complete(
            await boards.RequestHelpAsync(item.OrderBoardBalancingId, item.OrderId, Crate.PositionId)
                ? AskedForHelp
                : None),
        Refused = () =>
        {
            // Without a key the refused press stays silent.
            if (item.LocaKeyToUseForInactiveAskForHelpButtonFloatingText is { } key) Tell(key);
        },
    };

    /// <summary>From now on the next crate is pressed directly: a press on this panel would end with it.</summary>
    async Task PayAsync(OrderPaymentType payment)
    {
        outside.Active = false;
        // A visited island means that the order belongs to someone else, whose id has to go along
        // with the request.
        if (Get<IVisitOtherPlayerService>().Visited is { } island)
            await HelpFulfillOrderAsync(island.PlayerId, payment);
        else Finish(await boards.FulfillOrderAsync(
            item.OrderBoardBalancingId, item.OrderId, Crate.PositionId, payment, at.Position.Center));
    }

    async Task HelpFulfillOrderAsync(long ownerId, OrderPaymentType payment)
    {
        // Taken before the await, so that the catch below needs no lookup afterwards.
        var requests = Get<IPlayerRequests>();
        // The limit is checked before anything is sent. What LimitOf returns is also the text to
        // show, and null means that helping is still allowed.
        if (Get<VisitorHelp>().LimitOf(board) is { } limitReached)
        {
            texts.ShowText(at.Position.Center, limitReached);
            Complete(None);
            return;
        }

        try
        {
            var hasHelped = await boards.HelpFulfillOrderAsync(
                item.OrderBoardBalancingId, item.OrderId, Crate.PositionId, payment, ownerId, at.Position.Center);
            // The thanks come after the help has succeeded, because Thank reads how much helping
            // is left.
            if (hasHelped) Thank();
            Finish(hasHelped);
        }
        catch (NetworkException refusal) when (refusal.StatusCode
            is StatusCode.InvalidData or StatusCode.InvalidPositionId or StatusCode.InvalidOrderId)
        {
            // These three codes are told as coming too late. Other request failures go to
            // ShowRefusal, and an exception that is neither passes on to the caller.
            Tell("orders.help.tooLate");
            Complete(None);
        }
        catch (Exception trouble) when (trouble.IsRequestFailure())
        {
            requests.ShowRefusal(trouble);
            Complete(None);
        }
    }

    void Thank()
    {
        var counters = Get<IBalancingDataService>().Current.PlayerActionCounters;
        // A limit that is there now was reached by this very help, since it was checked before
        // sending. Otherwise the text tells how many helps remain, and without a counter for the
        // board nothing is said.
        if (Get<VisitorHelp>().LimitOf(board) is { } limit) Tell("orders.help.thanksForLast", limit);
        else if (counters.Find(board.ProvideOrderHelpActionCounterId) is { } helps)
            Tell("orders.help.thanks", Get<IPlayerActionCountersService>().GetRemainingActions(helps));
    }

    void Finish(bool isFulfilled) => Complete(isFulfilled ? OrderFulfilled : None);

    void Tell(string key, params LocalizerParams[] placeholders) =>
        texts.ShowText(at.Position.Center, LocalizerParams.CreateText(key, placeholders));
}
