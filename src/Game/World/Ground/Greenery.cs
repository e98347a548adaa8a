/*
 * Plants one 9 × 9 square of a ground, tile by tile, with at most one model on each tile. Build
 * picks the planter by the square's state in the plan, and the woods pass tiles near the edge of
 * the grass on to the beach planter. The coast's distances decide what may grow where, and
 * Chance.At, asked with the tile and a different number for each use, varies kind, place and size.
 */
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.World.Ground;

/// <summary>
/// What grows by itself on one square: flowers on free grass, thick woods on land that is still wild, palms and rocks
/// on the beach.
/// </summary>
sealed class Greenery(GroundPlan plan, Coast coast, int column, int row, Func<int, int, bool> isOccupied)
{
    public void Build(MeshBuilder b)
    {
        int left = column * GroundPlan.Tiles, back = row * GroundPlan.Tiles;
        // Tiles keep their ground coordinates in the loops, as the coast and isOccupied expect
        // them; this shift brings the models back to the square's own corner. Column 2 covers
        // tiles 18 to 26, drawn from 0.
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
        // One reading serves several choices: above .3 the tile stays bare, above .13 it gets a
        // tuft, and the rest get a flower whose kind comes from the same number, so .047 gives 47
        // modulo the number of kinds.
        var chance = Chance.At(x, z, 10);
        if (chance > .3f || isOccupied(x, z)) return;
        var place = b.At(x + .2f + .6f * Chance.At(x, z, 11), 0, z + .2f + .6f * Chance.At(x, z, 12), chance * 90);
        place.Add(chance > .13f ? Wild.Tuft : Wild.Flowers[(int)(chance * 1000) % Wild.Flowers.Length]);
    }

    /// <summary>Trees stay a little inside, so that they don't hang over the player's land.</summary>
    void Woods(MeshBuilder b, int x, int z)
    {
        // Beach refuses tiles whose grass value is below .4, so the strip from -.5 to .4 stays
        // bare.
        if (coast.Grass(x + .5f, z + .5f) > -.5f)
        {
            Beach(b, x, z);
            return;
        }
        int insideX = x % GroundPlan.Tiles, insideZ = z % GroundPlan.Tiles;
        var isEdge = insideX is 0 or GroundPlan.Tiles - 1 || insideZ is 0 or GroundPlan.Tiles - 1;
        var chance = Chance.At(x, z, 13);
        var place = b.At(x + .2f + .6f * Chance.At(x, z, 14), 0, z + .2f + .6f * Chance.At(x, z, 15),
                         chance * 50, .8f + .45f * Chance.At(x, z, 16));
        // Half of the tiles, like the dark squares of a chessboard, get high grass. Of the others,
        // those on the edge get only thickets; further inside, a chance of .92 or more leaves the
        // tile empty.
        if ((x + z) % 2 == 0) place.Add(Wild.HighGrass);
        else if (isEdge || chance < .25f) place.Add(chance < .5f ? Wild.Thicket : Wild.DarkThicket);
        else if (chance < .62f) place.Add(Wild.Pine);
        else if (chance < .85f) place.Add(Wild.Tree);
        else if (chance < .92f) place.Add(Wild.Rock);
    }

    void Beach(MeshBuilder b, int x, int z)
    {
        float midX = x + .5f, midZ = z + .5f, chance = Chance.At(x, z, 17);
        var shore = coast.Shore(midX, midZ);
        // Both coast values grow towards the sea: this leaves out tiles too far out and tiles
        // still on or near grass.
        if (chance > .12f || shore > 3 || coast.Grass(midX, midZ) < .4f || Pier.NeedsRoomAt(midX)) return;
        var place = b.At(midX, shore < 0 ? -.1f : -.35f, midZ, chance * 500, .8f + chance * 4);
        // Below .045 something grows anywhere in the band, a rock near or in the water and a palm
        // higher up. From .045 on, only the higher sand gets anything, and from .09 nothing.
        if (chance < .045f) place.Add(shore > -.5f ? Wild.Rock : Wild.Palm);
        else if (shore > -.5f) return;
        else if (chance < .065f) place.Add(Wild.Rock);
        else if (chance < .09f) place.Add(Wild.Tuft);
    }
}
