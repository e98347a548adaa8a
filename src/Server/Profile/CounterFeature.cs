using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Profile;

/// <summary>Nothing is limited to so many times a day yet.</summary>
sealed class CounterFeature(Clock clock) : Feature
{
    const int Day = 24 * 3600;

    /// <summary>The field means the end of the day, whatever its name says.</summary>
    public override void AddToGameState(Player player, PlayerGameStateResponse state) =>
        state.PlayerActionCounterDayStartTime = (clock.Now / Day + 1) * Day;
}
