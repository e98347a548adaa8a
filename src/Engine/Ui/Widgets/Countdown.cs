using System.Globalization;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Time;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>
/// The time that is left until a moment. The text is rewritten once a second, or as often as it changes.
/// </summary>
public class Countdown : Label, IUpdated
{
    ITimeService? time;
    int shown = -1;
    bool hasEnded, isStopped;

    /// <summary>Server time in seconds.</summary>
    public int EndTimestamp
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            hasEnded = false;
            Rewrite();
        }
    }

    /// <summary>How the time is written.</summary>
    public Func<TimeSpan, RichText> Write { get; set; } = left => left.ToString(
        left.Days > 0 ? @"d\.hh\:mm\:ss" : left.Hours > 0 ? @"h\:mm\:ss" : @"m\:ss", CultureInfo.InvariantCulture);

    /// <summary>Called once when no time is left, also if none was left from the start.</summary>
    public Action? Ended { get; set; }

    public int SecondsLeft =>
        (int)Math.Max(0, (long)EndTimestamp - (time ??= Get<ITimeService>()).CurrentUtcTimestampInt);

    /// <summary>It runs from the start; this sets a stopped one going again.</summary>
    public void StartTimerTextUpdates(int endTimestamp)
    {
        isStopped = false;
        EndTimestamp = endTimestamp;
        Rewrite();
    }

    /// <summary>The text keeps its last value.</summary>
    public void StopTimerTextUpdates() => isStopped = true;

    public void Update(float delta)
    {
        if (isStopped) return;
        var left = SecondsLeft;
        if (left != shown && left / SmallestUnit(left) != shown / SmallestUnit(left)) Rewrite();
        if (shown > 0 || hasEnded) return;
        hasEnded = true;
        Ended?.Invoke();
    }

    protected override void OnEnabled() => Rewrite();

    /// <summary>The seconds of the smallest unit that the text shows while so many are left.</summary>
    protected virtual int SmallestUnit(int secondsLeft) => 1;

    protected void Rewrite()
    {
        if (!IsEnabled) return;
        if (!isStopped || shown < 0) shown = SecondsLeft;
        Text = Write(TimeSpan.FromSeconds(shown));
    }
}
