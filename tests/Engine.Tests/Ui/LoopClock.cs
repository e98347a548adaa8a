/*
 * Derives server, local and session time from the loop's seconds alone, so time in a test passes
 * only as the loop runs, and starts at the Unix epoch.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;

namespace Kestrel.Tidewood.Engine.Tests.Ui;

/// <summary>Counts from the start of the game.</summary>
sealed class LoopClock(GameLoop loop) : ITimeService
{
    public int CurrentUtcTimestampInt => (int)loop.Now;

    public double CurrentUtcTimestampDouble => loop.Now;

    public int ClientSessionLengthInMs => (int)(loop.Now * 1000);

    public DateTime CurrentTimeServer => DateTime.UnixEpoch.AddSeconds(loop.Now);

    public DateTime CurrentTimeLocal => CurrentTimeServer;
}
