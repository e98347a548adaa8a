using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Fishing;

/// <summary>Keeps the point that the camera follows on the ship, for as long as any fishing mode is on.</summary>
sealed class HandleFishingCameraFollowTargetSystem : FishingSystem
{
    protected override void OnCreated()
    {
        Require(World.AnyFishingMode);
        Require<FishingShipTag>();
    }

    protected override void Update(float delta) =>
        World.With<FishingCameraFollowTargetTag>().First?.Set(World.FishingShip.Get<WorldPosition>());

    protected override void OnStopped() => Get<IGameCamera>().StopFollowing();
}

abstract class FishingCameraFollowSystem<TModeTag> : FishingSystem
{
    protected abstract FishingCameraConfig Config { get; }

    protected override void OnCreated()
    {
        Require<TModeTag>();
        Require<FishingCameraFollowTargetTag>();
    }

    protected override void OnStarted()
    {
        var target = World.With<FishingCameraFollowTargetTag>().First!.Value.Set(new OverriddenZoomTarget(Config.Zoom));
        Get<IGameCamera>().Follow(new CameraFollowMode(target, ZoomMode.ZoomInAndOut)
        {
            CameraFocusPositionOffset = Config.FocusPositionOffset,
        });
    }
}

sealed class SetFishingCameraFollowSystem : FishingCameraFollowSystem<TidewoodFlagFishingTag>
{
    protected override FishingCameraConfig Config => Fishing.FishingCameraConfig;
}

sealed class SetCastingCameraFollowSystem : FishingCameraFollowSystem<TidewoodFlagCastingTag>
{
    protected override FishingCameraConfig Config => Fishing.ReelingCameraConfig;
}
