/*
 * Creates the counter service and feeds it from two sources: the game state, which also brings the
 * day's start time, and update notifications from the server.
 */
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Profile.PlayerActionCounters;

/// <summary>Actions that the player may do only so often in a day.</summary>
sealed class PlayerActionCountersFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        // Held as the interface, because the overload that takes a whole record is a default
        // interface method and can't be called through the class.
        IPlayerActionCountersService counters = game.Service(new PlayerActionCountersService());
        game.GameState(GameStateStep.ActionCounters, state =>
        {
            counters.SetDayStartTime(state.PlayerActionCounterDayStartTime);
            SetAll(state.ActionCounter);
        });
        game.Push<PlayerActionCounterUpdateNotification>(update => SetAll(update.ActionCounter));

        void SetAll(IEnumerable<PlayerActionCounterParam> records)
        {
            foreach (var record in records) counters.SetPlayerActionCounter(record);
        }
    }
}
