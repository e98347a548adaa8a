using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Pointer;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>Chooses a number: by dragging the knob, or by a press beside it.</summary>
public sealed class Slider : UiNode, IPressable, IDraggable
{
    const float KnobSize = 66, BarHeight = 30;

    readonly ProgressBar bar = new() { Height = BarHeight, Margin = new((KnobSize - BarHeight) / 2, 0), Seconds = 0 };
    readonly Panel knob = new()
    {
        Width = KnobSize, Height = KnobSize, AlignX = Align.Start, Style = Plates.Button(Palette.Orange),
    };

    double value;

    public Slider()
    {
        Height = KnobSize;
        AlignY = Align.Center;
        BlocksPointer = true;
        Children = [bar, knob];
    }

    public double Min { get; init; }

    public double Max { get; init; } = 1;

    /// <summary>The distance between two values; 0 allows any.</summary>
    public double Step { get; init; }

    /// <summary>Setting it notifies the listeners; <see cref="SetSilently"/> doesn't.</summary>
    public double Value
    {
        get => value;
        set
        {
            var before = this.value;
            SetSilently(value);
            if (this.value != before) Changed?.Invoke(this.value);
        }
    }

    /// <summary>Called with each new value, also during a drag.</summary>
    public Action<double>? Changed { get; set; }

    public void SetSilently(double wanted)
    {
        var steps = Step > 0 ? Math.Round((wanted - Min) / Step) * Step + Min : wanted;
        value = Math.Clamp(steps, Min, Math.Max(Min, Max));
        Show();
    }

    public void OnPress(PointerEvent pointer) => Follow(pointer);

    public void OnRelease(PointerEvent pointer) { }

    /// <summary>The press has moved the knob already, so a list around it never gets the drag.</summary>
    public bool OnDragBegin(PointerEvent pointer) => true;

    public void OnDrag(PointerEvent pointer) => Follow(pointer);

    public void OnDragEnd(PointerEvent pointer) { }

    protected override void ArrangeContent(Rect content)
    {
        base.ArrangeContent(content);
        Show();
    }

    void Follow(PointerEvent pointer) =>
        Value = Min + (Max - Min) * ((FromWindow(pointer.Position).X - KnobSize / 2) / (Size.X - KnobSize));

    void Show()
    {
        bar.Share = Max > Min ? (float)((value - Min) / (Max - Min)) : 1;
        knob.Position = new(bar.Share * (Size.X - KnobSize), 0, 0);
    }
}
