namespace Kestrel.Tidewood.Engine.Motion;

/// <summary>
/// How a change is spread over its time. The numbers are data; unknown ones mean <see cref="OutQuad"/>.
/// </summary>
public enum Ease
{
    Unset = 0,
    Linear,
    InSine, OutSine, InOutSine,
    InQuad, OutQuad, InOutQuad,
    InCubic, OutCubic, InOutCubic,
    InQuart, OutQuart, InOutQuart,
    InQuint, OutQuint, InOutQuint,
    InExpo, OutExpo, InOutExpo,
    InCirc, OutCirc, InOutCirc,
    InElastic, OutElastic, InOutElastic,
    InBack, OutBack, InOutBack,
    InBounce, OutBounce, InOutBounce,

    /// <summary>At the end from the beginning.</summary>
    Done = 36,

    /// <summary>For timeline clips that bring a curve of their own.</summary>
    Custom = 37,
}
