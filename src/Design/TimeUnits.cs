namespace Kestrel.Tidewood.Design;

/// <summary>In seconds, like all times of the game.</summary>
public static class TimeUnits
{
    public const int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour, Week = 7 * Day;

    /// <summary>When the next period begins, if one began at <paramref name="origin"/>.</summary>
    public static int NextPeriod(int now, int period, int origin) => now + period - (now - origin) % period;
}
