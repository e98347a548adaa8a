/*
 * A progress bar that works out its share anew from the clock and the timer's end in each Update.
 * It adds up no deltas, so skipped frames can't make it drift.
 */
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Displays;

namespace Kestrel.Tidewood.Game.Island.Ui.Work;

/// <summary>Fills up until a building's timer ends, and tells how long that still takes.</summary>
sealed class ProductionTimeDisplay : ProgressBar, IUpdated
{
    readonly TimerData timer;

    public ProductionTimeDisplay(TimerData timer)
    {
        this.timer = timer;
        Height = 45;
        Colors = Palette.Green;
        Seconds = 0;
        TextStyle = TextStyles.On(Palette.Green, 27);
        Add(new TimerDisplay { EndTimestamp = (int)timer.EndTimestamp });
    }

    public void Update(float delta)
    {
        var seconds = timer.EndTimestamp - Get<ITimeService>().CurrentUtcTimestampDouble;
        // With 25 of 100 seconds left this is 1 - 0.25 = 0.75. Past the end the seconds turn
        // negative and the result exceeds 1.
        Share = 1 - (float)(seconds / timer.DurationInSeconds);
    }
}
