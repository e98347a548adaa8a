namespace Kestrel.Tidewood.Engine.Entities.Storage;

/// <summary>A list that may be appended to during enumeration, but is not reused meanwhile.</summary>
sealed class Snapshot
{
    Entity[] items = [];
    int[]? neighbours;

    public int Count { get; private set; }

    public int Enumerators { get; set; }

    public ReadOnlySpan<Entity> Entities => items.AsSpan(0, Count);

    public void Add(Entity entity)
    {
        if (Count == items.Length) Array.Resize(ref items, Math.Max(4, Count * 2));
        items[Count++] = entity;
        neighbours = null;
    }

    public void Clear()
    {
        Count = 0;
        neighbours = null;
    }

    /// <summary>How many entities from here on have consecutive indices.</summary>
    public int ConsecutiveCount(int at) => at < Count ? (neighbours ??= CountNeighbours())[at] : 0;

    int[] CountNeighbours()
    {
        var counts = new int[Count];
        for (var at = Count - 1; at >= 0; at--)
        {
            var isNear = at + 1 < Count && PagedArray.AreNeighbours(items[at].Index, items[at + 1].Index);
            counts[at] = isNear ? counts[at + 1] + 1 : 1;
        }
        return counts;
    }
}
