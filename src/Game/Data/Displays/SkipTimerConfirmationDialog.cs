/*
 * Asks for a yes or no with a picture, a countdown, a text and a button that pays. A press on the
 * button runs Complete(true); the end of the countdown runs CompleteWithDefault, and the default
 * of a bool is false. The type of waiting time chooses the picture and the text.
 */
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Displays;

/// <summary>
/// Asks whether the player wants to pay instead of waiting. When the waiting is over, so is the question.
/// </summary>
public sealed class SkipTimerConfirmationDialog : View<bool>
{
    /// <summary>
    /// Countdown and button get the same end, so the price falls with the time on show. AsksFirst
    /// has to be off here: a SkipButton that asks opens this very dialog, and a press would lead to
    /// another question instead of an answer.
    /// </summary>
    public SkipTimerConfirmationDialog(SkipTimerType type, int endTimestamp) => Children =
    [
        new DialogFrame
        {
            MinWidth = 780, MaxWidth = 960, Icon = "clock", Title = new Localizer("skip.title"),
            Children =
            [
                new IconView(IconOf(type), 150),
                new TimerDisplayHolder
                {
                    EndTimestamp = endTimestamp, Ended = CompleteWithDefault, AlignX = Align.Center,
                },
                new Localizer(TextOf(type)) { Margin = new(45, 9) },
                new SkipButton(type, endTimestamp)
                {
                    AsksFirst = false, MinWidth = 300, AlignX = Align.Center, Action = () => Complete(true),
                    Components = [new UiElementRegisterer(UiElementType.SkipTimerConfirmationDialogSkipButton)],
                },
            ],
        },
    ];

    static string TextOf(SkipTimerType type) => type == SkipTimerType.DailyDealRefresh ? "skip.deals" : "skip.text";

    /// <summary>
    /// Unknown and Construction have no arm of their own and share the last picture, as would a new
    /// type until it gets one.
    /// </summary>
    static string IconOf(SkipTimerType type) => type switch
    {
        SkipTimerType.Upgrade => "up",
        SkipTimerType.Production => "hourglass",
        SkipTimerType.MarketOrderBoardCooldown => "truck",
        SkipTimerType.PlaneOrderBoardCooldown => "plane",
        SkipTimerType.ShipOrderBoardCooldown => "ship",
        SkipTimerType.DailyDealRefresh => "stall",
        SkipTimerType.CruiseShipCooldown => "cruise-ship",
        SkipTimerType.SpawnSystemCooldown => "painted-egg",
        _ => "construction",
    };
}
