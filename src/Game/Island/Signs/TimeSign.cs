using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Island.Signs;

/// <summary>A pill that tells how long something still takes.</summary>
sealed class TimeSign : UiNode, IUpdated
{
    readonly TimerData timer;
    readonly ProgressBar progress = new() { Colors = Palette.Green, Width = 108, Height = 12, Seconds = 0 };

    public TimeSign(TimerData timer)
    {
        this.timer = timer;
        (Width, Height) = (195, 69);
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
                            new Countdown
                            {
                                EndTimestamp = (int)timer.EndTimestamp, Style = TextStyles.Number with { Size = 25 },
                            },
                            progress,
                        ],
                    },
                ],
            },
            new IconView("time", 57) { AlignX = Align.Start, AlignY = Align.Center },
        ];
    }

    public void Update(float delta) => progress.Share =
        (float)(1 - (timer.EndTimestamp - Get<ITimeService>().CurrentUtcTimestampDouble) / timer.DurationInSeconds);
}
