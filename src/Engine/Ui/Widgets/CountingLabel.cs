using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Text;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>A number that runs to its new value.</summary>
public sealed class CountingLabel : Label
{
    static readonly Property<CountingLabel, long> Number =
        new(label => label.shown, (label, number) => label.Show(number), Blend.Whole);

    long shown;

    public CountingLabel() => (Style, Text) = (TextStyles.Number, "0");

    /// <summary>How the number is written.</summary>
    public Func<long, RichText> Write { get; init; } = number => $"{number}";

    public float Seconds { get; init; } = .6f;

    public long Value
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            if (IsEnabled) Tween.Change(this, Number, value, Seconds);
            else Show(value);
        }
    }

    protected override void OnCreated() => Text = Write(shown);

    void Show(long number)
    {
        if (number == shown) return;
        shown = number;
        Text = Write(number);
    }
}
