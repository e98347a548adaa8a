namespace Kestrel.Tidewood.Engine.Painting;

/// <summary>One of the game's icons.</summary>
public sealed record Icon(string Name, int Size) : Picture(Size, Size)
{
    public override void Paint(Painter painter) => painter.Icon(Name, painter.Box);
}

/// <summary>An image of any shape, as large as fits: a file, or one that the game made and gave to <see cref="Images.Add"/>.</summary>
public sealed record Photo(string Key, int Width, int Height) : Picture(Width, Height)
{
    public override void Paint(Painter painter) => painter.Image(Key, painter.Box);
}
