namespace Kestrel.Tidewood.Game.Ui.Localization.Library;

/// <summary>Converts between UTC times and seconds since the Unix epoch.</summary>
public static class DateTimeHelper
{
    public static DateTime FromUnixTimeStamp(double seconds) => DateTime.UnixEpoch.AddSeconds(seconds);

    /// <summary>Whole seconds, truncated toward zero.</summary>
    public static long ToUnixTime(DateTime utc) => (utc - DateTime.UnixEpoch).Ticks / TimeSpan.TicksPerSecond;
}
