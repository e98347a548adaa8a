namespace Kestrel.Tidewood.Design.Fishing;

/// <summary>How a fish notices the bobber: by facing it, or just by being near.</summary>
public enum FishLockOnType { VisionCone, Radius }

/// <summary>
/// How a shadow behaves. Times are seconds, distances world units; left out, a value is that of a small, easy fish.
/// </summary>
public sealed record FishConfigData
{
    public float MovementSpeed { get; init; } = 1.3f;
    public float FleeingMovementSpeedFactor { get; init; } = 4;

    /// <summary>Degrees a second.</summary>
    public float TurningSpeed { get; init; } = 220;

    /// <summary>The share of its speed that it keeps while it turns.</summary>
    public float MinimumSpeedFactor { get; init; } = .3f;

    public float DecelerationRate { get; init; } = 2.5f;

    /// <summary>The length of one swim between two rests.</summary>
    public float MinMovementDistance { get; init; } = 1.8f;
    public float MaxMovementDistance { get; init; } = 3.2f;
    public float MinimumIdleInSeconds { get; init; } = .8f;
    public float MaximumIdleInSeconds { get; init; } = 2.5f;

    public FishLockOnType FishLockOnType { get; init; }
    public float BobberDetectionRange { get; init; } = 4;

    /// <summary>The cosine of the angle to each side within which it sees the bobber: 0 is a half circle.</summary>
    public float BobberDetectionConeFactor { get; init; }

    /// <summary>The fish carries these two, but no rule reads them.</summary>
    public float BobberSlowDetectionRange { get; init; }
    public float BobberSlowDetectionTime { get; init; }

    public float MinWaitingTimeBeforeSwimmingToBobberInSeconds { get; init; } = .5f;
    public float MaxWaitingTimeBeforeSwimmingToBobberInSeconds { get; init; } = 1;

    /// <summary>The last nibble is the bite.</summary>
    public int MinimumNibbleAmount { get; init; } = 2;
    public int MaximumNibbleAmount { get; init; } = 3;
    public float MinimumTimeBetweenNibbles { get; init; } = .3f;
    public float MaximumTimeBetweenNibbles { get; init; } = .9f;

    /// <summary>How long the player has to answer a bite.</summary>
    public float MinTimeOfNotReelingBeforeFishFleesInSeconds { get; init; } = 1.8f;
    public float MaxTimeOfNotReelingBeforeFishFleesInSeconds { get; init; } = 2.2f;

    public float MovementDistanceBetweenNibbles { get; init; } = .6f;
    public float NibbleBackwardsMovementTime { get; init; } = .45f;
    public float NibbleForwardsMovementTime { get; init; } = .2f;

    public bool FleesIfBobberLandsTooClose { get; init; }

    /// <summary>A bobber that lands so near startles it.</summary>
    public float FleeRange { get; init; } = 1;

    public float FleeDistance { get; init; } = 5;

    /// <summary>A fish that flees past so near startles it.</summary>
    public float FleeStartleDistance { get; init; } = .8f;

    /// <summary>Units a second squared. Each press of the reel must make up for it.</summary>
    public float FishPullForce { get; init; } = 2.5f;

    public float TimeBetweenPullAngleChange { get; init; } = .8f;

    /// <summary>The share of its flight after which it shrinks away.</summary>
    public float FleePercentageBeforeScaleDown { get; init; } = .4f;

    public float RespawnTime { get; init; } = 4;
    public float SpawnScaleUpTime { get; init; } = .8f;
}
