using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;

namespace Kestrel.Tidewood.Game.World.Camera;

/// <summary>Lets the view point glide, and places the render camera behind it in the same frame.</summary>
[RunsIn(SystemGroup.Simulation, Place.Last)]
sealed class CameraRigSystem : CameraSystem
{
    protected override void Update(float delta)
    {
        Movement.Glide(delta);
        RenderCamera.Target = Get<IGameCamera>().Position;
        RenderCamera.Distance = Zooming.Value;
        RenderCamera.IsSteeredByGame = ViewPoint.Has<CameraJumpMode>() || ViewPoint.Has<CameraFollowMode>();
        var reference = Zooming.Settings.WorldCanvasZoomScaleReferenceValue;
        ViewPoint.Set(new WorldPosition(RenderCamera.Target));
        ViewPoint.Set(new CameraView(RenderCamera.Rotation, Zooming.Value, reference));
    }
}
