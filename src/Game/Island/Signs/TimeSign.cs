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
sealed class TimeSign(TimerData timer) : UiNode, IUpdated
{
    const float BarWidth = 108, BarHeight = 12;

    readonly Localizer time = new() { Style = TextStyles.Number with { Size = 25 } };
    readonly Panel done = new()
    {
        Height = BarHeight, AlignX = Align.Start, BlocksPointer = false,
        Style = new(Palette.Green, BarHeight / 2) { Outline = 0, Shadow = 0 },
    };
    int shown = -1;

    public void Update(float delta)
    {
        var left = (int)Math.Ceiling(Math.Max(0, timer.EndTimestamp - Get<ITimeService>().CurrentUtcTimestampDouble));
        if (left == shown) return;
        shown = left;
        time.Shows = LocalizerParams.CreateDurationTicking(left);
        done.Width = BarWidth * (float)Math.Clamp(1 - left / timer.DurationInSeconds, .1, 1);
    }

    protected override void OnCreated()
    {
        (Width, Height) = (210, 75);
        Add(new Panel
        {
            Width = 180, Height = 57, AlignX = Align.End, AlignY = Align.Center, BlocksPointer = false, Style = new(Palette.Cream, 28),
            Children =
            [
                new Column
                {
                    Align = Align.Center, Margin = new(30, 0, 0, 0), Spacing = 1,
                    Children =
                    [
                        time,
                        new Panel
                        {
                            Width = BarWidth, Height = BarHeight, BlocksPointer = false, AlignX = Align.Center,
                            Style = new(Palette.Groove, BarHeight / 2) { Outline = 0, Shadow = 0 }, Children = [done],
                        },
                    ],
                },
            ],
        });
        Add(new IconView("time", 60) { AlignX = Align.Start, AlignY = Align.Center });
    }
}
