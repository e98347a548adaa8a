using System.Numerics;

namespace Kestrel.Tidewood.Engine.Entities.Movement;

/// <summary>The entity wanders: it goes to a random place near its origin, rests, and chooses the next.</summary>
public readonly record struct MoveRandomlyTag;

public readonly record struct MovementOriginPoint(Vector3 Value);

/// <summary>How far from its origin the entity wanders.</summary>
public readonly record struct MovementRange(float Value);

/// <summary>The length of one step.</summary>
public readonly record struct RandomMovementDistance(float MinMovementRange, float MaxMovementRange);

/// <summary>Seconds of rest after each arrival. Without this the entity goes on at once.</summary>
public readonly record struct MovementCooldownConfigData(float MinimumCooldown, float MaximumCooldown);

/// <summary>On the entity while it rests: seconds so far, and in all.</summary>
public record struct MoveRandomlyCooldown(float CurrentCooldown, float TotalCooldown);

public static class RandomMovement
{
    extension(Random random)
    {
        /// <summary>At the height of the centre. Points gather towards it, since the radius is spread evenly.</summary>
        public Vector3 RandomPointInRange(Vector3 center, float range) =>
            center + Heading(random.Between(0, 360)) * random.Between(0, range);

        public float Between(float min, float max) => min + (max - min) * random.NextSingle();
    }

    internal static Vector3 Heading(float degrees)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
        return new(cos, 0, -sin);
    }
}
