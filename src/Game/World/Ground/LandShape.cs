using System.Numerics;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Ground;

/// <summary>The bare land of a ground, tile by tile: grass, and sand that slopes into the water.</summary>
sealed class LandShape(Coast coast, GroundTheme theme)
{
    public const float WaterLevel = -.32f;

    const float GrassEdge = .3f;

    /// <summary>Farther out the water hides the sand.</summary>
    const float SandReach = 2.6f;

    /// <summary>
    /// Unlocked land is mown in squares. Each is drawn in one piece, together with its first tile in the expansion.
    /// </summary>
    public void Lawn(MeshBuilder b, Footprint expansion, int x, int z)
    {
        const int Square = 3;
        if ((x > expansion.X && x % Square > 0) || (z > expansion.Y && z % Square > 0)) return;
        var right = Math.Min(expansion.Right, x - x % Square + Square);
        var top = Math.Min(expansion.Top, z - z % Square + Square);
        var isDark = (x / Square + z / Square) % 2 > 0;
        Flat(b, new(x, z, right - x, top - z), isDark ? theme.Lawn.Shaded(.95f) : theme.Lawn);
    }

    /// <summary>A pale line along one side of an unlocked tile, where the player's land ends.</summary>
    public void Edging(MeshBuilder b, int x, int z, int towardsX, int towardsZ)
    {
        const float width = .1f, aside = (1 - width) / 2;
        b.Box(x + .5f + towardsX * aside, 0, z + .5f + towardsZ * aside,
            towardsX == 0 ? 1 : width, .012f, towardsZ == 0 ? 1 : width, theme.Lawn.Mixed(Rgb.White, .4f));
    }

    public void WildGrass(MeshBuilder b, int x, int z) => Flat(b, new(x, z, 1, 1), WildColor(x, z));

    /// <summary>A tile outside the expansions: grass, beach, a bit of both, or nothing.</summary>
    public void Outskirt(MeshBuilder b, int x, int z)
    {
        const float half = .5f;
        var grass = coast.Grass(x + half, z + half);
        if (grass < -1)
        {
            WildGrass(b, x, z);
            return;
        }
        if (coast.Shore(x + half, z + half) >= SandReach) return;
        b.Quad(Sand(x, z + 1), Sand(x + 1, z + 1), Sand(x + 1, z), Sand(x, z), theme.Sand);
        if (grass < 1) GrassCell(b, x, z, WildColor(x, z));
    }

    public float SandHeight(float x, float z) => Math.Clamp(WaterLevel - .3f * coast.Shore(x, z), -1.2f, -.06f);

    static void Flat(MeshBuilder b, Footprint tiles, Rgb color)
    {
        var (left, right, bottom, top) = (tiles.X, tiles.Right, tiles.Y, tiles.Top);
        b.Quad(new(left, 0, top), new(right, 0, top), new(right, 0, bottom), new(left, 0, bottom), color);
    }

    Vector3 Sand(float x, float z) => new(x, SandHeight(x, z), z);

    Rgb WildColor(int x, int z) => theme.WildGrass.Shaded(.96f + .08f * Noise.Between(x / 3.3f, z / 3.3f, 5));

    /// <summary>Walks around one tile, keeps the corners on grass and adds a point wherever the edge crosses.</summary>
    void GrassCell(MeshBuilder b, int x, int z, Rgb color)
    {
        ReadOnlySpan<Vector3> corners = [new(x, 0, z + 1), new(x + 1, 0, z + 1), new(x + 1, 0, z), new(x, 0, z)];
        Span<float> distances = stackalloc float[4];
        for (var i = 0; i < 4; i++) distances[i] = coast.Grass(corners[i].X, corners[i].Z);

        Span<Vector3> kept = stackalloc Vector3[8];
        var count = 0;
        Vector3 left = default, entered = default;
        for (var i = 0; i < 4; i++)
        {
            var next = (i + 1) % 4;
            if (distances[i] < 0) kept[count++] = corners[i];
            if (distances[i] < 0 == distances[next] < 0) continue;
            var crossing = Vector3.Lerp(corners[i], corners[next], distances[i] / (distances[i] - distances[next]));
            kept[count++] = crossing;
            if (distances[i] < 0) left = crossing;
            else entered = crossing;
        }
        for (var i = 2; i < count; i++) b.Tri(kept[0], kept[i - 1], kept[i], color);
        var down = new Vector3(0, -GrassEdge, 0);
        if (left != entered) b.Quad(left + down, entered + down, entered, left, theme.WildGrass.Shaded(.78f));
    }
}
