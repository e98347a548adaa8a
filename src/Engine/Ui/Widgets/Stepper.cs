using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>Chooses a whole number with a minus and a plus. Held down, they go on by themselves.</summary>
public class Stepper : Row
{
    readonly RepeatingButton less, more;
    readonly Label number = new() { Style = TextStyles.Number, Width = 120 };
    long value, min, max = 99;

    public Stepper()
    {
        less = new(SignShape.Minus) { Action = () => Value -= Step };
        more = new(SignShape.Plus) { Action = () => Value += Step, MayRepeat = () => Value <= PauseAt - Step };
        Align = Align.Center;
        Spacing = 6;
        Children = [less, number, more];
    }

    public long Min { get => min; set => Limit(ref min, value); }
    public long Max { get => max; set => Limit(ref max, value); }
    public long Step { get; set; } = 1;

    /// <summary>A plus that is held stops here. Each new press goes one step beyond.</summary>
    public long PauseAt { get; set; } = long.MaxValue;

    public float NumberWidth { init => number.Width = value; }

    /// <summary>How the number is written.</summary>
    public Func<long, RichText> Write { get; init; } = number => $"{number}";

    /// <summary>Setting it notifies the listeners; <see cref="SetSilently"/> doesn't.</summary>
    public long Value
    {
        get => value;
        set
        {
            var before = this.value;
            SetSilently(value);
            if (this.value != before) Changed?.Invoke(this.value);
        }
    }

    public Action<long>? Changed { get; set; }

    public void SetSilently(long wanted)
    {
        value = Math.Clamp(wanted, Min, Math.Max(Min, Max));
        number.Text = Write(value);
        less.IsAvailable = value > Min;
        more.IsAvailable = value < Max;
    }

    /// <summary>Changes both bounds and the value in one step.</summary>
    public void SetRange(long newMin, long newMax, long newValue)
    {
        (min, max) = (newMin, newMax);
        Value = newValue;
    }

    protected override void OnCreated() => SetSilently(value);

    void Limit(ref long limit, long wanted)
    {
        limit = wanted;
        if (IsEnabled) Value = value;
    }
}
