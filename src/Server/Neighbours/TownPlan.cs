using System.Numerics;
using Kestrel.Tidewood.Design.Island;

namespace Kestrel.Tidewood.Server.Neighbours;

/// <summary>
/// The streets of one ground and what is free between them. Parallel streets branch off one avenue; buildings line them
/// with a tile to spare at each side, and a street is paved as far as somebody lives on it.
/// </summary>
sealed class TownPlan
{
    /// <summary>A street, a row of houses, their gardens, and the next street's houses.</summary>
    const int StreetSpacing = 8;

    readonly BuildingGroundImmutableData layout;
    readonly (int X, int Y) centre;
    readonly bool isTurned;
    readonly HashSet<(int X, int Y)> land = [], built = [], decorated = [];

    public TownPlan(BuildingGroundImmutableData layout, IEnumerable<int> firstExpansions, Random random)
    {
        this.layout = layout;
        foreach (var expansion in firstExpansions)
            Open(expansion);
        centre = ((int)land.Average(tile => tile.X) + random.Next(-3, 4),
            (int)land.Average(tile => tile.Y) + random.Next(-3, 4));
        isTurned = random.Next(2) == 0;
    }

    public List<int> Expansions { get; } = [];
    public HashSet<(int X, int Y)> Paved { get; } = [];

    /// <summary>A point at that distance from the centre, in the direction of the angle.</summary>
    public Vector2 Around(float angle, float distance) =>
        new Vector2(centre.X, centre.Y) + distance * new Vector2(MathF.Cos(angle), MathF.Sin(angle));

    public void Open(int expansion)
    {
        Expansions.Add(expansion);
        var (x, y) = layout.ExpansionIdToOriginGridPosition(expansion);
        land.UnionWith(new Footprint(x, y, layout.ExpansionWidth, layout.ExpansionHeight).Tiles()
            .Where(tile => layout.AreTilesFree(new(tile.X, tile.Y, 1, 1), Expansions, [])));
    }

    /// <summary>The free plot on a street that is nearest to the point; null if there is none.</summary>
    public Footprint? Build(int width, int height, Vector2 near)
    {
        foreach (var (x, y) in LandBy(tile => Vector2.DistanceSquared(new(tile.X + 1, tile.Y + 1), near)))
        {
            var plot = new Footprint(x, y, width, height);
            var spaced = isTurned
                ? plot with { Y = y - 1, Height = height + 2 }
                : plot with { X = x - 1, Width = width + 2 };
            if (Doorstep(plot) is not { } doorstep || !IsFree(plot) || spaced.Tiles().Any(built.Contains))
                continue;
            built.UnionWith(plot.Tiles());
            PaveTo(doorstep);
            return plot;
        }
        return null;
    }

    /// <summary>The free spot nearest to the point that touches no other decoration.</summary>
    public Footprint? Decorate(int width, int height, Vector2 near)
    {
        foreach (var (x, y) in LandBy(tile => Vector2.DistanceSquared(new(tile.X, tile.Y), near)))
        {
            var spot = new Footprint(x, y, width, height);
            if (!IsFree(spot) || new Footprint(x - 1, y - 1, width + 2, height + 2).Tiles().Any(decorated.Contains))
                continue;
            decorated.UnionWith(spot.Tiles());
            return spot;
        }
        return null;
    }

    /// <summary>The nearest first. Sorts only as far as it is read, which is seldom far.</summary>
    IEnumerable<(int X, int Y)> LandBy(Func<(int X, int Y), float> distance)
    {
        var tiles = new PriorityQueue<(int X, int Y), (float Distance, int Place)>(
            land.Select((tile, place) => (tile, (distance(tile), place))));
        while (tiles.TryDequeue(out var tile, out _))
            yield return tile;
    }

    bool IsFree(Footprint plot) => plot.Tiles().All(tile =>
        land.Contains(tile) && !built.Contains(tile) && Along(tile) != 0 && Across(tile) % StreetSpacing != 0);

    /// <summary>The tile of a street before the plot's middle, if it lies on one.</summary>
    (int X, int Y)? Doorstep(Footprint plot)
    {
        var (x, y) = (plot.X + plot.Width / 2, plot.Y + plot.Height / 2);
        (int X, int Y)[] sides = isTurned ? [(plot.X - 1, y), (plot.Right, y)] : [(x, plot.Y - 1), (x, plot.Top)];
        foreach (var side in sides)
            if (Across(side) % StreetSpacing == 0 && land.Contains(side))
                return side;
        return null;
    }

    void PaveTo((int X, int Y) doorstep)
    {
        var (along, across) = (Along(doorstep), Across(doorstep));
        for (; along != 0; along -= Math.Sign(along))
            Pave(along, across);
        for (; across != 0; across -= Math.Sign(across))
            Pave(0, across);
        Pave(0, 0);
    }

    void Pave(int along, int across)
    {
        var tile = isTurned ? (centre.X + across, centre.Y + along) : (centre.X + along, centre.Y + across);
        if (land.Contains(tile))
            Paved.Add(tile);
    }

    /// <summary>The distance from the avenue.</summary>
    int Along((int X, int Y) tile) => isTurned ? tile.Y - centre.Y : tile.X - centre.X;

    /// <summary>The distance from the main street.</summary>
    int Across((int X, int Y) tile) => isTurned ? tile.X - centre.X : tile.Y - centre.Y;
}
