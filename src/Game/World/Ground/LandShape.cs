using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Game.World.Models;

namespace Kestrel.Tidewood.Game.World.Ground;

/// <summary>The bare land of one square: grass, and sand that slopes into the water.</summary>
sealed class LandShape(GroundPlan plan, Coast coast, int column, int row)
{
    public const float WaterLevel = -.32f;
    const float GrassEdge = .3f, SandReach = 4;

    public void Build(MeshBuilder b)
    {
        int left = column * GroundPlan.Tiles, back = row * GroundPlan.Tiles;
        b = b.At(-left, 0, -back);
        for (var x = left; x < left + GroundPlan.Tiles; x++)
            for (var z = back; z < back + GroundPlan.Tiles; z++) Tile(b, x, z);
    }

    void Tile(MeshBuilder b, int x, int z)
    {
        var state = plan[column, row];
        if (state == ExpansionState.Owned || coast.Grass(x + .5f, z + .5f) < -1.5f)
            b.Quad(new(x, 0, z + 1), new(x + 1, 0, z + 1), new(x + 1, 0, z), new(x, 0, z), ColorOf(x, z, state));
        else if (coast.Shore(x + .5f, z + .5f) < SandReach)
        {
            b.Quad(Sand(x, z + 1), Sand(x + 1, z + 1), Sand(x + 1, z), Sand(x, z), Palette.Sand);
            state = plan.LandNear(x + .5f, z + .5f);
            const float half = .5f;
            for (var i = 0; i < 4; i++) Grass(b, x + i % 2 * half, z + i / 2 * half, half, ColorOf(x, z, state), state);
        }
    }

    Vector3 Sand(float x, float z) =>
        new(x, Math.Clamp(WaterLevel - .3f * coast.Shore(x, z), -1.2f, -.06f), z);

    static Rgb ColorOf(int x, int z, ExpansionState state)
    {
        var isLight = ((int)MathF.Floor(x / 3f) + (int)MathF.Floor(z / 3f)) % 2 == 0;
        return state == ExpansionState.ForSale
            ? isLight ? Palette.WildLight : Palette.WildDark
            : isLight ? Palette.GrassLight : Palette.GrassDark;
    }

    /// <summary>Walks around one cell, keeps the corners on grass and adds a point wherever its edge crosses.</summary>
    void Grass(MeshBuilder b, float x, float z, float size, Rgb color, ExpansionState state)
    {
        float right = x + size, front = z + size;
        ReadOnlySpan<Vector3> corners = [new(x, 0, front), new(right, 0, front), new(right, 0, z), new(x, 0, z)];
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
            if (distances[i] < 0) left = crossing; else entered = crossing;
        }
        for (var i = 2; i < count; i++) b.Tri(kept[0], kept[i - 1], kept[i], color);
        var down = new Vector3(0, -GrassEdge, 0);
        var edge = state == ExpansionState.ForSale ? Palette.WildEdge : Palette.GrassEdge;
        if (left != entered) b.Quad(left + down, entered + down, entered, left, edge);
    }
}
