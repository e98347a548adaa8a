using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.World.Camera;

/// <summary>How the camera behaves while one of these modes is on; None means while no mode is on.</summary>
sealed record GameCameraProfile(TidewoodFlag ActiveWhen)
{
    const float UsualAspectRatio = 16f / 9;

    public static readonly GameCameraProfile Default = new(TidewoodFlag.None);

    /// <summary>For modes that need everything where it really stands: it ends before the map begins.</summary>
    static readonly CameraZoomSettings Near = new() { ZoomMinMax = new(20, 79) };

    /// <summary>The last one that matches holds.</summary>
    static readonly GameCameraProfile[] All =
    [
        Default,
        new(TidewoodFlag.Everything),
        new(TidewoodFlag.SeamlessZoomMode) { MovementSettings = new() { KeyboardMoveSensitivity = 90 } },
        new(TidewoodFlag.PlacementMode | TidewoodFlag.EditMode)
        {
            MovementSettings = new() { IsPanEnabled = true },
            ZoomSettings = Near,
        },
        new(TidewoodFlag.Reeling | TidewoodFlag.Casting)
        {
            MovementSettings = new() { IsDragEnabled = false },
            ZoomSettings = Near with { IsEnabled = false },
        },
        new(TidewoodFlag.Boatyard)
        {
            MovementSettings = new() { IsDragEnabled = false },
            ZoomSettings = new() { ZoomMinMax = new(8, 79) },
        },
    ];

    public CameraMovementSettings MovementSettings { get; init; } = new();

    /// <summary>Whether limits hold at all. Only the default profile's counts.</summary>
    public bool ShouldBeRestrictedToConfinerVolumes { get; init; } = true;

    public CameraZoomSettings ZoomSettings { get; init; } = new();

    public CameraSeamlessZoomSettings SeamlessZoomSettings { get; init; } = new();

    public static GameCameraProfile For(TidewoodFlag modes) =>
        All.Last(profile => modes == profile.ActiveWhen || (modes & profile.ActiveWhen) != 0);

    /// <summary>A narrow window needs more distance to show the whole map.</summary>
    public void ApplyTo(Entity viewPoint, float aspectRatio = UsualAspectRatio)
    {
        var range = ZoomSettings.ZoomMinMax;
        if (range.Max > SeamlessZoomSettings.ScaleUpEnd)
            range = range with { Max = range.Max * MathF.Max(1, UsualAspectRatio / aspectRatio) };
        viewPoint.Set(MovementSettings).Set(ZoomSettings with { ZoomMinMax = range }).Set(SeamlessZoomSettings);
    }
}

/// <summary>Gives the view point the settings of the modes that are on.</summary>
[RunsIn(SystemGroup.Input)]
sealed class CameraProfileSystem : CameraSystem
{
    (TidewoodFlag Modes, Vector2 Window) applied;

    protected override void Update(float delta)
    {
        var modes = Get<ITidewoodGlobalsService>().ActiveFlags;
        var window = RenderCamera.WindowSize;
        if (applied == (modes, window)) return;
        var isResized = applied.Modes == modes;
        var isAllTheWayOut = Zooming.Target.Value >= Zooming.Settings.ZoomMinMax.Max;
        applied = (modes, window);
        GameCameraProfile.For(modes).ApplyTo(ViewPoint, window.X / window.Y);
        if (!isResized || !isAllTheWayOut || !modes.HasFlag(TidewoodFlag.SeamlessZoomMode)) return;
        // The map shows all islands again, also if it was dragged aside. A flight finds the new zoom by itself.
        if (!RenderCamera.IsSteeredByGame)
            Get<IGameCamera>().Focus(new(Movement.Middle.X, 0, Movement.Middle.Y), zoom: float.MaxValue);
    }
}
