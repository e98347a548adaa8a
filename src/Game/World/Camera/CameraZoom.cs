/*
 * Eases a camera distance towards a target. Turning and setting change only Target; Update, run
 * with the seconds gone by, moves Value after it, while Jump moves both at once. The range comes
 * with each call and isn't kept, so a changed one counts from the next call.
 */
namespace Kestrel.Tidewood.Game.World.Camera;

/// <summary>The camera's distance on its way to where it shall be.</summary>
sealed class CameraZoom
{
    const float Rate = 9, SpringBackRate = 6, SpringBackDelay = .25f, Epsilon = .01f, Step = 1.13f;

    float sinceInput = SpringBackDelay;

    public float Value { get; private set; } = 46;

    public float Target { get; private set; } = 46;

    /// <summary>Up, away from the player, comes nearer. Steps add up, however fast they follow.</summary>
    public void Turn(float notches, ZoomRange range)
    {
        // Two notches up from 46 aim at 46 / 1.13² ≈ 36; two down lead back, unless a clamp cut
        // in.
        Target = range.ClampElastic(Target * MathF.Pow(Step, -notches));
        sinceInput = 0;
    }

    public void Set(float zoom, ZoomMode mode, ZoomRange range) => Target = range.Clamp(mode switch
    {
        ZoomMode.ZoomInOnly => MathF.Min(zoom, Target),
        ZoomMode.ZoomOutOnly => MathF.Max(zoom, Target),
        ZoomMode.ZoomUnchanged => Target,
        _ => zoom,
    });

    public void Jump(float zoom) => Value = Target = zoom;

    public void Update(float seconds, ZoomRange range)
    {
        sinceInput += seconds;
        var isReturning = sinceInput > SpringBackDelay && range.Clamp(Target) != Target;
        if (isReturning) Target = range.Clamp(Target);
        if (Value == Target) return;
        var rate = isReturning ? SpringBackRate : Rate;
        Value += (Target - Value) * (1 - MathF.Exp(-rate * seconds));
        // The exponential share alone would only creep closer; the snap lets the equality check
        // above end the work.
        if (MathF.Abs(Target - Value) < Epsilon) Value = Target;
    }
}
