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
        if (Nearest(width, height, near - Vector2.One, Fits) is not { } found)
            return null;
        built.UnionWith(found.Tiles());
        PaveTo(Doorstep(found)!.Value);
        return found;

        bool Fits(Footprint plot)
        {
            var spaced = isTurned
                ? plot with { Y = plot.Y - 1, Height = height + 2 }
                : plot with { X = plot.X - 1, Width = width + 2 };
            return Doorstep(plot) != null && IsFree(plot) && !built.Overlaps(spaced.Tiles());
        }
    }

    /// <summary>The free spot nearest to the point that touches no other decoration.</summary>
    public Footprint? Decorate(int width, int height, Vector2 near)
    {
        if (Nearest(width, height, near, Fits) is not { } found)
            return null;
        decorated.UnionWith(found.Tiles());
        return found;

        bool Fits(Footprint spot) =>
            IsFree(spot) && !decorated.Overlaps(new Footprint(spot.X - 1, spot.Y - 1, width + 2, height + 2).Tiles());
    }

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
        Along(tile) != 0 && Across(tile) % StreetSpacing != 0 && !built.Contains(tile) && land.Contains(tile);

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
