using System.Numerics;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;

namespace Kestrel.Tidewood.Engine.Ui.Scrolling;

/// <summary>Where the entries of a list lie: in lines of one or more, side by side in lanes.</summary>
sealed class ListLayout(Axis direction, float breadth, float spacing, int lanes)
{
    readonly List<Line> lines = [];
    readonly List<int> lineOf = [];

    readonly record struct Line(float Start, float Length, int First, int Count, int Lanes)
    {
        public float End => Start + Length;
    }

    public int Count => lineOf.Count;

    /// <summary>From the beginning of the first line to the end of the last one.</summary>
    public float Length => lines is [.., var last] ? last.End : 0;

    /// <summary>Where the first entry begins.</summary>
    public Vector2 Corner { get; set; }

    float Before => direction.Along(Corner);

    public float LaneBreadth(int count) => (breadth - spacing * (count - 1)) / count;

    /// <summary>Puts the next entry beside the one before it, or into a new line.</summary>
    public void Add(float length, bool fillsLine)
    {
        var share = fillsLine ? 1 : lanes;
        if (lines is [.., var line] && line.Lanes == share && line.Count < share)
            lines[^1] = line with { Length = MathF.Max(line.Length, length), Count = line.Count + 1 };
        else
            lines.Add(new(lines.Count == 0 ? 0 : Length + spacing, length, Count, 1, share));
        lineOf.Add(lines.Count - 1);
    }

    public float LengthOf(int index) => lines[lineOf[index]].Length;

    public Rect PlaceOf(int index)
    {
        var line = lines[lineOf[index]];
        var across = LaneBreadth(line.Lanes);
        return new(Corner + direction.Vector(line.Start, (index - line.First) * (across + spacing)),
            direction.Vector(line.Length, across));
    }

    /// <summary>A point of an entry, along the list: 0 its beginning, 1 its end.</summary>
    public float PointOf(int index, float share)
    {
        var line = lines[lineOf[index]];
        return Before + line.Start + line.Length * share;
    }

    /// <summary>The entries that reach into a stretch; the last one is before the first if there are none.</summary>
    public (int First, int Last) Within(float from, float to)
    {
        var (first, last) = (LinesBefore(from - Before), LinesBefore(to - Before));
        if (first > 0 && lines[first - 1].End > from - Before) first--;
        return (first < lines.Count ? lines[first].First : Count,
            last == 0 ? -1 : lines[last - 1].First + lines[last - 1].Count - 1);
    }

    /// <summary>How many lines begin before a place.</summary>
    int LinesBefore(float place)
    {
        var (low, high) = (0, lines.Count);
        while (low < high)
        {
            var middle = (low + high) / 2;
            if (lines[middle].Start < place) low = middle + 1;
            else high = middle;
        }
        return low;
    }
}
