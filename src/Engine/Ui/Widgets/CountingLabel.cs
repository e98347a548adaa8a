using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Text;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>A number that runs to its new value.</summary>
public sealed class CountingLabel : Label
{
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
            if (IsEnabled) Tween.Count(this, shown, value, Seconds, Show);
            else Show(value);
        }
    }

    protected override void OnCreated() => Show(shown);

    void Show(long number)
    {
        shown = number;
        Text = Write(number);
    }
}
