using System.Numerics;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.World.Ground;

/// <summary>The models of a rectangle of tiles, relative to its corner. Null where there is nothing.</summary>
sealed record LandPatch(Footprint Tiles, Model? Land, Model? Trees, Model? Undergrowth)
{
    /// <summary>Adds one tile to the three models, in the coordinates of the ground.</summary>
    public delegate void TileShape(int x, int z, MeshBuilder land, MeshBuilder trees, MeshBuilder undergrowth);

    public bool IsEmpty => Land is null && Trees is null && Undergrowth is null;

    public static LandPatch Build(Footprint tiles, TileShape shape)
    {
        var land = Builder();
        var trees = Builder();
        var undergrowth = Builder();
        foreach (var (x, z) in tiles.Tiles()) shape(x, z, land, trees, undergrowth);
        return new(tiles, Finish(land), Finish(trees), Finish(undergrowth));

        MeshBuilder Builder() => new MeshBuilder().At(-tiles.X, 0, -tiles.Y);

        static Model? Finish(MeshBuilder builder) => builder.ToModel() is { Vertices.IsEmpty: false } model
            ? model
            : null;
    }
}

sealed class LandPatchView : SceneObject
{
    readonly ModelObject land = new(), trees = new(), undergrowth = new() { IsDetail = true };

    public LandPatchView(LandPatch patch)
    {
        Position = new Vector3(patch.Tiles.X, 0, patch.Tiles.Y);
        Children = [land, trees, undergrowth];
        Show(patch);
    }

    /// <summary>Whether its trees sink with the undergrowth when the camera goes far out.</summary>
    public bool IsClearedOnMap { set => trees.IsDetail = value; }

    public void Show(LandPatch patch)
    {
        land.Model = patch.Land;
        trees.Model = patch.Trees;
        undergrowth.Model = patch.Undergrowth;
    }
}
