using Kestrel.Tidewood.Engine.Motion;

namespace Kestrel.Tidewood.Game.World.SeamlessZoom;

/// <summary>How things change when the camera goes far out.</summary>
public interface ISeamlessZoomService
{
    /// <summary>Of the buildings that find room on the map.</summary>
    int FinalObjectZoomScale { get; }

    /// <summary>Of those that don't.</summary>
    int FinalObjectShrinkScale { get; }

    /// <summary>
    /// Seconds that the whole transition takes at least; half as many for what has both a position and a scale.
    /// </summary>
    float SeamlessZoomDuration { get; }

    Ease SeamlessZoomEase { get; }

    float EaseAmplitude { get; }

    float EasePeriod { get; }
}

sealed class SeamlessZoomService : ISeamlessZoomService
{
    public int FinalObjectZoomScale => 2;

    public int FinalObjectShrinkScale => 0;

    public float SeamlessZoomDuration => .3f;

    public Ease SeamlessZoomEase => Ease.Linear;

    public float EaseAmplitude => 2;

    public float EasePeriod => 0;
}
