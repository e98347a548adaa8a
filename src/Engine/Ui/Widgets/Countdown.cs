using System.Globalization;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Time;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>
/// The time that is left until a moment. It writes itself anew once a second, and nothing else with it.
/// </summary>
public class Countdown : Label, IUpdated
{
    ITimeService? time;
    int shown = -1;

    /// <summary>Server time in seconds.</summary>
    public int EndTimestamp
    {
        get;
        set => (field, shown) = (value, -1);
    }

    /// <summary>How the time is written.</summary>
    public Func<TimeSpan, RichText> Write { get; set; } = left =>
        left.ToString(left.TotalHours >= 1 ? @"h\:mm\:ss" : @"m\:ss", CultureInfo.InvariantCulture);

    /// <summary>Called once when no time is left.</summary>
    public Action? Ended { get; set; }

    public int SecondsLeft => Math.Max(0, EndTimestamp - (time ??= Get<ITimeService>()).CurrentUtcTimestampInt);

    protected override void OnEnabled() => Update(0);

    public void Update(float delta)
    {
        var left = SecondsLeft;
        if (left == shown) return;
        var hasEnded = left == 0 && shown > 0;
        shown = left;
        Text = Write(TimeSpan.FromSeconds(left));
        if (hasEnded) Ended?.Invoke();
    }
}
