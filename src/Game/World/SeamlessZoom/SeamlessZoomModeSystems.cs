/*
 * Derives the seamless zoom's progress from the camera and applies what the mode forbids or hides.
 * The first system stores the progress on the view point, where
 * UpdateCurrentSeamlessZoomTargetSystem reads it, and enters or leaves the mode. The other two run
 * only while TidewoodFlagSeamlessZoomTag is there, and undo in OnStopped what they did in
 * OnStarted.
 */
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Input;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.World.SeamlessZoom;

/// <summary>Turns the camera's zoom into progress. The mode is on while there is any.</summary>
[RunsIn(SystemGroup.Movement)]
sealed class UpdateSeamlessZoomTidewoodFlagSystem : GameSystem
{
    /// <summary>
    /// Held from the first progress above 0 until both are back at 0; null means that the mode
    /// isn't entered from here, which keeps Enter to one call per stretch.
    /// </summary>
    IDisposable? mode;

    protected override void Update(float delta)
    {
        var camera = Get<IGameCamera>();
        var settings = camera.ViewPoint.Get<CameraSeamlessZoomSettings>();
        if (!settings.IsEnabled) return;
        var progress = new SeamlessZoomProgress(
            Progress(camera.Zoom, settings.ScaleUpStart, settings.ScaleUpEnd),
            Progress(camera.Zoom, settings.ScaleDownStart, settings.ScaleDownEnd));
        camera.ViewPoint.Set(progress);
        Get<Scenery>().DetailHeight = 1 - progress.ScaleDown;
        if (progress.HasBegun) mode ??= Get<ITidewoodGlobalsService>().Enter(TidewoodFlag.SeamlessZoomMode);
        else Leave();
    }

    void Leave()
    {
        mode?.Dispose();
        mode = null;
    }

    /// <summary>
    /// With start 10 and end 20, a zoom of 15 gives .5. Testing the ends first also avoids a
    /// division by zero when both are equal.
    /// </summary>
    static float Progress(float zoom, float start, float end) =>
        zoom >= end ? 1 : zoom <= start ? 0 : (zoom - start) / (end - start);
}

/// <summary>Buildings can't be lifted while they aren't where they really stand.</summary>
[RunsIn(SystemGroup.Movement)]
sealed class ActivateInputBySeamlessZoomFlagSystem : GameSystem
{
    protected override void OnCreated() => Require<TidewoodFlagSeamlessZoomTag>();

    protected override void OnStarted() => Get<IInputService>().BlockAction(IslandInput.BuildingLongTap, GetType());

    /// <summary>
    /// Names the same action and type as the block in OnStarted, so that the two calls match.
    /// </summary>
    protected override void OnStopped() => Get<IInputService>().UnblockAction(IslandInput.BuildingLongTap, GetType());
}

[RunsIn(SystemGroup.Movement)]
sealed class DisableObjectsOnSeamlessZoomSystem : GameSystem
{
    protected override void OnCreated() => Require<TidewoodFlagSeamlessZoomTag>();

    protected override void OnStarted()
    {
        foreach (var entity in World.With<DisableOnZoomTag>()) entity.Hide(HideReasons.SeamlessZoom);
    }

    /// <summary>
    /// OnStarted covers what has the tag when the mode begins; this catches entities that get it
    /// later.
    /// </summary>
    protected override void Update(float delta)
    {
        foreach (var entity in World.With<DisableOnZoomTag>().Changed<DisableOnZoomTag>())
            entity.Hide(HideReasons.SeamlessZoom);
    }

    protected override void OnStopped()
    {
        // The entities sought here are hidden by now, hence Everything instead of the plain query
        // used above.
        foreach (var entity in World.Everything.Holding<DisableOnZoomTag>()) entity.Show(HideReasons.SeamlessZoom);
    }
}
