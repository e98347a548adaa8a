/*
 * Shows how far one timer has run, as a bar that is worked out anew on each update from the timer
 * and the time service. The sign keeps no count of its own, so a changed timer shows at the next
 * update. The text above the bar is not set here; it is exposed for another system to fill.
 */
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Signs;

/// <summary>A pill that tells how long something still takes.</summary>
sealed class TimeSign : UiNode, IUpdated
{
    readonly TimerData timer;
    readonly ProgressBar progress = new() { Colors = Palette.Green, Width = 108, Height = 12, Seconds = 0 };

    public TimeSign(TimerData timer)
    {
        this.timer = timer;
        (Width, Height) = (210, 69);
        // Initialisers run before the constructor's body, so Text and progress already exist here.
        Children =
        [
            new Panel
            {
                Style = Plates.Pill, Margin = new(21, 6, 0, 6), BlocksPointer = false,
                Children =
                [
                    new Column
                    {
                        Align = Align.Center, Margin = new(33, 0, 0, 0),
                        Children =
                        [
                            Text,
                            progress,
                        ],
                    },
                ],
            },
            new IconView("time", 57) { AlignX = Align.Start, AlignY = Align.Center },
        ];
    }

    /// <summary>Written by <see cref="DisplayTimeSystem"/>.</summary>
    public Localizer Text { get; } =
        new() { Style = TextStyles.Number with { Size = 25 }, MaxLines = 1, MaxWidth = 132 };

    /// <summary>
    /// With 30 of 120 seconds left, the share is 1 - 30 / 120 = 0.75. The cast comes last, so that
    /// the difference of two large timestamps keeps its precision.
    /// </summary>
    public void Update(float delta) => progress.Share =
        (float)(1 - (timer.EndTimestamp - Get<ITimeService>().CurrentUtcTimestampDouble) / timer.DurationInSeconds);
}
