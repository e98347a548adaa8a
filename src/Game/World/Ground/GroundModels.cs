/*
 * Turns one ground's layout, landscape and coast into land patches. The constructor builds what
 * doesn't depend on a player: the outskirts, cut into square patches, and each expansion in its
 * locked state. BuildUnlocked is called later with the unlocked expansions and the occupied tiles,
 * and returns a new patch without storing it. All three share the land shape and the list of
 * clearings, and work in tiles counted from the ground's origin.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.World.Ground;

/// <summary>What a ground looks like, whoever owns it. It needs design data only: any thread may build it.</summary>
sealed class GroundModels
{
    const int PatchSize = 9;

    /// <summary>The sign of an expansion stands in its middle; no tree may stand between it and the camera.</summary>
    static readonly Vector2 BeforeSign = new(1.1f, 1.6f);

    /// <summary>
    /// Neighbours that share a side; diagonal ones don't count.
    /// </summary>
    static readonly (int X, int Z)[] Sides = [(-1, 0), (1, 0), (0, -1), (0, 1)];

    readonly GroundTheme theme;
    readonly LandShape shape;
    /// <summary>
    /// Circles that stay free of plants, counted from the ground's origin like the tiles.
    /// </summary>
    readonly (Vector2 Center, float Radius)[] clearings;

    /// <summary>
    /// The order matters: Outskirt and BuildLocked read the coast, theme, shape and clearings, so
    /// these must be set before the patches are built.
    /// </summary>
    public GroundModels(BuildingGroundType type, DesignData design)
    {
        Type = type;
        Coast = new(type);
        theme = GroundTheme.Of(type.Landscape.Theme);
        shape = new(Coast, theme);
        clearings = [.. Clearings(type, design)];
        // Patches that lie wholly in open water or on the grid get no land, and empty ones are
        // dropped here.
        Outskirts = [.. Patches().Select(tiles => LandPatch.Build(tiles, Outskirt)).Where(patch => !patch.IsEmpty)];
        Locked = type.Layout.AvailableExpansions.ToDictionary(expansion => expansion, BuildLocked);
    }

    public BuildingGroundType Type { get; }

    public Coast Coast { get; }

    /// <summary>Verges, headlands and beaches.</summary>
    public IReadOnlyList<LandPatch> Outskirts { get; }

    /// <summary>Each expansion under its blocker.</summary>
    public IReadOnlyDictionary<int, LandPatch> Locked { get; }

    /// <summary>An unlocked expansion, with flowers where nothing stands.</summary>
    public LandPatch BuildUnlocked(int expansion, IReadOnlySet<int> unlocked, IReadOnlySet<(int X, int Y)> occupied)
    {
        var tiles = Type.Layout.TilesOf(expansion);
        return LandPatch.Build(tiles, (x, z, land, _, undergrowth) =>
        {
            shape.Lawn(land, tiles, x, z);
            // A tile gets an edging on each side where the player's land ends, be it at a locked
            // expansion or at the end of the grid. HasTile comes first, so that
            // PositionToExpansionId is asked only about tiles of the grid.
            foreach (var (dx, dz) in Sides)
                if (!Type.Layout.HasTile(x + dx, z + dz)
                    || !unlocked.Contains(Type.Layout.PositionToExpansionId(x + dx, z + dz)))
                    shape.Edging(undergrowth, x, z, dx, dz);
            if (!occupied.Contains((x, z)) && !IsClearing(new(x + .5f, z + .5f)))
                Vegetation.Lawn.PlantUndergrowth(undergrowth, x, z);
        });
    }

    /// <summary>Slots, collectibles, outskirt buildings and props need room.</summary>
    static IEnumerable<(Vector2, float)> Clearings(BuildingGroundType type, DesignData design)
    {
        // Slots and spawn points have world positions, so the origin is subtracted; props are
        // already counted from the ground's origin and are taken as they are. Slots that belong to
        // a building group are left out.
        const float outskirtBuilding = 3, collectible = 1.8f;
        var origin = type.Layout.OriginPosition.ToVector2();
        return
        [
            .. design.WorldSlots.Where(slot => slot.BuildingGroupId is null)
                .Select(slot => (slot.Position.ToVector2() - origin, (float)slot.Clearance)),
            .. design.SpawnSystemPoints.Select(point => (point.Position.ToVector2() - origin, collectible)),
            .. type.Layout.OutskirtBuildingSlots.Select(slot => (slot.Position.ToVector2() - origin, outskirtBuilding)),
            .. type.Landscape.Props.Select(prop => (prop.Position.ToVector2(), (float)prop.Clearance)),
        ];
    }

    IEnumerable<Footprint> Patches()
    {
        // The last patch in a row may reach beyond the area: a width of 50 gives patches at 0, 9
        // and so on to 45, and the last one ends at 54.
        for (var x = Coast.Area.X; x < Coast.Area.Right; x += PatchSize)
            for (var z = Coast.Area.Y; z < Coast.Area.Top; z += PatchSize)
                yield return new(x, z, PatchSize, PatchSize);
    }

    void Outskirt(int x, int z, MeshBuilder land, MeshBuilder trees, MeshBuilder undergrowth)
    {
        var middle = new Vector2(x + .5f, z + .5f);
        var shore = Coast.Shore(middle.X, middle.Y);
        // Tiles of the grid belong to BuildLocked and BuildUnlocked; laying them here too would
        // put two lands in one place.
        if (shore > 3 || Type.Layout.HasTile(x, z)) return;
        shape.Outskirt(land, x, z);
        // The land is already laid, so a clearing loses only its plants.
        if (IsClearing(middle)) return;

        // Grass below -.5 gets the verge's plants, and dry sand, above .4 for grass and below -.4
        // for shore, gets the beach's. What lies between stays bare, except that rocks may stand
        // in shallow water.
        var grass = Coast.Grass(middle.X, middle.Y);
        if (grass < -.5f)
        {
            // Beside the grid no tree is even tried, as its crown could reach over the expansion;
            // undergrowth takes its place, as it does where TryPlantTree declines.
            if (IsBesideGrid(x, z) || !theme.Verge.TryPlantTree(trees, x, z))
                theme.Verge.PlantUndergrowth(undergrowth, x, z);
        }
        else if (grass > .4f && shore < -.4f)
        {
            // Sand slopes, so its plants need the height at this spot, whereas those on the verge
            // use the default.
            var y = shape.SandHeight(middle.X, middle.Y);
            if (IsBesideGrid(x, z) || !theme.Beach.TryPlantTree(trees, x, z, y))
                theme.Beach.PlantUndergrowth(undergrowth, x, z, y);
        }
        else if (shore is > 0 and < 2 && Noise.At(x, z, 18) < theme.RocksInWater)
            trees.At(middle.X, -.35f, middle.Y, x + z, .8f + Noise.At(x, z, 19) * .7f).Add(Wild.Rock);
    }

    LandPatch BuildLocked(int expansion)
    {
        var tiles = Type.Layout.TilesOf(expansion);
        var vegetation = Vegetation.Of(Type.BlockerOf(expansion));
        // Dividing by 2f keeps the half: an expansion 9 tiles wide that starts at 18 has its sign
        // at 22.5, the middle of tile 22.
        var sign = new Vector2(tiles.X + tiles.Width / 2f, tiles.Y + tiles.Height / 2f);
        return LandPatch.Build(tiles, (x, z, land, trees, undergrowth) =>
        {
            shape.WildGrass(land, x, z);
            var middle = new Vector2(x + .5f, z + .5f);
            // Close to the sign not even undergrowth grows; the wild grass is already laid and
            // stays.
            if (IsClearing(middle) || Vector2.Distance(middle, sign) < 1.7f) return;

            // Crowns must not hang over the neighbour, which may be built on.
            var isEdge = x == tiles.X || x == tiles.Right - 1 || z == tiles.Y || z == tiles.Top - 1;
            // The circle lies around a point beside the sign, not around the sign itself, and
            // keeps out trees only.
            var hidesSign = Vector2.Distance(middle, sign + BeforeSign) < 3;
            if (isEdge || hidesSign || !vegetation.TryPlantTree(trees, x, z))
                vegetation.PlantUndergrowth(undergrowth, x, z);
        });
    }

    bool IsBesideGrid(int x, int z) => Sides.Any(side => Type.Layout.HasTile(x + side.X, z + side.Z));

    bool IsClearing(Vector2 place)
    {
        // Comparing squares saves the root: a radius of 1.8 clears places whose squared distance
        // is below 3.24. A place exactly on the rim isn't cleared, and a radius of 0 clears
        // nothing.
        foreach (var (center, radius) in clearings)
            if (Vector2.DistanceSquared(center, place) < radius * radius) return true;
        return false;
    }
}
