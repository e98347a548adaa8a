using System.Numerics;
using Kestrel.Tidewood.Design.Island;

namespace Kestrel.Tidewood.Design;

/// <summary>
/// The streets of one ground and what is free between them. Parallel streets branch off one avenue; buildings line them
/// with a tile to spare at each side, and a street is paved as far as somebody lives on it.
/// </summary>
public sealed class TownPlan
{
    /// <summary>A street, a row of houses, their gardens, and the next street's houses.</summary>
    const int StreetSpacing = 8;

    readonly BuildingGroundImmutableData layout;
    readonly (int X, int Y) centre;
    readonly bool isTurned;

    /// <summary>Whether there is a paved way to each building, wherever the land has gaps.</summary>
    readonly bool staysTogether;

    readonly HashSet<(int X, int Y)> land = [], built = [], entrances = [], decorated = [];

    /// <summary>Founds a town somewhere in the middle.</summary>
    public TownPlan(BuildingGroundImmutableData layout, IEnumerable<int> firstExpansions, Random random)
        : this(layout, firstExpansions)
    {
        centre = (centre.X + random.Next(-3, 4), centre.Y + random.Next(-3, 4));
        isTurned = random.Next(2) == 0;
    }

    /// <summary>Goes on with a town that has begun: the avenue starts where most of its paths meet.</summary>
    public TownPlan(
        BuildingGroundImmutableData layout, IEnumerable<int> expansions,
        IEnumerable<Footprint> paths, IEnumerable<Footprint> buildings) : this(layout, expansions)
    {
        staysTogether = true;
        Paved.UnionWith(paths.SelectMany(path => path.Tiles()));
        foreach (var building in buildings)
            Settle(building);
        centre = Paved.DefaultIfEmpty(centre)
            .MaxBy(tile => (Paved.Count(other => Distance(tile, other) == 1), -Distance(tile, centre)));
        // A fountain on the avenue stands in a square, so that there is a way around it.
        foreach (var building in buildings.Where(each => each.Tiles().Any(tile => Along(tile) == 0)))
            Pave(building.WithBorder().Tiles());
    }

