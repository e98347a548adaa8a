using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Services;

/// <summary>The ways for the game to fail: what the player is told, and what is reported.</summary>
sealed class ServicesFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new GameErrorService());
        game.Service(new ErrorLogService(game.Options));
    }
}
