using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Motion;

namespace Kestrel.Tidewood.Game.World.Camera;

/// <summary>The ways in which the view point gets a new zoom target.</summary>
readonly struct CameraZoomAspect(Entity viewPoint)
{
    public CameraZoomSettings Settings => viewPoint.Get<CameraZoomSettings>();

    public float Value => viewPoint.Get<Zoom>().Value;

    public ZoomTarget Target => viewPoint.Get<ZoomTarget>();

    /// <summary>A positive step zooms out. It starts from the current zoom: quick steps don't add up.</summary>
    public void HandleScrollInput(float step, double now)
    {
        var wanted = Value + Settings.ScrollZoomSpeed * step * GetEaseCurvedScrollMultiplier(Value);
        var target = Settings.ZoomMinMaxElastic.Clamp(wanted);
        viewPoint.Set(new ZoomTarget(target, now + Settings.DelayZoomBackAfterLastScroll));
    }

    /// <summary>Follows a pinch without smoothing. Fingers on one spot change nothing.</summary>
    /// <param name="spread">The distance between the fingers, on the ground.</param>
    public void HandleTouchInput(float spread, float previousSpread, double now, float delta)
    {
        const float Together = 1e-7f;
        if (spread <= Together || previousSpread <= Together) return;
        var target = Settings.ZoomMinMaxElastic.Clamp(Value * previousSpread / spread);
        viewPoint.Set(Target with { Value = target, TimeZoomEnd = now + delta, UseLerp = false });
    }

    /// <summary>What a jump or a follow asks for in each of its frames.</summary>
    public void HandleFlight(float zoom, ZoomMode mode, float? rate, double now)
    {
        var target = Settings.ZoomMinMax.Clamp(mode.GetNewZoomValueBasedOnZoomMode(zoom, Target.Value));
        viewPoint.Set(new ZoomTarget(target, now + Settings.DelayZoomBackAfterLastScroll, rate ?? 0));
    }

    float GetEaseCurvedScrollMultiplier(float zoom)
    {
        var ease = Settings.ScrollValueMultiplierEaseFunction;
        var (min, max) = Settings.ZoomMinMaxElastic;
        var progress = ease == Ease.Unset ? 0 : ease.Evaluate(zoom - min, max - min, overshoot: 1);
        return Settings.ScrollValueMultiplierValue * progress + 1;
    }
}
