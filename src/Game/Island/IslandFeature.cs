using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Island;

/// <summary>The player's land, and everything that is built on it.</summary>
sealed class IslandFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new IslandRequests());
    }
}
