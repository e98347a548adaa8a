using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.World.Camera;

/// <summary>How the camera behaves while one of these modes is on. Lengths are tiles, rates are per second.</summary>
sealed record CameraProfile(TidewoodFlag ActiveWhen)
{
    public bool IsDragEnabled { get; init; } = true;

    public bool IsZoomEnabled { get; init; } = true;

    /// <summary>Moves on its own while a building is dragged near the window's edge.</summary>
    public bool IsPanEnabled { get; init; }

    public ZoomRange Zoom { get; init; } = new(24, 78);

    /// <summary>The zoom that a flight to a place ends with.</summary>
    public float DefaultFollowZoom { get; init; } = 34;

    /// <summary>The first that fits the modes holds; the last one fits always.</summary>
    public static CameraProfile For(TidewoodFlag modes) =>
        All.First(profile => profile.ActiveWhen == TidewoodFlag.None || (profile.ActiveWhen & modes) != 0);

    static readonly CameraProfile[] All =
    [
        new(TidewoodFlag.Reeling | TidewoodFlag.Casting) { IsDragEnabled = false, IsZoomEnabled = false },
        new(TidewoodFlag.PlacementMode | TidewoodFlag.EditMode) { IsPanEnabled = true },
        new(TidewoodFlag.None),
    ];
}

/// <summary>How near and far the camera may rest. Beyond that it can be pulled a little, and springs back.</summary>
readonly record struct ZoomRange(float Nearest, float Farthest)
{
    const float Elastic = 1.2f;

    public float Clamp(float zoom) => Math.Clamp(zoom, Nearest, Farthest);

    public float ClampElastic(float zoom) => Math.Clamp(zoom, Nearest / Elastic, Farthest * Elastic);
}

/// <summary>What a flight may do to the zoom.</summary>
public enum ZoomMode { ZoomInAndOut, ZoomInOnly, ZoomOutOnly, ZoomUnchanged }
