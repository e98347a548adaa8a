using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.World.Ground;

/// <summary>
/// What grows by itself on one square: flowers on free grass, thick woods on land that is still wild, palms and rocks
/// on the beach.
/// </summary>
sealed class Greenery(GroundPlan plan, Coast coast, int column, int row, Func<int, int, bool> isOccupied)
{
    static readonly Rgb[] Blooms = [Palette.White, Palette.Flower, Palette.Wheat, Palette.Blossom];

    public void Build(MeshBuilder b)
    {
        int left = column * GroundPlan.Tiles, back = row * GroundPlan.Tiles;
        b = b.At(-left, 0, -back);
        Action<MeshBuilder, int, int> grow = plan[column, row] switch
        {
            ExpansionState.Owned => Meadow,
            ExpansionState.ForSale => Woods,
            _ => Beach,
        };
        for (var x = left; x < left + GroundPlan.Tiles; x++)
            for (var z = back; z < back + GroundPlan.Tiles; z++) grow(b, x, z);
    }

    void Meadow(MeshBuilder b, int x, int z)
    {
        var chance = Chance.At(x, z, 10);
        if (chance > .3f || isOccupied(x, z)) return;
        var place = b.At(x + .2f + .6f * Chance.At(x, z, 11), 0, z + .2f + .6f * Chance.At(x, z, 12), chance * 90);
        if (chance > .13f) Wild.Tuft(place, Palette.Leaf);
        else Wild.Flower(place, Blooms[(int)(chance * 1000) % Blooms.Length]);
    }

    /// <summary>One plant on each second tile; the trees stay a little inside, so that they don't hang over a neighbour's land.</summary>
    static void Woods(MeshBuilder b, int x, int z)
    {
        int insideX = x % GroundPlan.Tiles, insideZ = z % GroundPlan.Tiles;
        var isEdge = insideX is 0 or GroundPlan.Tiles - 1 || insideZ is 0 or GroundPlan.Tiles - 1;
        var chance = Chance.At(x, z, 13);
        var place = b.At(x + .2f + .6f * Chance.At(x, z, 14), 0, z + .2f + .6f * Chance.At(x, z, 15),
                         chance * 50, .8f + .45f * Chance.At(x, z, 16));
        if ((x + z) % 2 == 0) Wild.HighGrass(place, chance);
        else if (isEdge || chance < .25f) Wild.Thicket(place, chance);
        else if (chance < .62f) Wild.Pine(place);
        else if (chance < .85f) Wild.Tree(place);
        else if (chance < .92f) Trees.Rock(place);
    }

    void Beach(MeshBuilder b, int x, int z)
    {
        float midX = x + .5f, midZ = z + .5f, chance = Chance.At(x, z, 17);
        var shore = coast.Shore(midX, midZ);
        if (chance > .12f || shore > 3 || coast.Grass(midX, midZ) < .4f) return;
        var place = b.At(midX, shore < 0 ? -.1f : -.35f, midZ, chance * 500, .8f + chance * 4);
        if (shore > -.5f) { if (chance < .045f) Trees.Rock(place); }
        else if (chance < .05f) Trees.Palm(place);
        else if (chance < .065f) Trees.Rock(place);
        else if (chance < .09f) Wild.Tuft(place, Palette.LeafLight);
    }
}
