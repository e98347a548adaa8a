using static System.MathF;

namespace Kestrel.Tidewood.Engine.Motion;

public static class EaseCurves
{
    /// <summary>
    /// The share of the way covered after <paramref name="time"/> of <paramref name="duration"/>: exactly 0 at the
    /// beginning and 1 at the end. Back and elastic curves leave that range in between.
    /// </summary>
    /// <param name="overshoot">How far back curves swing, and the amplitude of elastic ones from 1 on.</param>
    /// <param name="period">Of one elastic swing; 0 chooses one that suits the duration.</param>
    public static float Evaluate(
        this Ease ease, float time, float duration = 1, float overshoot = 1.70158f, float period = 0)
    {
        if (ease == Ease.Done || time >= duration) return 1;
        if (time <= 0) return 0;
        if (ease is <= Ease.Unset or > Ease.InOutBounce) ease = Ease.OutQuad;
        if (ease == Ease.Linear) return time / duration;
        var variant = (ease - Ease.InSine) % 3;
        var family = ease - variant;
        var t = time / duration;
        return family == Ease.InElastic ? Elastic(variant, t, overshoot, period / duration) : variant switch
        {
            0 => In(family, t, overshoot),
            1 => 1 - In(family, 1 - t, overshoot),
            _ when t < .5f => In(family, 2 * t, overshoot * 1.525f) / 2,
            _ => 1 - In(family, 2 - 2 * t, overshoot * 1.525f) / 2,
        };
    }

    static float In(Ease family, float t, float overshoot) => family switch
    {
        Ease.InSine => 1 - Cos(t * PI / 2),
        Ease.InQuad => t * t,
        Ease.InCubic => t * t * t,
        Ease.InQuart => t * t * t * t,
        Ease.InQuint => t * t * t * t * t,
        Ease.InExpo => Pow(2, 10 * (t - 1)),
        Ease.InCirc => 1 - Sqrt(1 - t * t),
        Ease.InBack => t * t * ((overshoot + 1) * t - overshoot),
        _ => 1 - Bounce(1 - t),
    };

    static float Bounce(float t)
    {
        const float steepness = 7.5625f, width = 2.75f;
        var (middle, floor) = (t * width) switch
        {
            < 1 => (0, 0),
            < 2 => (1.5f, .75f),
            < 2.5f => (2.25f, .9375f),
            _ => (2.625f, .984375f),
        };
        t -= middle / width;
        return steepness * t * t + floor;
    }

    /// <summary>Not the mirror image of itself, unlike the others: its swing keeps its phase.</summary>
    static float Elastic(int variant, float t, float amplitude, float period)
    {
        if (period == 0) period = variant == 2 ? .45f : .3f;
        var shift = amplitude < 1 ? period / 4 : period / (2 * PI) * Asin(1 / amplitude);
        return variant switch
        {
            0 => -Swing(t - 1),
            1 => 1 + Swing(t),
            _ when t < .5f => -Swing(2 * t - 1) / 2,
            _ => 1 + Swing(2 * t - 1) / 2,
        };

        float Swing(float x) => Max(amplitude, 1) * Pow(2, -10 * Abs(x)) * Sin((x - shift) * 2 * PI / period);
    }
}
