using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.World.Camera;

/// <summary>The island's camera. Its systems run in this order, after the features have said what they want.</summary>
sealed class CameraFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service<IGameCamera>(new GameCamera());

        game.System<InputCameraMovementSystem>();
        game.System<InputCameraZoomSystem>();
        game.System<CameraProfileSystem>();
        game.System<UpdatePreferredZoomLevelSystem>();

        game.System<CameraPlayerControlledSystem>();
        game.System<CameraZoomSystem>();
        game.System<CameraFollowSystem>();
        game.System<CameraJumpSystem>();
        game.System<CameraZoomLerpSystem>();
        game.System<CameraRigSystem>();
    }
}
