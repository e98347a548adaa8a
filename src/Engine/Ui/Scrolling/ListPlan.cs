namespace Kestrel.Tidewood.Engine.Ui.Scrolling;

/// <summary>Some entries of a list that lie side by side.</summary>
/// <param name="Lanes">How many would have room.</param>
readonly record struct ListLine(float Start, float Length, int First, int Count, int Lanes)
{
    public float End => Start + Length;
}

/// <summary>Where the entries of a list lie: in lines of one or more.</summary>
sealed class ListPlan(float spacing, int lanes)
{
    readonly List<ListLine> lines = [];
    readonly List<int> lineOf = [];

    public int Count => lineOf.Count;

    /// <summary>From the beginning of the first line to the end of the last one.</summary>
    public float Length => lines is [.., var last] ? last.End : 0;

    public ListLine LineOf(int index) => lines[lineOf[index]];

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

    /// <summary>The entries that reach into a stretch; none if <c>Last</c> is before <c>First</c>.</summary>
    public (int First, int Last) Within(float from, float to)
    {
        if (Count == 0) return (0, -1);
        var (first, last) = (LinesBefore(from), LinesBefore(to));
        if (first > 0 && lines[first - 1].End > from) first--;
        return (first < lines.Count ? lines[first].First : Count, last == 0 ? -1 : lines[last - 1].First + lines[last - 1].Count - 1);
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
