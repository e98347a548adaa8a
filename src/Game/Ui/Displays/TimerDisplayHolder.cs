using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Ui.Displays;

/// <summary>
/// The time that is left, on a small plate with a clock. It turns red near the end, and is gone after it.
/// </summary>
public sealed class TimerDisplayHolder : UiNode, IUpdated
{
    static readonly TextStyle WarningText = TextStyles.On(Palette.Red, 31);
    static readonly Tint WarningClock = new(Palette.Orange.Top);

    readonly TimerDisplay text = new() { Style = TextStyles.Number, Margin = new(0, 0, 9, 0) };
    readonly IconView clock = new("clock", 42);
    readonly Panel plate;
    bool isWarning, hasEnded;

    public TimerDisplayHolder() => plate = Add(new Panel
    {
        Style = Plates.Pill, Height = 57, Padding = new(15, 3), BlocksPointer = false,
        Children = [new Row { Spacing = 9, Gather = Align.Center, Children = [clock, text] }],
    });

    /// <summary>Server time in seconds; 0 or less counts as expired.</summary>
    public int EndTimestamp { get => text.EndTimestamp; set => UpdateTimerDisplay(value); }

    public bool HideAfterTimerIsExpired { get; init; } = true;

    /// <summary>Without its text it is only the clock.</summary>
    public bool ShowTimeText { init => text.Active = value; }

    /// <summary>Seconds before the end from which it warns; 0 for never.</summary>
    public int WarnsFrom { get; init; } = 600;

    /// <summary>Called once when no time is left, also if none was left from the start.</summary>
    public Action? Ended { get; set; }

    public bool IsShowingTimer => plate.IsEnabled;

    int Now => Get<ITimeService>().CurrentUtcTimestampInt;

    public void UpdateTimerDisplay(int endTimestamp)
    {
        hasEnded &= endTimestamp == EndTimestamp;
        text.StartTimerTextUpdates(endTimestamp);
        if (IsEnabled) Show();
    }

    /// <summary>The text stands still until the next <see cref="UpdateTimerDisplay"/>.</summary>
    public void StopTimerUpdates() => text.StopTimerTextUpdates();

    public void Update(float delta)
    {
        Show();
        if (hasEnded || Now < EndTimestamp) return;
        hasEnded = true;
        Ended?.Invoke();
    }

    protected override void OnEnabled() => Show();

    void Show()
    {
        var left = (long)EndTimestamp - Now;
        plate.Active = !HideAfterTimerIsExpired || EndTimestamp > 0 && left >= 0;
        var warns = WarnsFrom > 0 && left <= WarnsFrom;
        if (warns == isWarning) return;
        isWarning = warns;
        plate.Style = warns ? Plates.Alert : Plates.Pill;
        clock.Tint = warns ? WarningClock : Tint.None;
        text.Style = warns ? WarningText : TextStyles.Number;
    }
}
