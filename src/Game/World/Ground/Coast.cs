using System.Numerics;
using Kestrel.Tidewood.Design.Island;

namespace Kestrel.Tidewood.Game.World.Ground;

/// <summary>
/// The fixed outline of one ground as a distance function, counted from the ground's origin. It cuts the grass, slopes
/// the sand, and gives the water its colours and foam.
/// </summary>
sealed class Coast
{
    /// <summary>The distance from land at which the water is as deep as it gets.</summary>
    public const int Reach = 17;

    const int SofteningPasses = 3;

    readonly float[] distances;
    readonly int seed;
    readonly GroundTheme theme;

    public Coast(BuildingGroundType ground)
    {
        seed = ground.Id.Value * 100;
        theme = GroundTheme.Of(ground.Landscape.Theme);
        var layout = ground.Layout;
        LandPiece[] pieces =
        [
            .. layout.AvailableExpansions.Select(expansion => LandPiece.Of(layout.TilesOf(expansion))),
            .. ground.Landscape.Headlands.Select(LandPiece.Of),
        ];
        var min = pieces.Select(piece => piece.Min).Aggregate(Vector2.Min) - new Vector2(Reach);
        var max = pieces.Select(piece => piece.Max).Aggregate(Vector2.Max) + new Vector2(Reach);
        Area = new((int)min.X, (int)min.Y, (int)(max.X - min.X) + 1, (int)(max.Y - min.Y) + 1);

        distances = new float[Area.Width * Area.Height];
        for (var i = 0; i < distances.Length; i++)
        {
            var place = new Vector2(Area.X + i % Area.Width, Area.Y + i / Area.Width);
            distances[i] = Reach;
            foreach (var piece in pieces) distances[i] = Math.Min(distances[i], piece.DistanceTo(place));
        }
        for (var i = 0; i < SofteningPasses; i++) Soften();
    }

    /// <summary>The tiles of the land and of the shallows around it.</summary>
    public Footprint Area { get; }

    /// <summary>Below 0 on grass and sand, above 0 at sea.</summary>
    public float Shore(float x, float z)
    {
        var beach = theme.BeachWidth * (.6f + .8f * Noise.Between(x / 6.5f, z / 6.5f, seed + 1));
        var ripple = .25f * MathF.Sin(x * .9f + z * .4f) + .2f * MathF.Sin(z * 1.1f - x * .5f);
        return ToLand(x, z) - Verge(x, z) - beach + ripple;
    }

    /// <summary>Below 0 where grass grows.</summary>
    public float Grass(float x, float z) =>
        ToLand(x, z) - Verge(x, z) + .25f - .5f * Noise.Between(x / 2.3f, z / 2.3f, seed + 2);

    /// <summary>How far the grass reaches beyond the expansions. It hides their straight edges.</summary>
    float Verge(float x, float z) => .7f + 2 * Noise.Between(x / 8, z / 8, seed + 3);

    float ToLand(float x, float z)
    {
        x = Math.Clamp(x - Area.X, 0, Area.Width - 1.001f);
        z = Math.Clamp(z - Area.Y, 0, Area.Height - 1.001f);
        var (column, row) = ((int)x, (int)z);
        var at = row * Area.Width + column;
        var upper = float.Lerp(distances[at], distances[at + 1], x - column);
        var lower = float.Lerp(distances[at + Area.Width], distances[at + Area.Width + 1], x - column);
        return float.Lerp(upper, lower, z - row);
    }

    /// <summary>A box blur, which rounds the corners.</summary>
    void Soften()
    {
        var before = (float[])distances.Clone();
        for (var row = 1; row < Area.Height - 1; row++)
            for (var column = 1; column < Area.Width - 1; column++)
            {
                var sum = 0f;
                for (var r = -1; r <= 1; r++)
                    for (var c = -1; c <= 1; c++) sum += before[(row + r) * Area.Width + column + c];
                distances[row * Area.Width + column] = sum / 9;
            }
    }

    /// <summary>A rectangle with a rounded rim: an expansion has no rim, a headland is nothing else.</summary>
    readonly record struct LandPiece(Vector2 Center, Vector2 HalfSize, float Radius)
    {
        public Vector2 Min => Center - HalfSize - new Vector2(Radius);

        public Vector2 Max => Center + HalfSize + new Vector2(Radius);

        public static LandPiece Of(Footprint tiles)
        {
            var half = new Vector2(tiles.Width, tiles.Height) / 2;
            return new(new Vector2(tiles.X, tiles.Y) + half, half, 0);
        }

        public static LandPiece Of(Headland headland) =>
            new(headland.Position.ToVector2(), Vector2.Zero, (float)headland.Radius);

        /// <summary>Below 0 inside.</summary>
        public float DistanceTo(Vector2 place)
        {
            var beyond = Vector2.Abs(place - Center) - HalfSize;
            return Vector2.Max(beyond, Vector2.Zero).Length() + Math.Min(Math.Max(beyond.X, beyond.Y), 0) - Radius;
        }
    }
}
