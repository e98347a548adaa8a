using Microsoft.Extensions.Time.Testing;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>Goes when a test lets it, and can be wrong.</summary>
sealed class ComputerClock() : FakeTimeProvider(new(2030, 6, 1, 12, 0, 0, TimeSpan.Zero))
{
    /// <summary>How far it is ahead of the true time.</summary>
    public TimeSpan Error { get; set; }

    public override DateTimeOffset GetUtcNow() => base.GetUtcNow() + Error;

    public TimeZoneInfo Zone { get; set; } = TimeZoneInfo.Local;

    public override TimeZoneInfo LocalTimeZone => Zone;

    public override long GetTimestamp() => base.GetUtcNow().Ticks;
}
