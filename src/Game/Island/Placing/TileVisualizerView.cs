using System.Numerics;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Island.Grounds;

namespace Kestrel.Tidewood.Game.Island.Placing;

/// <summary>Shows under a lifted building which tiles are free: white ones it can take, red ones it can't.</summary>
sealed class TileVisualizerView : SceneObject
{
    const float Gap = .06f, Height = .05f, ArrowGap = .2f;

    static readonly Rgb Free = 0xF2FCFF, Blocked = 0xFF6B57;

    readonly ModelObject plane = new() { Still = false };

    public TileVisualizerView()
    {
        Add(plane);
        Add(new Effects { Appearance = Appearance.Plain with { Opacity = .85f, Highlight = .25f } });
    }

    public void Show(BuildingGround ground, Footprint tiles, Func<Footprint, bool> isFree)
    {
        Position = ground.Origin + new Vector3(tiles.X, Height, tiles.Y);
        plane.Model = Model.Build(b =>
        {
            foreach (var (x, y) in tiles.Tiles())
                Tile(b.At(x - tiles.X, 0, y - tiles.Y), isFree(new(x, y, 1, 1)) ? Free : Blocked);
            for (var side = 0; side < 4; side++)
            {
                var reach = (side % 2 == 0 ? tiles.Width : tiles.Height) / 2f + ArrowGap;
                Arrow(b.At(tiles.Width / 2f, 0, tiles.Height / 2f, side * MathF.PI / 2).At(reach, 0, 0));
            }
        });
    }

    /// <summary>Points to +x: that way it can go.</summary>
    static void Arrow(MeshBuilder b) => b.Tri(new(0, 0, .3f), new(.35f, 0, 0), new(0, 0, -.3f), Rgb.White);

    static void Tile(MeshBuilder b, Rgb color) =>
        b.Quad(new(Gap, 0, 1 - Gap), new(1 - Gap, 0, 1 - Gap), new(1 - Gap, 0, Gap), new(Gap, 0, Gap), color);
}
