using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.World.Camera;

/// <summary>How the camera behaves while one of these modes is on; None means while no mode is on.</summary>
sealed record GameCameraProfile(TidewoodFlag ActiveWhen)
{
    public static readonly GameCameraProfile Default = new(TidewoodFlag.None);

    /// <summary>The last one that matches holds.</summary>
    public static readonly GameCameraProfile[] All =
    [
        Default,
        new(TidewoodFlag.Everything),
        new(TidewoodFlag.PlacementMode | TidewoodFlag.EditMode) { MovementSettings = new() { IsPanEnabled = true } },
        new(TidewoodFlag.Reeling | TidewoodFlag.Casting)
        {
            MovementSettings = new() { IsDragEnabled = false },
            ZoomSettings = new() { IsEnabled = false },
        },
    ];

    public CameraMovementSettings MovementSettings { get; init; } = new();

    public CameraZoomSettings ZoomSettings { get; init; } = new();

    public CameraSeamlessZoomSettings SeamlessZoomSettings { get; init; } = new();

    public bool Matches(TidewoodFlag modes) => modes == ActiveWhen || (modes & ActiveWhen) != 0;

    public void ApplyTo(Entity viewPoint) => viewPoint.Set(MovementSettings).Set(ZoomSettings).Set(SeamlessZoomSettings);
}

/// <summary>Gives the view point the settings and the limits of the modes that are on.</summary>
[RunsIn(SystemGroup.Input)]
sealed class CameraProfileSystem : CameraSystem
{
    TidewoodFlag applied;

    protected override void Update(float delta)
    {
        var modes = Get<ITidewoodGlobalsService>().ActiveFlags;
        if (modes == applied) return;
        applied = modes;
        Movement.Limits.Modes = modes;
        foreach (var profile in GameCameraProfile.All)
            if (profile.Matches(modes)) profile.ApplyTo(ViewPoint);
    }
}
