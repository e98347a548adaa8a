using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;

namespace Kestrel.Tidewood.Game.World.Camera;

/// <summary>Lengths are tiles, rates are per second.</summary>
public sealed record CameraMovementSettings
{
    public bool IsDragEnabled { get; init; } = true;

    /// <summary>Moves on its own while a building is dragged near the window's edge.</summary>
    public bool IsPanEnabled { get; init; }

    public float TargetReachedThreshold { get; init; } = .12f;

    /// <summary>Tiles a second while a key is held.</summary>
    public float KeyboardMoveSensitivity { get; init; } = 26;

    public float MoveLerpAutoFollow { get; init; } = 6;

    /// <summary>Tiles a second for each pixel that the pointer is inside the band along the edge.</summary>
    public float PanSpeed { get; init; } = .25f;

    /// <summary>The share of the window that the bands on two opposite edges take together.</summary>
    public Vector2 PanEdgeRelativeSize { get; init; } = new(.18f);

    /// <summary>A share of the window's width.</summary>
    public float DragDeadZoneRadiusInScreenSpace { get; init; } = .005f;

    public float VelocityDamping { get; init; } = 6;
}

/// <summary>Zooms are tiles, rates are per second, delays are seconds.</summary>
public sealed record CameraZoomSettings
{
    const float Elasticity = 1.15f;

    // Unless a profile sets these, they follow from ZoomMinMax, which changes with the window's shape.
    readonly float? scrollZoomSpeed, scrollValueMultiplierValue;
    readonly ZoomRange? zoomMinMaxElastic;

    public bool IsEnabled { get; init; } = true;

    public float ZoomChangeEpsilon { get; init; } = .01f;

    public float ZoomLerp { get; init; } = 12;

    /// <summary>The rate of the spring-back into <see cref="ZoomMinMax"/>.</summary>
    public float AutoZoomLerp { get; init; } = 6;

    /// <summary>One step of the wheel at the nearest zoom.</summary>
    public float ScrollZoomSpeed
    {
        get => scrollZoomSpeed ?? ZoomMinMaxElastic.Min * .24f;
        init => scrollZoomSpeed = value;
    }

    public Ease ScrollValueMultiplierEaseFunction { get; init; } = Ease.Linear;

    /// <summary>With the linear curve, the default makes each step the same share of the zoom.</summary>
    public float ScrollValueMultiplierValue
    {
        get => scrollValueMultiplierValue ?? ZoomMinMaxElastic.Max / ZoomMinMaxElastic.Min - 1;
        init => scrollValueMultiplierValue = value;
    }

    public float DelayZoomBackAfterLastScroll { get; init; } = .25f;

    public float DelayBeforeSettingPreferredZoomLevel { get; init; } = 1.5f;

    /// <summary>How near and far the camera may rest. The farthest shows all islands around the home island.</summary>
    public ZoomRange ZoomMinMax { get; init; } = new(20, 265);

    /// <summary>How far the wheel can pull it for a moment.</summary>
    public ZoomRange ZoomMinMaxElastic
    {
        get => zoomMinMaxElastic ?? new(ZoomMinMax.Min / Elasticity, ZoomMinMax.Max * Elasticity);
        init => zoomMinMaxElastic = value;
    }

    public float DefaultFollowZoomTarget { get; init; } = 34;

    /// <summary>The zoom at which things that keep their size on screen have the scale 1.</summary>
    public float WorldCanvasZoomScaleReferenceValue { get; init; } = 46;
}

/// <summary>
/// Between which zooms things grow and shrink. All are the same: a camera that rests in between would show a town that
/// is neither on the island nor on the map.
/// </summary>
public sealed record CameraSeamlessZoomSettings
{
    const float MapBegins = 112;

    public bool IsEnabled { get; init; } = true;

    public float ScaleUpStart { get; init; } = MapBegins;

    public float ScaleUpEnd { get; init; } = MapBegins;

    public float ScaleDownStart { get; init; } = MapBegins;

    public float ScaleDownEnd { get; init; } = MapBegins;
}

public readonly record struct ZoomRange(float Min, float Max)
{
    public float Clamp(float zoom) => MathF.Max(Min, MathF.Min(Max, zoom));
}
