using System.Numerics;

namespace Kestrel.Tidewood.Game.Fishing;

public sealed record FishingConfigAsset(FishingShipConfigData FishingShipConfigData);

/// <summary>The ship, and the ranges of a cast. Distances are world units.</summary>
public sealed record FishingShipConfigData
{
    public float MovementSpeed { get; init; } = 6;

    /// <summary>Degrees a second.</summary>
    public float TurningSpeed { get; init; } = 130;

    /// <summary>The share of its speed that it keeps while it turns.</summary>
    public float MinimumSpeedFactor { get; init; } = .3f;

    public float DecelerationRate { get; init; } = 2.5f;
    public float MinCastingDistance { get; init; } = 3.2f;

    /// <summary>The longest cast.</summary>
    public float ReelingRange { get; init; } = 9;

    /// <summary>How far beyond the longest cast a hooked fish must get to escape.</summary>
    public float EscapeRangeGraceArea { get; init; } = 3;

    /// <summary>The speed that one press of the reel adds, and the most that a bobber reaches.</summary>
    public float ReelingSpeed { get; init; } = 3;

    /// <summary>With half the longest shadow on top, less than the shortest cast: no fish is landed unfought.</summary>
    public float CatchRange { get; init; } = 1.7f;

    /// <summary>A ship that is sent there stops half as far away, which must leave water between the hulls.</summary>
    public float MarketShipIndicatorProximityRange { get; init; } = 8.8f;
}

/// <param name="FocusPositionOffset">From the ship to the middle of the window.</param>
/// <param name="Zoom">The camera's distance.</param>
public readonly record struct FishingCameraConfig(Vector3 FocusPositionOffset, float Zoom);
