namespace Kestrel.Tidewood.Game.Ui.Localization;

public enum DurationType
{
    Default,

    /// <summary>Ends before the first unit that is zero.</summary>
    StopOnZero,

    DigitsOnly,
}

/// <summary>Which units of a duration are shown. Units count from 0, seconds, to 3, days.</summary>
/// <param name="MinPrecision">The largest unit shown is at least this one, less one.</param>
/// <param name="MaxPrecision">How many units are shown at most.</param>
public readonly record struct DurationFormat(DurationType Type, int MinPrecision = 1, int MaxPrecision = 2)
{
    /// <summary>The largest and the smallest unit to show.</summary>
    public (int Highest, int Lowest) Units(TimeSpan span)
    {
        ReadOnlySpan<int> units = [span.Seconds, span.Minutes, span.Hours, span.Days];
        var highest = Math.Max(0, MinPrecision - 1);
        for (var unit = 3; unit > highest; unit--)
            if (units[unit] != 0) highest = unit;
        var lowest = Math.Max(0, highest - MaxPrecision + 1);
        if (Type != DurationType.StopOnZero) return (highest, lowest);
        for (var unit = highest - 1; unit >= lowest; unit--)
            if (units[unit] == 0) return (highest, unit + 1);
        return (highest, lowest);
    }
}

public enum DateTimeLocalizationType
{
    Default,
    DateTimePassedSinceYesterdayDate,
    DateTimeLastWeek,
    DateTimeLastWeekToday,
    TimeOnly,
    TimeOnlyUtc,
    DateShort,
    DateTimePassedSince,
}
