using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network;

/// <summary>The server has set the clock; it may have jumped.</summary>
public sealed record TimeSyncedEvent : IGameEvent;

/// <summary>The server's clock, as it was last told and has gone on since. Until then, this machine's.</summary>
sealed class TimeService(TimeProvider device) : GameService, ITimeService, IUpdateCallback
{
    /// <summary>Seconds that the machine's clock may drift from the game's before the server is asked again.</summary>
    const double LargestDrift = 2;

    /// <summary>What each clock showed when the game began.</summary>
    double start, deviceStart;

    public int CurrentUtcTimestampInt => (int)CurrentUtcTimestampDouble;

    public double CurrentUtcTimestampDouble => start + Loop.Now;

    public int ClientSessionLengthInMs => (int)Math.Round(Loop.Now * 1000);

    public DateTime CurrentTimeServer => DateTime.UnixEpoch.AddSeconds(CurrentUtcTimestampDouble);

    public DateTime CurrentTimeLocal => device.GetLocalNow().DateTime;

    double DeviceStart => device.GetUtcNow().ToUnixTimeMilliseconds() / 1000d - Loop.Now;

    /// <summary>The answer is taken to have been half the time on its way.</summary>
    public async Task UpdateServerTimeAsync()
    {
        var asked = Loop.Now;
        var answer = await Get<INetworkService>().SendNetworkMessageAsync(new ServerTimeRequest());
        start = answer.SecondsSinceEpochMillis / 1000d - (asked + Loop.Now) / 2;
        deviceStart = DeviceStart;
        Events.SendEvent(new TimeSyncedEvent());
    }

    /// <summary>A machine that slept comes back with a game that believes no time has passed.</summary>
    public void OnUpdate(float deltaTime)
    {
        if (Math.Abs(DeviceStart - deviceStart) >= LargestDrift) Resynchronize();
    }

    protected override void Initialize()
    {
        start = deviceStart = DeviceStart;
        Get<IUpdateService>().AddUpdateCallback(this, UpdateType.EverySecond);
        Events.AddListener<ApplicationDidEnterForegroundEvent>(_ => Resynchronize());
    }

    /// <summary>Not without a connection: every login sets the clock anyway.</summary>
    void Resynchronize()
    {
        if (!Get<INetworkService>().IsConnected.Current) return;
        deviceStart = DeviceStart;
        Guard.InBackground(TryUpdateServerTimeAsync);
    }

    async Task TryUpdateServerTimeAsync()
    {
        try
        {
            await UpdateServerTimeAsync();
        }
        catch (WebsocketConnectionLostException)
        {
            Log.Debug<TimeService>("The connection was lost; the next login sets the clock.");
        }
        catch (TimeoutException timeout)
        {
            Log.Debug<TimeService>(timeout.Message);
            Resynchronize();
        }
    }
}
