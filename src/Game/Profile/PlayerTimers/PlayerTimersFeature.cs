using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Profile.PlayerTimers;

/// <summary>Cooldowns that the server keeps for the player, such as that of the free lure.</summary>
sealed class PlayerTimersFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var timers = game.Service(new PlayerTimerService());
        game.GameState(GameStateStep.Timers, state => timers.SetTimers(state.Timer));
    }
}
