/*
 * Asks whether the ship should sail now, and shows the reward steps its load has reached.
 * OnCreated lays out the parts, and OnEnabled chooses texts and colours by whether all rewards are
 * reached. Sending awaits the callback it was given and then closes the dialog; staying, or an
 * event that the board is no longer available, closes it too. Each of these ends in
 * CompleteWithDefault, so the result does not tell the caller whether the ship has left.
 */
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Services.Tracking;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.OrderBoards.Ui.Vehicles;

/// <summary>Shows what the ship would pay now. It stays until the ship has sailed.</summary>
sealed class ShipSendDialog(OrderboardSlotType type, OrderBoardParam board, Func<Task> sendAsync) : View<bool>
{
    /// <summary>
    /// With no row lamps to compare there is never a flight source, so reached steps are lit at
    /// once.
    /// </summary>
    readonly ShipRewardDisplays rewards = new([]) { Height = 360 };
    readonly Localizer header = new() { Style = TextStyles.Heading }, sendText = new(), stayText = new();
    readonly Button send = new() { Icon = "anchor", MinWidth = 330 };

    protected override void OnCreated()
    {
        send.Label = sendText;
        send.ActionAsync = SendAsync;
        // Decided once from the board passed in: only a ship without any filled crate is tracked
        // as sent empty.
        if (!board.IsAnyOrderPositionFulfilled())
            send.Add(new DialogButtonTrackingHandler(TrackingDialogSpecialCaseActionType.SendEmptyShip));
        // Worked out once, with the buffs active when the dialog is created.
        var away = LocalizerParams.CreateDurationFixed(
            type.BuffedWait(type.Orders.Cooldown, Get<IBuffService>().Active.Current));
        Add(new DialogFrame
        {
            Icon = "ship", Title = new Localizer("orders.ship.send"), Width = 960,
            Children =
            [
                header, rewards,
                new Localizer("orders.ship.away", away) { Style = TextStyles.Soft },
                new Row
                {
                    Spacing = 24, Gather = Align.Center,
                    Children = [new Button { Label = stayText, MinWidth = 300, Action = CompleteWithDefault }, send],
                },
            ],
        });
    }

    protected override void OnEnabled()
    {
        Listen<OrderAvailabilityChangedEvent>(change =>
        {
            if (change.OrderBoardBalancingId == board.BalancingId && !change.IsAvailable) CompleteWithDefault();
        });
        var allRewarded = rewards.SetupCurrentRewards(board);
        header.Shows = LocalizerParams.CreateText(allRewarded ? "orders.ship.complete" : "orders.ship.incomplete");
        sendText.Shows = LocalizerParams.CreateText(allRewarded ? "orders.ship.send" : "orders.ship.sendAnyway");
        stayText.Shows = LocalizerParams.CreateText(allRewarded ? "orders.ship.notYet" : "orders.ship.keepLoading");
        send.Colors = allRewarded ? Palette.Green : Palette.Orange;
        if (allRewarded)
            Tween.Value(send, 0, .3f, .6f, flash => send.FlashAmount = flash, Ease.InOutSine)
                .Repeat(backAndForth: true);
    }

    async Task SendAsync()
    {
        // Turned off before the await, so a second press does not send again while the first is
        // running. It is not turned on again, because the dialog closes afterwards.
        send.IsAvailable = false;
        // Runs when the method is left, so the dialog closes even if sending throws.
        using var _ = new DisposeAction(CompleteWithDefault);
        await sendAsync();
    }
}
