using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.World.Camera;

/// <summary>On the view point while the player's zoom lasts: the ground at this point stays in place.</summary>
readonly record struct CameraZoomPivot(Vector2 WindowPoint);

/// <summary>Turns the wheel and pinches into zoom targets.</summary>
[RunsIn(SystemGroup.Simulation, Place.Last)]
sealed class CameraZoomSystem : CameraSystem
{
    protected override void OnCreated() => Require<CameraInputZoom>();

    protected override void Update(float delta)
    {
        if (!Zooming.Settings.IsEnabled) return;
        var input = ViewPoint.Get<CameraInputZoom>();
        if (input.ScrollValue is { } step)
        {
            Zooming.HandleScrollInput(step, Now);
            // Coming nearer is aimed at something. Going out isn't, and would only push the map aside.
            if (step < 0) ViewPoint.Set(new CameraZoomPivot(Input.PointerPosition));
            else ViewPoint.Remove<CameraZoomPivot>();
            return;
        }
        if (input.Pinch is var (fingers, previous))
        {
            Zooming.HandleTouchInput(SpreadOf(fingers), SpreadOf(previous), Now, delta);
            ViewPoint.Set(new CameraZoomPivot((fingers.TouchPosition + fingers.Touch2Position) / 2));
        }
        if (input.InputStoppedThisIsALastTransmission) Movement.StopMovement();
    }

    float SpreadOf(Touches fingers) =>
        (GroundAt(fingers.TouchPosition) - GroundAt(fingers.Touch2Position))?.Length() ?? 0;
}

/// <summary>Moves the zoom towards its target, and back into the resting range once the wheel has stopped.</summary>
[RunsIn(SystemGroup.Simulation, Place.Last)]
sealed class CameraZoomLerpSystem : CameraSystem
{
    protected override void Update(float delta)
    {
        var settings = Zooming.Settings;
        var (target, end, rateOverride, useLerp) = Zooming.Target;
        var rate = rateOverride > 0 ? rateOverride : settings.ZoomLerp;
        if (Now > end + delta && settings.ZoomMinMax.Clamp(target) != target)
        {
            target = settings.ZoomMinMax.Clamp(target);
            rate = settings.AutoZoomLerp;
            useLerp = true;
        }

        var before = Zooming.Value;
        var hasArrived = MathF.Abs(target - before) <= settings.ZoomChangeEpsilon;
        if (hasArrived || ViewPoint.Has<CameraJumpMode>() || ViewPoint.Has<CameraFollowMode>())
            ViewPoint.Remove<CameraZoomPivot>();
        if (hasArrived) return;

        var after = useLerp ? float.Lerp(target, before, MathF.Exp(-rate * delta)) : target;
        ViewPoint.Set(new Zoom(after));
        if (ViewPoint.TryGet<CameraZoomPivot>(out var pivot) && GroundAt(pivot.WindowPoint) is { } ground)
            Movement.Shift((ground - Movement.Position) * (1 - after / before));
        else if (after > before && Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.SeamlessZoomMode))
        {
            // Only from the middle does the farthest zoom show all islands.
            var wayOut = MathF.Max(target, settings.ZoomMinMax.Max) - before;
            Movement.Shift((Movement.Middle - Movement.Position) * ((after - before) / wayOut));
        }
    }
}

/// <summary>Remembers the zoom target that stays for a while with no mode on; features return to it.</summary>
[RunsIn(SystemGroup.Input)]
sealed class UpdatePreferredZoomLevelSystem : CameraSystem
{
    protected override void Update(float delta)
    {
        if (Get<ITidewoodGlobalsService>().ActiveFlags != TidewoodFlag.None) return;
        var level = ViewPoint.Get<CameraPreferredZoomLevel>();
        var target = Zooming.Target.Value;
        if (level.LastKnownZoomLevel != target)
            ViewPoint.Set(level with { LastKnownZoomLevel = target, UpdateTimestamp = Now });
        else if (Now > level.UpdateTimestamp + Zooming.Settings.DelayBeforeSettingPreferredZoomLevel)
            ViewPoint.Set(level with { PreferredZoomLevel = target });
    }
}
