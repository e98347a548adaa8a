using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Profile.PlayerActionCounters;

/// <summary>The client's copy of the counters by which the server limits some actions per day.</summary>
public interface IPlayerActionCountersService
{
    /// <param name="dayStartTime">The server time of the next daily reset.</param>
    void SetDayStartTime(int dayStartTime);

    void SetPlayerActionCounter(int id, int count, int resetTimestamp);

    /// <summary>Takes over the counter that the answer to a limited action carries.</summary>
    void SetPlayerActionCounter(PlayerActionCounterParam counter) =>
        SetPlayerActionCounter(counter.ActionCounterId, counter.Counter, counter.ResetTime);

    /// <summary>How often the player may still do it before the next reset, by the buffed limit.</summary>
    int GetRemainingActions(PlayerActionCounterType counter);

    /// <summary>Against the buffed limit. A counter that isn't stored is never at its limit.</summary>
    bool IsActionLimitReached(PlayerActionCounterType counter);

    /// <summary>Negative once the reset time has passed; 0 for a counter that isn't stored.</summary>
    int GetTimeInSecondsUntilNextReset(int playerActionCounterId);
}

/// <summary>A counter has changed, or a reset time has come.</summary>
public readonly record struct PlayerActionCountersChangedEvent : IGameEvent;
