using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;

namespace Kestrel.Tidewood.Game.Fishing.Fish;

public static class FishMath
{
    const float Shortest = 1e-5f;

    /// <summary>A point of a level circle; they lie closer together near its middle.</summary>
    public static Vector3 GetRandomSpawnPosition(Random random, Vector3 origin, float radius) =>
        random.RandomPointInRange(origin, radius);

    /// <summary>Of length 1, or <paramref name="otherwise"/> if the two points are one.</summary>
    public static Vector3 Direction(Vector3 from, Vector3 to, Vector3 otherwise = default) =>
        Vector3.Distance(from, to) < Shortest ? otherwise : Vector3.Normalize(to - from);

    /// <summary>All of nothing is done at once: 1.</summary>
    public static float Share(float part, float whole) => whole < Shortest ? 1 : part / whole;

    extension(Entity entity)
    {
        public Vector3 Place => entity.Get<WorldPosition>().Value;

        public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, entity.Get<WorldRotation>().Value);
    }
}
