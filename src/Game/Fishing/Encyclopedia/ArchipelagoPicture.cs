using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Game.World.Ground;
using SkiaSharp;

namespace Kestrel.Tidewood.Game.Fishing.Encyclopedia;

/// <summary>The islands and the sea around them. Any thread may paint it.</summary>
sealed record ArchipelagoPicture(int Width, int Height, MapFrame Frame, Model Land, ISeaService Sea)
    : Picture(Width, Height)
{
    /// <summary>Tiles of water in a row. They are small enough to look smooth.</summary>
    const int WaterTiles = 215;

    /// <summary>How far from the shore the water gets its next colour.</summary>
    const float Surf = 3, Shallows = 10;

    static readonly Rgb Foam = 0x80E3D6, Shallow = 0x29A8C7, Deep = 0x1A78AD;

    public static SKColor OpenSea => new(Deep.R, Deep.G, Deep.B);

    public override void Paint(Painter painter)
    {
        var world = new VertexList();
        world.Add(Model.Build(AddWater), Matrix4x4.Identity);
        world.Add(Land, Matrix4x4.Identity);

        // Shrinking a larger image makes the edges smooth.
        using var image =
            ModelRasterizer.Paint(new(world.Vertices), Frame.Turn, Frame.Area, Width * 2, Height * 2);
        using var edge = new SKRoundRect(painter.Box, Plates.Stage.Radius);
        painter.Canvas.ClipRoundRect(edge, antialias: true);
        painter.Canvas.DrawImage(image, painter.Box, new SKSamplingOptions(SKFilterMode.Linear, SKMipmapMode.Linear));
    }

    /// <summary>It hides the land that lies below it.</summary>
    void AddWater(MeshBuilder water)
    {
        Matrix3x2.Invert(Frame.ToMap(WaterTiles), out var toWorld);
        for (var y = 0; y < WaterTiles; y++)
            for (var x = 0; x < WaterTiles; x++)
                water.Quad(At(x, y + 1), At(x + 1, y + 1), At(x + 1, y), At(x, y), ColorAt(At(x + .5f, y + .5f)));

        Vector3 At(float x, float y)
        {
            var place = Vector2.Transform(new(x, y), toWorld);
            return new(place.X, Sea.WaterLevel, place.Y);
        }
    }

    Rgb ColorAt(Vector3 place)
    {
        var toShore = Sea.DistanceToShore(place);
        return toShore < Surf
            ? Foam.Mixed(Shallow, Math.Max(toShore, 0) / Surf)
            : Shallow.Mixed(Deep, (toShore - Surf) / (Shallows - Surf));
    }
}
