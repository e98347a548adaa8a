/*
 * Draws a footprint as two meshes, one of free and one of blocked tiles, with direction arrows
 * around them. Show moves the whole object to the footprint's corner, sorts the tiles with the
 * caller's test and rebuilds both meshes, so it has to be called again whenever the answers may
 * have changed.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Island.Grounds;

namespace Kestrel.Tidewood.Game.Island.Placing;

/// <summary>Shows under a lifted building which tiles are free: white ones it can take, red ones it can't.</summary>
sealed class TileVisualizerView : SceneObject
{
    const float Gap = .06f, Height = .05f;

    static readonly Rgb Free = 0xF2FCFF, Blocked = 0xFF5540;

    readonly ModelObject free = new() { Still = false };

    /// <summary>Seen through what stands there and the lifted building, and bright in the shade of both.</summary>
    readonly ModelObject blocked = new()
    {
        Still = false,
        Components =
        [
            new Effects
            {
                Appearance = Appearance.Plain with { Opacity = .9f, Flash = 1, FlashColor = Blocked, IsOnTop = true },
            },
        ],
    };

    readonly DirectionArrows arrows = new();

    public TileVisualizerView()
    {
        Add(free);
        Add(blocked);
        Add(arrows);
        Add(new Effects { Appearance = Appearance.Plain with { Opacity = .85f, Highlight = .25f } });
    }

    public void Show(BuildingGround ground, Footprint tiles, Func<Footprint, bool> isFree)
    {
        Position = GridUtils.GridToWorldPosition(ground.Origin, tiles.X, tiles.Y) + Vector3.UnitY * Height;
        // Each tile is tested alone, so a 2 by 3 footprint asks six times and can show both
        // colours. A lookup gives an empty sequence for a missing key, so a side without tiles is
        // rebuilt empty.
        var all = tiles.Tiles().ToLookup(tile => isFree(new(tile.X, tile.Y, 1, 1)));
        free.Model = ModelOf(all[true]);
        blocked.Model = ModelOf(all[false]);
        arrows.Surround(tiles.Width, tiles.Height);

        Model ModelOf(IEnumerable<(int X, int Y)> some) => Model.Build(b =>
        {
            // Tiles are local to the corner: with the footprint at (5, 7), tile (6, 7) is built at
            // (1, 0, 0).
            foreach (var (x, y) in some) Tile(b.At(x - tiles.X, 0, y - tiles.Y));
        });
    }

    static void Tile(MeshBuilder b) =>
        b.Quad(new(Gap, 0, 1 - Gap), new(1 - Gap, 0, 1 - Gap), new(1 - Gap, 0, Gap), new(Gap, 0, Gap), Free);
}
