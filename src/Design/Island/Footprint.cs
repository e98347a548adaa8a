namespace Kestrel.Tidewood.Design.Island;

/// <summary>The tiles that something takes, from its corner towards larger x and y.</summary>
public readonly record struct Footprint(int X, int Y, int Width, int Height)
{
    /// <summary>Turning swaps the sides and keeps the corner.</summary>
    public static Footprint Of(BuildingType building, int x, int y, bool rotated) => rotated
        ? new(x, y, building.YExtend, building.XExtend)
        : new(x, y, building.XExtend, building.YExtend);

    public int Right => X + Width;
    public int Top => Y + Height;

    /// <summary>With the tiles all around.</summary>
    public Footprint WithBorder() => new(X - 1, Y - 1, Width + 2, Height + 2);

    public bool Overlaps(Footprint other) => X < other.Right && other.X < Right && Y < other.Top && other.Y < Top;

    public IEnumerable<(int X, int Y)> Tiles()
    {
        for (var x = X; x < Right; x++)
            for (var y = Y; y < Top; y++)
                yield return (x, y);
    }
}
