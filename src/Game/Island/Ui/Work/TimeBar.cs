/*
 * A progress bar with a countdown on it, both running towards the same timer's end. Update sets
 * the bar from the clock, while OnCreated gives the countdown the function that writes its text in
 * the player's language.
 */
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.Work;

/// <summary>Fills up until a timer ends, and tells how long that still takes.</summary>
sealed class TimeBar : ProgressBar, IUpdated
{
    readonly TimerData timer;
    readonly Countdown left;

    public TimeBar(TimerData timer)
    {
        this.timer = timer;
        (Height, Colors, Seconds, TextStyle) = (45, Palette.Green, 0, TextStyles.On(Palette.Green, 27));
        Children = [left = new Countdown { EndTimestamp = (int)timer.EndTimestamp }];
    }

    public void Update(float delta)
    {
        var seconds = timer.EndTimestamp - Get<ITimeService>().CurrentUtcTimestampDouble;
        // A timer of 40 seconds with 10 left gives 1 - 10/40 = 0.75.
        Share = 1 - (float)(seconds / timer.DurationInSeconds);
    }

    /// <summary>
    /// The localization service is looked up at each writing and not kept.
    /// </summary>
    protected override void OnCreated() => left.Write = time =>
        Get<ILocalizationService>().Localize(LocalizerParams.CreateDurationTicking(time.TotalSeconds));
}
