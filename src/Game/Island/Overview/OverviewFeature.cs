using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Island.Overview;

/// <summary>The islands from afar: buildings on the map, and badges for what waits outside the window.</summary>
sealed class OverviewFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.System<BuildingZoomSetupSystem>();
        game.System<NewZoomAreaSystem>();
    }
}
