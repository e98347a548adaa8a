/*
 * Each frame, Update compares the view's scroll and overflow and the bar's own length with what it
 * last showed, and sizes and places the knob anew if one of them differs. A press or drag goes the
 * other way: Follow turns the pointer's place into a share and sets it on the view. The knob isn't
 * moved there, but by an Update after the view's scroll has changed.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Ui.Scrolling;

/// <summary>Shows and changes the scroll position. Hidden while the whole content fits.</summary>
public sealed class ScrollBar : UiNode, IPressable, IDraggable, IUpdated
{
    const float Thickness = 18, ShortestKnob = 45;

    readonly ScrollView scrolled;
    readonly Panel knob = new()
    {
        AlignX = Align.Start, AlignY = Align.Start, Style = Plates.Filling(Palette.Orange), BlocksPointer = false,
    };
    (float Scroll, float Overflow, float Length) shown;

    public ScrollBar(ScrollView scrolled)
    {
        this.scrolled = scrolled;
        BlocksPointer = true;
        Children = [knob];
        if (scrolled.Direction == Axis.Horizontal)
        {
            Height = Thickness;
            Width = 528;
            AlignX = Align.Center;
        }
        else Width = Thickness;
    }

    float Length => scrolled.Direction.Along(Size);

    /// <summary>
    /// The visible part of the content as a part of the bar: length 400, window 300 and overflow
    /// 900 give 400 * 300 / 1200 = 100.
    /// </summary>
    float KnobLength => MathF.Max(ShortestKnob, Length * scrolled.Window / (scrolled.Window + scrolled.Overflow));

    public void Update(float delta)
    {
        if (shown == (scrolled.Scroll, scrolled.Overflow, Length)) return;
        shown = (scrolled.Scroll, scrolled.Overflow, Length);
        Opacity = scrolled.Overflow > 0 ? 1 : 0;
        var size = scrolled.Direction.Vector(KnobLength, Thickness);
        (knob.Width, knob.Height) = (size.X, size.Y);
        // The scroll can lie beyond the ends while it is dragged or springs back; the clamp keeps
        // the knob within the bar.
        var way = Math.Clamp(scrolled.ScrollShare, 0, 1) * (Length - KnobLength);
        knob.Position = new(scrolled.Direction.Vector(way, 0), 0);
    }

    public void OnPress(PointerEvent pointer) => Follow(pointer);

    public void OnRelease(PointerEvent pointer) { }

    public bool OnDragBegin(PointerEvent pointer) => true;

    public void OnDrag(PointerEvent pointer) => Follow(pointer);

    public void OnDragEnd(PointerEvent pointer) { }

    protected override Picture? Look(int width, int height) => new Plate(width, height, Plates.Groove);

    void Follow(PointerEvent pointer)
    {
        if (!scrolled.CanScroll) return;
        // Brings the knob's middle under the pointer: with length 400 and knob 100, a pointer at
        // 200 gives 150 / 300 = .5.
        var place = scrolled.Direction.Along(FromWindow(pointer.Position)) - KnobLength / 2;
        scrolled.ScrollShare = Math.Clamp(place / (Length - KnobLength), 0, 1);
    }
}
