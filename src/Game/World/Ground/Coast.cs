using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.World.Ground;

/// <summary>
/// One distance function for a whole ground: it cuts the grass, slopes the sand, and gives the water its colours and
/// foam. The player's own expansions are grass to the last tile; everywhere else it takes the corners off. What lies
/// around is beach, wide here and narrow there.
/// </summary>
sealed class Coast
{
    /// <summary>How much sea around the expansions belongs to the ground.</summary>
    public const int Margin = 2 * GroundPlan.Tiles;

    const int Width = GroundPlan.Size + 2 * Margin + 1;

    /// <summary>Farther from the coast nothing changes any more.</summary>
    const float DeepInside = -5, FarOut = 14;

    readonly GroundPlan plan;
    readonly float[] distances = new float[Width * Width];

    public Coast(GroundPlan plan)
    {
        this.plan = plan;
        for (var row = 0; row < Width; row++)
            for (var column = 0; column < Width; column++)
                distances[row * Width + column] = Raw(column - Margin, row - Margin);
        for (var i = 0; i < 4; i++) Soften();
        AddIslets();
    }

    /// <summary>Below 0 on land and sand, above 0 at sea.</summary>
    public float Shore(float x, float z)
    {
        var beach = 2.1f + 2.6f * Chance.Between(x / 6.5f, z / 6.5f, 1);
        var ripple = .3f * MathF.Sin(x * .9f + z * .4f) + .25f * MathF.Sin(z * 1.1f - x * .5f);
        return ToLand(x, z) - beach + ripple;
    }

    /// <summary>Below 0 where grass grows.</summary>
    public float Grass(float x, float z)
    {
        var wild = ToLand(x, z) + .4f - 1.2f * Chance.Between(x / 2.7f, z / 2.7f, 2);
        if (wild is < -.3f or > 3) return wild;
        return Math.Min(wild, plan.DistanceTo(state => state == ExpansionState.Owned, x, z) - .35f);
    }

    /// <summary>Whether a square as large as an expansion looks the same with another coast.</summary>
    public bool IsLike(Coast other, int column, int row)
    {
        for (var c = column - 1; c <= column + 1; c++)
            for (var r = row - 1; r <= row + 1; r++)
                if (plan[c, r] != other.plan[c, r]) return false;
        var left = Math.Max(0, column * GroundPlan.Tiles + Margin - 1);
        var top = Math.Max(0, row * GroundPlan.Tiles + Margin - 1);
        var size = GroundPlan.Tiles + 3;
        for (var z = top; z < Math.Min(top + size, Width); z++)
        {
            var line = (z * Width + left)..(z * Width + Math.Min(left + size, Width));
            if (!distances.AsSpan(line).SequenceEqual(other.distances.AsSpan(line))) return false;
        }
        return true;
    }

    /// <summary>Towards the edges the water gets deep, since they go on for ever.</summary>
    public ShoreMap ToShoreMap(Vector2 origin)
    {
        const float step = .5f, steepness = 2;
        const int size = (int)((Width - 1) / step);
        float Distance(float x, float z) => Math.Max(Shore(x, z), FarOut - steepness * ToEdge(x, z));
        var corner = origin - new Vector2(Margin);
        return ShoreMap.Of((x, z) => Distance(x - origin.X, z - origin.Y), corner, step, size, size);
    }

    static float ToEdge(float x, float z) =>
        Margin + Math.Min(Math.Min(x, z), GroundPlan.Size - Math.Max(x, z));

    float ToLand(float x, float z)
    {
        x = Math.Clamp(x + Margin, 0, Width - 1.001f);
        z = Math.Clamp(z + Margin, 0, Width - 1.001f);
        int column = (int)x, row = (int)z, at = row * Width + column;
        var upper = float.Lerp(distances[at], distances[at + 1], x - column);
        var lower = float.Lerp(distances[at + Width], distances[at + Width + 1], x - column);
        return float.Lerp(upper, lower, z - row);
    }

    /// <summary>The way to land, or below 0 the way to the sea.</summary>
    float Raw(int x, int z)
    {
        var toLand = plan.DistanceTo(state => state != ExpansionState.Sea, x, z);
        return toLand > 0
            ? Math.Min(FarOut, toLand)
            : Math.Max(DeepInside, -plan.DistanceTo(state => state == ExpansionState.Sea, x, z));
    }

    /// <summary>Rounds the corners.</summary>
    void Soften()
    {
        var before = (float[])distances.Clone();
        for (var row = 1; row < Width - 1; row++)
            for (var column = 1; column < Width - 1; column++)
            {
                var sum = 0f;
                for (var r = -1; r <= 1; r++)
                    for (var c = -1; c <= 1; c++) sum += before[(row + r) * Width + column + c];
                distances[row * Width + column] = sum / 9;
            }
    }

    /// <summary>Small islands in the open sea, well away from land and from each other.</summary>
    void AddIslets()
    {
        const int spacing = 17;
        for (var x = -Margin + 5; x < GroundPlan.Size + Margin - 5; x += spacing)
            for (var z = -Margin + 5; z < GroundPlan.Size + Margin - 5; z += spacing)
            {
                var radius = 1.6f * Chance.At(x, z, 4);
                if (Chance.At(x, z, 3) < .3f && ToLand(x, z) > radius + 10) Raise(x, z, radius);
            }
    }

    void Raise(int x, int z, float radius)
    {
        for (var row = 0; row < Width; row++)
            for (var column = 0; column < Width; column++)
            {
                ref var distance = ref distances[row * Width + column];
                distance = Math.Min(distance, new Vector2(column - Margin - x, row - Margin - z).Length() - radius);
            }
    }
}
