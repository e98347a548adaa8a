/*
 * Hands out space from a stack of shelves that together cover the whole height, in order of Y and
 * without holes between them. Take picks a shelf, cuts it to height if it is empty, and takes the
 * space from the left of a gap. Return gives the space back, joining it with touching gaps, and
 * then joins empty shelves so that tall rectangles fit again.
 */
namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>Allocates and frees rectangles within a large one, on shelves of similar height.</summary>
public sealed class ShelfPacker(int width, int height)
{
    const int Step = 8;

    /// <summary>
    /// Gaps are in no order, and End is exclusive.
    /// </summary>
    sealed record Shelf(int Y, int Height, List<(int Start, int End)> Free);

    readonly List<Shelf> shelves = [new(0, height, [(0, width)])];

    public bool IsEmpty => shelves is [var only] && IsFree(only);

    /// <summary>Where a rectangle can lie, or nothing if it doesn't fit any more.</summary>
    public (int X, int Y)? Take(int wantedWidth, int wantedHeight)
    {
        Shelf? best = null;
        // The lowest shelf that fits wins, which keeps tall ones for tall rectangles.
        foreach (var shelf in shelves)
            if (shelf.Height >= wantedHeight && (best is null || shelf.Height < best.Height)
                && GapFor(shelf, wantedWidth) >= 0)
                best = shelf;
        if (best is null) return null;
        // Heights are rounded up to steps of 8, so 13 gives (13 + 7) / 8 * 8 = 16 and similar
        // heights can share a shelf.
        if (IsFree(best)) best = Split(best, (wantedHeight + Step - 1) / Step * Step);

        var gap = GapFor(best, wantedWidth);
        var (start, end) = best.Free[gap];
        if (end - start == wantedWidth) best.Free.RemoveAt(gap);
        else best.Free[gap] = (start + wantedWidth, end);
        return (start, best.Y);
    }

    /// <summary>
    /// Needs the position that Take returned and the same width; a y at which no shelf starts
    /// throws.
    /// </summary>
    public void Return(int x, int y, int takenWidth)
    {
        var index = shelves.FindIndex(shelf => shelf.Y == y);
        var free = shelves[index].Free;
        var (start, end) = (x, x + takenWidth);
        if (free.FindIndex(gap => gap.End == start) is >= 0 and var before)
        {
            start = free[before].Start;
            free.RemoveAt(before);
        }
        if (free.FindIndex(gap => gap.Start == end) is >= 0 and var after)
        {
            end = free[after].End;
            free.RemoveAt(after);
        }
        free.Add((start, end));
        Join(index);
    }

    bool IsFree(Shelf shelf) => shelf.Free is [var all] && all == (0, width);

    static int GapFor(Shelf shelf, int wantedWidth) => shelf.Free.FindIndex(gap => gap.End - gap.Start >= wantedWidth);

    /// <summary>An empty shelf is cut to measure; the rest becomes a shelf of its own.</summary>
    Shelf Split(Shelf shelf, int shelfHeight)
    {
        // Rounding can ask for more than there is: 18 becomes 24 on a shelf of 20, which then
        // stays whole.
        if (shelfHeight >= shelf.Height) return shelf;
        var index = shelves.IndexOf(shelf);
        shelves.Insert(index + 1, new(shelf.Y + shelfHeight, shelf.Height - shelfHeight, [(0, width)]));
        return shelves[index] = shelf with { Height = shelfHeight };
    }

    void Join(int index)
    {
        if (!IsFree(shelves[index])) return;
        // The shelf below comes first, since merging with the one above moves the later indexes.
        if (index + 1 < shelves.Count && IsFree(shelves[index + 1])) Merge(index);
        if (index > 0 && IsFree(shelves[index - 1])) Merge(index - 1);
    }

    void Merge(int index)
    {
        shelves[index] = shelves[index] with { Height = shelves[index].Height + shelves[index + 1].Height };
        shelves.RemoveAt(index + 1);
    }
}
