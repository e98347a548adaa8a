using System.Numerics;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Island.Grounds;

namespace Kestrel.Tidewood.Game.Island.Placing;

/// <summary>Shows under a lifted building which tiles are free: white ones it can take, red ones it can't.</summary>
sealed class TileVisualizerView : SceneObject
{
    /// <summary>The blocked tiles lie on the floor of the lifted building, which would hide them otherwise.</summary>
    const float Gap = .06f, Height = .05f, HeightOfBlocked = 1.05f;

    static readonly Rgb Free = 0xF2FCFF, Blocked = 0xFF6B57;

    readonly ModelObject plane = new() { Still = false };
    readonly DirectionArrows arrows = new();

    public TileVisualizerView()
    {
        Add(plane);
        Add(arrows);
        Add(new Effects { Appearance = Appearance.Plain with { Opacity = .85f, Highlight = .25f } });
    }

    public void Show(BuildingGround ground, Footprint tiles, Func<Footprint, bool> isFree)
    {
        Position = GridUtils.GridToWorldPosition(ground.Origin, tiles.X, tiles.Y) + Vector3.UnitY * Height;
        plane.Model = Model.Build(b =>
        {
            foreach (var (x, y) in tiles.Tiles())
                if (isFree(new(x, y, 1, 1))) Tile(b.At(x - tiles.X, 0, y - tiles.Y), Free);
                else Tile(b.At(x - tiles.X, HeightOfBlocked - Height, y - tiles.Y), Blocked);
        });
        arrows.Surround(tiles.Width, tiles.Height);
    }

    static void Tile(MeshBuilder b, Rgb color) =>
        b.Quad(new(Gap, 0, 1 - Gap), new(1 - Gap, 0, 1 - Gap), new(1 - Gap, 0, Gap), new(Gap, 0, Gap), color);
}
