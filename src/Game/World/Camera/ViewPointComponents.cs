namespace Kestrel.Tidewood.Game.World.Camera;

/// <summary>The one entity that is the point at which the camera looks.</summary>
public readonly record struct FreeCameraViewPointTag;

/// <summary>The camera's distance from the view point, in tiles.</summary>
public readonly record struct Zoom(float Value);

/// <summary>What <see cref="Zoom"/> moves towards. The spring-back never rewrites it.</summary>
/// <param name="TimeZoomEnd">Until then, in the loop's seconds, a value outside the resting range is honoured.</param>
/// <param name="LerpValueOverride">Per second; 0 for the profile's rate.</param>
/// <param name="UseLerp">Without it the zoom takes the value at once.</param>
public readonly record struct ZoomTarget(
    float Value, double TimeZoomEnd = 0, float LerpValueOverride = 0, bool UseLerp = true);

/// <param name="PreferredZoomLevel">The zoom that the player settled on.</param>
/// <param name="LastKnownZoomLevel">The zoom target as last seen.</param>
/// <param name="UpdateTimestamp">When that changed, in the loop's seconds.</param>
public readonly record struct CameraPreferredZoomLevel(
    float PreferredZoomLevel, float LastKnownZoomLevel = 0, double UpdateTimestamp = 0);
