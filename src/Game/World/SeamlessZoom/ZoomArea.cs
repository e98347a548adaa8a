using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;

namespace Kestrel.Tidewood.Game.World.SeamlessZoom;

/// <summary>One footprint in a <see cref="ZoomArea"/>, which changes it in place.</summary>
/// <param name="priority">Higher ones grow first and are kept in preference; a negative one is dropped.</param>
public sealed class ZoomObject(Footprint tiles, int priority)
{
    public Footprint Tiles { get; internal set; } = tiles;

    public int Priority => priority;

    public Entity DataEntity { get; init; }

    /// <summary>Its kind, for <see cref="MaxAmount"/>; -1 for none.</summary>
    public int BalancingId { get; init; } = -1;

    /// <summary>How many of its kind are kept, though never less than one; -1 for any number.</summary>
    public int MaxAmount { get; init; } = -1;

    public bool RemoveByScaling { get; internal set; }
}

/// <summary>
/// Grows all footprints on a grid, one line of cells at a time. Where there is no room it pushes neighbours aside, and
/// where that fails it drops the least important of those involved.
/// </summary>
public sealed class ZoomArea(int width, int height)
{
    static readonly ZoomObject Block = new(default, 0);

    readonly ZoomObject?[,] cells = new ZoomObject[width, height];
    readonly List<ZoomObject> objects = [], stuck = [];
    readonly HashSet<ZoomObject> pushed = [];
    Footprint[] blocked = [];

    public IReadOnlyList<ZoomObject> ZoomObjects => objects;

    public void Add(IEnumerable<ZoomObject> added) => objects.AddRange(added);

    /// <summary>What nothing may cover, instead of what was blocked before.</summary>
    public void AddBlockPositions(IEnumerable<Footprint> tiles) => blocked = [.. tiles];

    public void ClearObjects()
    {
        foreach (var item in objects) item.RemoveByScaling = false;
        objects.Clear();
    }

    /// <summary>Each object ends this many times as wide and as deep, or dropped.</summary>
    public void Scale(int scale)
    {
        Array.Clear(cells);
        foreach (var item in objects) Occupy(item.Tiles, item);
        foreach (var tiles in blocked) Occupy(tiles, Block);

        var counts = new Dictionary<int, int>();
        foreach (var item in objects.OrderByDescending(item => item.Priority))
        {
            if (item.RemoveByScaling) continue;
            var count = counts.GetValueOrDefault(item.BalancingId);
            var isOverCap = item is { BalancingId: >= 0, MaxAmount: >= 0 } && count >= Math.Max(item.MaxAmount, 1);
            if (isOverCap || item.Priority < 0) Drop(item);
            else Expand(item, scale);
            counts[item.BalancingId] = count + 1;
        }
    }

    void Expand(ZoomObject item, int scale)
    {
        var before = item.Tiles;
        while (!item.RemoveByScaling && item.Tiles.Width < before.Width * scale) ExpandAxis(item, new(1, 0));
        while (!item.RemoveByScaling && item.Tiles.Height < before.Height * scale) ExpandAxis(item, new(0, 1));
    }

    /// <summary>Adds one line or drops one object. Free room comes before pushing, the negative side first.</summary>
    void ExpandAxis(ZoomObject item, Step positive)
    {
        var negative = new Step(-positive.X, -positive.Y);
        stuck.Clear();
        if (ExpandSide(item, negative) || ExpandSide(item, positive)) return;
        if (ExpandSideMove(item, negative) || ExpandSideMove(item, positive)) return;
        stuck.Add(item);
        Drop(stuck.Aggregate((lowest, next) => next.Priority <= lowest.Priority ? next : lowest));
    }

    bool ExpandSide(ZoomObject item, Step step)
    {
        var line = Beside(item.Tiles, step);
        if (!IsInside(line)) return false;
        for (var x = line.X; x < line.X + line.Width; x++)
            for (var y = line.Y; y < line.Y + line.Height; y++)
                if (cells[x, y] is not null) return false;
        Grow(item, step);
        return true;
    }

    bool ExpandSideMove(ZoomObject item, Step step)
    {
        pushed.Clear();
        if (!CanClear(Beside(item.Tiles, step), step)) return false;
        foreach (var other in pushed) Vacate(other);
        foreach (var other in pushed)
        {
            other.Tiles = other.Tiles with { X = other.Tiles.X + step.X, Y = other.Tiles.Y + step.Y };
            Occupy(other.Tiles, other);
        }
        Grow(item, step);
        return true;
    }

    bool CanClear(Footprint line, Step step)
    {
        if (!IsInside(line)) return false;
        for (var x = line.X; x < line.X + line.Width; x++)
            for (var y = line.Y; y < line.Y + line.Height; y++)
                if (cells[x, y] is { } occupant && !CanMove(occupant, step)) return false;
        return true;
    }

    /// <summary>Collects all that would move with it, or else the chain that is stuck, from its far end.</summary>
    bool CanMove(ZoomObject item, Step step)
    {
        if (item == Block) return false;
        if (!pushed.Add(item) || CanClear(Beside(item.Tiles, step), step)) return true;
        stuck.Add(item);
        return false;
    }

    void Grow(ZoomObject item, Step step)
    {
        var tiles = item.Tiles;
        item.Tiles = new(tiles.X + Math.Min(step.X, 0), tiles.Y + Math.Min(step.Y, 0),
            tiles.Width + Math.Abs(step.X), tiles.Height + Math.Abs(step.Y));
        Occupy(item.Tiles, item);
    }

    void Drop(ZoomObject item)
    {
        item.RemoveByScaling = true;
        Vacate(item);
    }

    void Occupy(Footprint tiles, ZoomObject item)
    {
        for (var x = Math.Max(tiles.X, 0); x < Math.Min(tiles.X + tiles.Width, width); x++)
            for (var y = Math.Max(tiles.Y, 0); y < Math.Min(tiles.Y + tiles.Height, height); y++)
                cells[x, y] = item;
    }

    void Vacate(ZoomObject item)
    {
        var tiles = item.Tiles;
        for (var x = Math.Max(tiles.X, 0); x < Math.Min(tiles.X + tiles.Width, width); x++)
            for (var y = Math.Max(tiles.Y, 0); y < Math.Min(tiles.Y + tiles.Height, height); y++)
                if (cells[x, y] == item) cells[x, y] = null;
    }

    bool IsInside(Footprint tiles) =>
        tiles is { X: >= 0, Y: >= 0 } && tiles.X + tiles.Width <= width && tiles.Y + tiles.Height <= height;

    /// <summary>The line of cells that touches one side.</summary>
    static Footprint Beside(Footprint tiles, Step step) => step switch
    {
        { X: < 0 } => tiles with { X = tiles.X - 1, Width = 1 },
        { X: > 0 } => tiles with { X = tiles.X + tiles.Width, Width = 1 },
        { Y: < 0 } => tiles with { Y = tiles.Y - 1, Height = 1 },
        _ => tiles with { Y = tiles.Y + tiles.Height, Height = 1 },
    };

    readonly record struct Step(int X, int Y);
}
