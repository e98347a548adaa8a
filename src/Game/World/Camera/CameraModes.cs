using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;

namespace Kestrel.Tidewood.Game.World.Camera;

/// <summary>On the view point while it flies to a place. No zoom target means the default follow zoom.</summary>
public readonly record struct CameraJumpMode(
    Vector3 WorldPosition, ZoomMode ZoomMode = ZoomMode.ZoomInAndOut, float? ZoomTarget = null)
{
    /// <summary>Per second, instead of the profile's.</summary>
    public float? OverwrittenMovementLerpValue { get; init; }

    /// <summary>Per second, instead of the profile's.</summary>
    public float? OverwrittenZoomLerpValue { get; init; }
}

/// <summary>On the view point while it goes after an entity.</summary>
public readonly record struct CameraFollowMode(Entity FollowTarget, ZoomMode ZoomMode = ZoomMode.ZoomInOnly)
{
    public bool ShouldStopWhenTargetReached { get; init; }

    /// <summary>Added to the target's position.</summary>
    public Vector3 CameraFocusPositionOffset { get; init; }

    /// <summary>Instead of the target's <see cref="OverriddenZoomTarget"/> or the default follow zoom.</summary>
    public float? OverwrittenTargetZoomLevel { get; init; }

    /// <summary>Per second, instead of the profile's.</summary>
    public float? OverwrittenMovementLerpValue { get; init; }

    /// <summary>Per second, instead of the profile's.</summary>
    public float? OverwrittenZoomLerpValue { get; init; }
}

/// <summary>What a request may do to the zoom.</summary>
public enum ZoomMode { ZoomInAndOut, ZoomInOnly, ZoomOutOnly, ZoomUnchanged }

public static class ZoomModeExtensions
{
    public static float GetNewZoomValueBasedOnZoomMode(this ZoomMode mode, float wanted, float current) => mode switch
    {
        ZoomMode.ZoomInOnly => MathF.Min(wanted, current),
        ZoomMode.ZoomOutOnly => MathF.Max(wanted, current),
        ZoomMode.ZoomUnchanged => current,
        _ => wanted,
    };
}
