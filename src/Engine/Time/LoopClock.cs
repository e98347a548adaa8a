using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Time;

/// <summary>Counts from the start of the game: for games that have no server to ask.</summary>
public sealed class LoopClock(GameLoop loop) : ITimeService
{
    public int CurrentUtcTimestampInt => (int)loop.Now;

    public double CurrentUtcTimestampDouble => loop.Now;

    public int ClientSessionLengthInMs => (int)(loop.Now * 1000);

    public DateTime CurrentTimeServer => DateTime.UnixEpoch.AddSeconds(loop.Now);

    public DateTime CurrentTimeLocal => CurrentTimeServer;
}
