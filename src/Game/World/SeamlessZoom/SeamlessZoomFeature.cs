using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.World.SeamlessZoom;

/// <summary>From a doorstep to the map without a cut: what matters grows, what is small gives way.</summary>
sealed class SeamlessZoomFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service<ISeamlessZoomService>(new SeamlessZoomService());
        game.System<UpdateSeamlessZoomTidewoodFlagSystem>();
        game.System<ActivateInputBySeamlessZoomFlagSystem>();
        game.System<DisableObjectsOnSeamlessZoomSystem>();
        game.System<SyncWorldPositionToSeamlessZoomInputSystem>();
        game.System<UpdateCurrentSeamlessZoomTargetSystem>();
        game.System<ApplySeamlessZoomValuesSystem>();
        game.System<ObjectSeamlessZoomSystem>();
    }
}
