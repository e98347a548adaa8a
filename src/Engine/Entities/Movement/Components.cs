using System.Numerics;

namespace Kestrel.Tidewood.Engine.Entities.Movement;

/// <summary>Where the entity wants to go. Removed once it is there.</summary>
public record struct MovementDestination(Vector3 Value);

/// <summary>For one frame after arrival.</summary>
public record struct MovementDestinationReachedTag;

/// <summary>The desired direction, of any length; zero to stand still.</summary>
public record struct DesiredMovementVector(Vector3 Value);

/// <param name="MovementSpeed">Units a second.</param>
/// <param name="TurningSpeed">Degrees a second.</param>
/// <param name="MinimumSpeedFactor">The share of its speed that it keeps while it faces the wrong way.</param>
public record struct MovementConfigData(float MovementSpeed, float TurningSpeed, float MinimumSpeedFactor);

/// <summary>Units a second.</summary>
public record struct CurrentMovementSpeed(float Value);

/// <summary>Units a second.</summary>
public record struct Velocity(Vector3 Value);

/// <summary>How fast velocity fades: this share of it, times the seconds of a frame.</summary>
public record struct VelocityDamping(float Value);

/// <summary>The entity stays near colliders of this layer.</summary>
public readonly record struct CheckAgainstConfiner(string Layer);

/// <summary>Colliders of this layer stand in the entity's way.</summary>
public readonly record struct CheckAgainstCollider(string Layer);
