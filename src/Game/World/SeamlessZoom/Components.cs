using System.Numerics;

namespace Kestrel.Tidewood.Game.World.SeamlessZoom;

/// <summary>Where an entity stands and how large it is: usually, and with the camera all the way out.</summary>
public readonly record struct SeamlessZoomInput(
    Vector3 FinalPosition, Vector3 FinalScale, Vector3 OriginalPosition, Vector3 OriginalScale)
{
    public bool Shrinks => FinalScale.X < OriginalScale.X;

    /// <summary>For something of the usual size that grows or shrinks where it stands.</summary>
    public static SeamlessZoomInput InPlace(Vector3 position, float finalScale) =>
        new(position, new(finalScale), position, Vector3.One);
}

/// <summary>
/// How far an entity is between its two arrangements, and how far it should be: 0 is the usual one. An entity that
/// comes without it gets it, and starts where all others are.
/// </summary>
public record struct SeamlessZoomOutput(float CurrentTransitionProgress, float TargetTransitionProgress);

/// <summary>The entity moves by itself: only its scale follows the zoom.</summary>
public readonly record struct SyncWorldPositionWithSeamlessZoomInputTag;

/// <summary>The entity is hidden while the seamless zoom mode is on.</summary>
public readonly record struct DisableOnZoomTag;

/// <summary>On the camera's view point: the progress that its zoom asks of what grows, and of what shrinks.</summary>
public readonly record struct SeamlessZoomProgress(float ScaleUp, float ScaleDown)
{
    public bool HasBegun => ScaleUp > 0 || ScaleDown > 0;
}