    TownPlan(BuildingGroundImmutableData layout, IEnumerable<int> expansions)
    {
        this.layout = layout;
        foreach (var expansion in expansions)
            Open(expansion);
        centre = ((int)land.Average(tile => tile.X), (int)land.Average(tile => tile.Y));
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
    /// <param name="entersFromStreet">Whether its entrance, which is on the upper side, must be on the street.</param>
    public Footprint? Build(int width, int height, Vector2 near, bool entersFromStreet = false)
    {
        if (Nearest(width, height, near - Vector2.One, Fits) is not { } found)
            return null;
        var way = Way(found, Doorstep(found)!.Value)!;
        Settle(found);
        Pave(way);
        return found;

        bool Fits(Footprint plot)
        {
            var spaced = isTurned
                ? plot with { Y = plot.Y - 1, Height = height + 2 }
                : plot with { X = plot.X - 1, Width = width + 2 };
            return Doorstep(plot) is { } doorstep && (!entersFromStreet || doorstep == Entrance(plot))
                && IsFree(plot) && !built.Overlaps(spaced.Tiles())
                && Way(plot, doorstep) != null;
        }
    }

    /// <summary>
    /// The free spot nearest to the point that touches no other decoration. It lies near houses or streets and blocks
    /// no door and no alley, so that people get everywhere and open land stays open.
    /// </summary>
    public Footprint? Decorate(int width, int height, Vector2 near)
    {
        if (Nearest(width, height, near, Fits) is not { } found)
            return null;
        decorated.UnionWith(found.Tiles());
        return found;

        bool Fits(Footprint spot)
        {
            var around = spot.WithBorder();
            return IsFree(spot) && !IsAlley(spot) && !entrances.Overlaps(spot.Tiles())
                && !decorated.Overlaps(around.Tiles())
                && (built.Overlaps(around.Tiles()) || Paved.Overlaps(around.Tiles()));
        }

        bool IsAlley(Footprint spot) => isTurned
            ? built.Contains((spot.X, spot.Y - 1)) && built.Contains((spot.X, spot.Top))
            : built.Contains((spot.X - 1, spot.Y)) && built.Contains((spot.Right, spot.Y));
    }

    void Settle(Footprint building)
    {
        built.UnionWith(building.Tiles());
        entrances.Add(Entrance(building));
    }

    static (int X, int Y) Entrance(Footprint building) => (building.X + building.Width / 2, building.Top);

    /// <summary>Of the places that fit, the one whose first corner is nearest to the point.</summary>
    Footprint? Nearest(int width, int height, Vector2 near, Func<Footprint, bool> fits)
    {
        (Footprint? Place, float Distance) best = (null, float.MaxValue);
        foreach (var (x, y) in land)
        {
            var distance = Vector2.DistanceSquared(new(x, y), near);
            if (distance < best.Distance && fits(new(x, y, width, height)))
                best = (new(x, y, width, height), distance);
        }
        return best.Place;
    }

    bool IsFree(Footprint plot)
    {
        for (var x = plot.X; x < plot.Right; x++)
            for (var y = plot.Y; y < plot.Top; y++)
                if (!IsFree((x, y)))
                    return false;
        return true;
    }

    bool IsFree((int X, int Y) tile) =>
        Along(tile) != 0 && Across(tile) % StreetSpacing != 0 && land.Contains(tile)
        && !built.Contains(tile) && !Paved.Contains(tile);

    /// <summary>The tile of a street before the plot's middle, if it lies on one.</summary>
    (int X, int Y)? Doorstep(Footprint plot)
    {
        var (x, y) = (plot.X + plot.Width / 2, plot.Y + plot.Height / 2);
        ReadOnlySpan<(int X, int Y)> sides =
            isTurned ? [(plot.X - 1, y), (plot.Right, y)] : [(x, plot.Y - 1), (x, plot.Top)];
        foreach (var side in sides)
            if (Across(side) % StreetSpacing == 0 && land.Contains(side))
                return side;
        return null;
    }

    /// <summary>Along the streets, or over free land if those have gaps; null if there is none.</summary>
    IEnumerable<(int X, int Y)>? Way(Footprint plot, (int X, int Y) doorstep)
    {
        if (!staysTogether || WayToCentre(doorstep).All(land.Contains))
            return WayToCentre(doorstep);

        var isPlot = plot.Tiles().ToHashSet();
        var before = new Dictionary<(int X, int Y), (int X, int Y)> { [doorstep] = doorstep };
        var next = new Queue<(int X, int Y)>([doorstep]);
        while (next.TryDequeue(out var tile))
        {
            if (Paved.Contains(tile))
                return Back(tile);
            foreach (var (x, y) in new[] { (0, -1), (0, 1), (-1, 0), (1, 0) })
            {
                var neighbour = (tile.X + x, tile.Y + y);
                if (land.Contains(neighbour) && !built.Contains(neighbour) && !isPlot.Contains(neighbour)
                    && before.TryAdd(neighbour, tile))
                    next.Enqueue(neighbour);
            }
        }
        return null;

        IEnumerable<(int X, int Y)> Back((int X, int Y) tile)
        {
            for (; tile != doorstep; tile = before[tile])
                yield return tile;
            yield return doorstep;
        }
    }

    /// <summary>From there along the street, then along the avenue.</summary>
    IEnumerable<(int X, int Y)> WayToCentre((int X, int Y) doorstep)
    {
        var (along, across) = (Along(doorstep), Across(doorstep));
        for (; along != 0; along -= Math.Sign(along))
            yield return Tile(along, across);
        for (; across != 0; across -= Math.Sign(across))
            yield return Tile(0, across);
        yield return centre;
    }

    void Pave(IEnumerable<(int X, int Y)> way) =>
        Paved.UnionWith(way.Where(tile => land.Contains(tile) && !built.Contains(tile)));

    (int X, int Y) Tile(int along, int across) =>
        isTurned ? (centre.X + across, centre.Y + along) : (centre.X + along, centre.Y + across);

    static int Distance((int X, int Y) a, (int X, int Y) b) => Math.Abs(a.X - b.X) + Math.Abs(a.Y - b.Y);

    /// <summary>The distance from the avenue.</summary>
    int Along((int X, int Y) tile) => isTurned ? tile.Y - centre.Y : tile.X - centre.X;

    /// <summary>The distance from the main street.</summary>
    int Across((int X, int Y) tile) => isTurned ? tile.X - centre.X : tile.Y - centre.Y;
}
