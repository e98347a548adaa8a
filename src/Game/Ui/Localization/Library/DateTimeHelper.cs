namespace Kestrel.Tidewood.Game.Ui.Localization.Library;

/// <summary>Converts between times and seconds. Points in time are UTC and counted from the Unix epoch.</summary>
public static class DateTimeHelper
{
    public static DateTime FromUnixTimeStamp(double seconds) => DateTime.UnixEpoch.AddSeconds(seconds);

    /// <summary>Rounded to milliseconds, which is more than any text shows.</summary>
    public static TimeSpan ToTimeSpan(double seconds) =>
        TimeSpan.FromMilliseconds((long)Math.Round(seconds * 1000, MidpointRounding.AwayFromZero));

    /// <summary>Whole seconds, truncated toward zero.</summary>
    public static long ToUnixTime(DateTime utc) => (utc - DateTime.UnixEpoch).Ticks / TimeSpan.TicksPerSecond;
}
