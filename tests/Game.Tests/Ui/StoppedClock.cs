/*
 * Time that stands still at the given UTC moment, for tests that need fixed dates; only the local
 * time is set back by the lag, before it is converted to the machine's time zone.
 */
using Kestrel.Tidewood.Engine.Time;

namespace Kestrel.Tidewood.Game.Tests.Ui;

/// <param name="slow">How far the player's clock is behind.</param>
sealed class StoppedClock(DateTime utc, TimeSpan slow = default) : ITimeService
{
    public int CurrentUtcTimestampInt => (int)CurrentUtcTimestampDouble;
    public double CurrentUtcTimestampDouble => (utc - DateTime.UnixEpoch).TotalSeconds;
    public int ClientSessionLengthInMs => 0;
    public DateTime CurrentTimeServer => utc;
    public DateTime CurrentTimeLocal => (utc - slow).ToLocalTime();
}
