using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Services;

/// <summary>The server has set the clock; it may have jumped.</summary>
public sealed record TimeSyncedEvent : IGameEvent;

/// <summary>The server's clock, as it was last told and has gone on since. Until then, this machine's.</summary>
sealed class TimeService(TimeProvider device) : GameService, ITimeService
{
    /// <summary>What the clock showed when the game began.</summary>
    double start;

    public int CurrentUtcTimestampInt => (int)CurrentUtcTimestampDouble;

    public double CurrentUtcTimestampDouble => start + Loop.Now;

    public int ClientSessionLengthInMs => (int)Math.Round(Loop.Now * 1000);

    public DateTime CurrentTimeServer => DateTime.UnixEpoch.AddSeconds(CurrentUtcTimestampDouble);

    public DateTime CurrentTimeLocal => device.GetLocalNow().DateTime;

    /// <summary>The answer is taken to have been half the time on its way.</summary>
    public async Task SynchronizeAsync()
    {
        var asked = Loop.Now;
        var answer = await Get<INetworkService>().Send(new ServerTimeRequest());
        start = answer.SecondsSinceEpochMillis / 1000d - (asked + Loop.Now) / 2;
        Events.SendEvent(new TimeSyncedEvent());
    }

    protected override void Initialize() => start = device.GetUtcNow().ToUnixTimeMilliseconds() / 1000d - Loop.Now;
}
