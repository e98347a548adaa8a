using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;

namespace Kestrel.Tidewood.Engine.Ui.Layout;

/// <summary>Children side by side.</summary>
public class Row : Line
{
    public Row() : base(Axis.Horizontal) { }
}

/// <summary>Children one below the other.</summary>
public class Column : Line
{
    public Column() : base(Axis.Vertical) { }
}

/// <summary>
/// Lays children out along one axis. Spare room goes to those that grow; if room is short, the longest shrink first.
/// </summary>
public abstract class Line(Axis axis) : UiNode
{
    readonly List<float> lengths = [];
    SlideAnimation? sliding;

    public float Spacing { get; set => Set(ref field, value); }

    /// <summary>How the children are aligned along the axis if none grows.</summary>
    public Align Gather { get; set => Set(ref field, value); } = Align.Start;

    /// <summary>Whether the children slide to their new places when one of them comes or goes.</summary>
    public bool Slides { init => sliding = value ? new() : null; }

    protected override Vector2 MeasureContent(Vector2 available)
    {
        FindLengths(available, growing: false);
        var length = 0f;
        var breadth = 0f;
        var index = 0;
        foreach (var child in Placed)
        {
            var room = axis.Vector(lengths[index++], axis.Across(available));
            length += axis.Along(room) + GapAfter(child, axis.Along(room));
            breadth = MathF.Max(breadth, axis.Across(child.MeasureWithMargin(room)));
        }
        return axis.Vector(MathF.Max(0, length - Spacing), breadth);
    }

    protected override void ArrangeContent(Rect content)
    {
        var spare = FindLengths(content.Size, growing: true);
        var at = Gather switch { Align.Center => spare / 2, Align.End => spare, _ => 0 };
        var index = 0;
        foreach (var child in Placed)
        {
            var length = lengths[index++];
            child.ArrangeWithMargin(new(
                content.Position + axis.Vector(at, 0), axis.Vector(length, axis.Across(content.Size))));
            at += length + GapAfter(child, length);
        }
        sliding?.Follow(Placed);
    }

    /// <summary>Computes the length of each child; returns the spare room, negative if room is short.</summary>
    float FindLengths(Vector2 room, bool growing)
    {
        lengths.Clear();
        var growth = 0f;
        foreach (var child in Placed)
        {
            var grows = growing && child.Grow > 0;
            lengths.Add(grows ? 0 : axis.Along(child.MeasureWithMargin(room)));
            if (grows) growth += child.Grow;
        }
        if (Spare(room) < 0) Shorten(-Spare(room), room);
        var spare = Spare(room);
        if (spare <= 0 || growth == 0) return spare;

        var index = 0;
        foreach (var child in Placed)
        {
            if (child.Grow > 0) lengths[index] = spare * child.Grow / growth;
            index++;
        }
        return 0;
    }

    float Spare(Vector2 room)
    {
        var taken = -Spacing;
        var index = 0;
        foreach (var child in Placed)
        {
            var length = lengths[index++];
            taken += length + GapAfter(child, length);
        }
        return axis.Along(room) - MathF.Max(0, taken);
    }

    /// <summary>What has nothing to show, such as an empty text, leaves no gap either.</summary>
    float GapAfter(UiNode child, float length) => length > 0 || child.Grow > 0 ? Spacing : 0;

    /// <summary>Cuts the longest to the length of the next one, then both, and so on. Fixed lengths stay.</summary>
    void Shorten(float excess, Vector2 room)
    {
        while (excess > .01f)
        {
            var longest = 0f;
            var next = 0f;
            var count = 0;
            var index = 0;
            foreach (var child in Placed)
            {
                var length = lengths[index++];
                if (HasFixedLength(child) || length < next) continue;
                if (length > longest) (longest, next, count) = (length, longest, 1);
                else if (length == longest) count++;
                else next = length;
            }
            if (longest == 0) return;
            var cut = MathF.Min(longest - next, excess / count);
            index = 0;
            foreach (var child in Placed)
            {
                if (!HasFixedLength(child) && lengths[index] == longest) lengths[index] -= cut;
                index++;
            }
            excess -= cut * count;
        }
        Tighten(room);
    }

    /// <summary>A text that has been broken into lines may need less than it was left.</summary>
    void Tighten(Vector2 room)
    {
        var index = 0;
        foreach (var child in Placed)
        {
            var length = axis.Along(child.MeasureWithMargin(axis.Vector(lengths[index], axis.Across(room))));
            if (!HasFixedLength(child)) lengths[index] = MathF.Min(lengths[index], length);
            index++;
        }
    }

    bool HasFixedLength(UiNode child) => (axis == Axis.Horizontal ? child.Width : child.Height) is not null;
}
