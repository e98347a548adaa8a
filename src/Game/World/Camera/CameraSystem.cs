using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.World.Input;

namespace Kestrel.Tidewood.Game.World.Camera;

/// <summary>A system that works on the view point. <see cref="CameraFeature"/> lists them in their order.</summary>
abstract class CameraSystem : GameSystem
{
    protected Entity ViewPoint => Get<IGameCamera>().ViewPoint;

    protected CameraMovementAspect Movement => ViewPoint.Get<CameraMovementAspect>();

    protected CameraMovementSettings MovementSettings => ViewPoint.Get<CameraMovementSettings>();

    protected CameraZoomAspect Zooming => new(ViewPoint);

    protected WorldCamera RenderCamera => Get<WorldCamera>();

    protected IInputService Input => Get<IInputService>();

    protected double Now => Stage.Loop.Now;

    /// <summary>A press that moves the camera neither taps nor lifts a building.</summary>
    protected void BlockOtherInput()
    {
        Input.BlockAction(IslandInput.SelectGridObject, GetType());
        Input.BlockAction(IslandInput.BuildingLongTap, GetType());
    }

    protected void UnblockOtherInput()
    {
        Input.UnblockAction(IslandInput.SelectGridObject, GetType());
        Input.UnblockAction(IslandInput.BuildingLongTap, GetType());
    }

    protected Vector2? GroundAt(Vector2 windowPoint) =>
        RenderCamera.GroundAt(windowPoint) is { } ground ? new(ground.X, ground.Z) : null;

    /// <summary>Moves on towards having a point in the middle of the window. True once it is there.</summary>
    protected bool Approach(Vector3 target, float? rate, float delta)
    {
        var forward = RenderCamera.Forward;
        var ground = forward.Y == 0 ? target : target - forward * (target.Y / forward.Y);
        return Movement.Approach(new(ground.X, ground.Z), rate ?? MovementSettings.MoveLerpAutoFollow,
            MovementSettings.TargetReachedThreshold, delta);
    }
}
