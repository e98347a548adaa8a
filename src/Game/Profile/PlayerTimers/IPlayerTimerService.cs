using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Profile.PlayerTimers;

/// <summary>The player's cooldowns. They come with the game state and with answers, never by push.</summary>
public interface IPlayerTimerService
{
    /// <summary>Replaces all timers.</summary>
    void SetTimers(IEnumerable<PlayerTimerParam>? timers);

    /// <summary>True from its end time on, and for a timer without a record.</summary>
    bool IsTimerAvailable(int timerId);

    bool IsTimerAvailable(ResetTimerType timer) => IsTimerAvailable(timer.Id.Value);

    /// <summary>Seconds; negative once it has ended, 0 without a record.</summary>
    int GetTimerRemaining(int timerId);

    int GetTimerRemaining(ResetTimerType timer) => GetTimerRemaining(timer.Id.Value);

    void UpdateTimerData(int timerId, int timerEndTime);

    void UpdateTimerData(ResetTimerType timer, int timerEndTime) => UpdateTimerData(timer.Id.Value, timerEndTime);
}

/// <summary>A running timer has ended. One that was over when the client learned of it isn't announced.</summary>
public sealed record PlayerTimerReachedEvent(int TimerId) : IGameEvent;
