/*
 * Puts durations and relative dates into words from the text table, and leaves other dates and
 * times to the culture's patterns. The text function looks keys up in the library that calls this
 * formatter, so the table must be loaded first. Words such as "yesterday" compare days on the
 * player's clock, while time passed is the server's time minus the UTC time.
 */
using System.Globalization;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Ui.Localization.Library;

namespace Kestrel.Tidewood.Game.Ui.Localization;

/// <summary>Writes durations and points in time in the words of the language.</summary>
sealed class LocalizeFormatter(Language language, ITimeService time, Func<string, TextArgument[], RichText> text)
    : SimpleFormatter(language.Culture)
{
    static readonly string[] Units = ["seconds", "minutes", "hours", "days"];

    static readonly string[] Weekdays =
    [
        "date.sunday", "date.monday", "date.tuesday", "date.wednesday", "date.thursday", "date.friday", "date.saturday",
    ];

    public override RichText FormatDuration(TimeSpan span, DurationFormat format)
    {
        if (format.Type == DurationType.DigitsOnly) return span.ToString("c", CultureInfo.InvariantCulture);
        var (highest, lowest) = format.Units(span);
        // Bounds 2 and 1 take minutes and hours, which reversed make the key
        // "duration.hours.minutes". All four numbers go along whatever the key, so {0} is days,
        // {1} hours, {2} minutes and {3} seconds.
        var shown = Units[lowest..(highest + 1)].Reverse();
        return text($"duration.{string.Join('.', shown)}",
            [Whole(span.Days), Whole(span.Hours), Whole(span.Minutes), Whole(span.Seconds)]);
    }

    public override RichText FormatDateTime(DateTime utc, DateTimeLocalizationType type)
    {
        var local = time.OnPlayersClock(utc);
        return type switch
        {
            DateTimeLocalizationType.DateShort => local.ToString("g", Culture),
            DateTimeLocalizationType.TimeOnly => local.ToString("t", Culture),
            DateTimeLocalizationType.TimeOnlyUtc => utc.ToString("t", Culture),
            DateTimeLocalizationType.DateTimePassedSince => Passed(time.CurrentTimeServer - utc),
            DateTimeLocalizationType.DateTimePassedSinceYesterdayDate => SinceYesterday(utc, local),
            DateTimeLocalizationType.DateTimeLastWeekToday when local.Date >= Today => text("date.today", []),
            DateTimeLocalizationType.DateTimeLastWeek or DateTimeLocalizationType.DateTimeLastWeekToday =>
                LastWeek(local),
            _ => local.ToString("f", Culture),
        };
    }

    /// <summary>A text may give it a format of its own, such as {2:00}.</summary>
    static TextArgument Whole(int number) => new($"{number}", number);

    DateTime Today => time.CurrentTimeLocal.Date;

    /// <summary>
    /// The largest unit alone, such as "3 h ago". Days have a text of their own, as languages decline them after "ago".
    /// On a slow line the game's clock may be a little behind the server's.
    /// </summary>
    RichText Passed(TimeSpan span)
    {
        var shown = span < TimeSpan.Zero ? TimeSpan.Zero : span;
        return shown.Days > 0
            ? text("date.passed.days", [Whole(shown.Days)])
            : text("date.passed", [new(FormatDuration(shown, new(DurationType.Default, 1, 1)))]);
    }

    RichText SinceYesterday(DateTime utc, DateTime local)
    {
        // On a Friday, Tuesday and earlier days get their date, without the year if it is this
        // one; Wednesday still shows the time passed.
        if (local.Date < Today.AddDays(-2)) return local.ToString(local.Year == Today.Year ? "m" : "d", Culture);
        var passed = time.CurrentTimeServer - utc;
        // At 00:20, something from 23:50 shows as 30 minutes ago, not as yesterday.
        var wasYesterday = local.Date == Today.AddDays(-1) && passed > TimeSpan.FromHours(1);
        return wasYesterday ? text("date.yesterday", []) : Passed(passed);
    }

    RichText LastWeek(DateTime local)
    {
        if (local.Date >= Today) return local.ToString("t", Culture);
        if (local.Date == Today.AddDays(-1)) return text("date.yesterday", []);
        // If weeks start on Monday, then on a Wednesday (2) Monday (0) goes by its name, but
        // Sunday (6) by its date. The same weekday a week ago has an equal position, so the limit
        // of seven days shuts it out.
        var isThisWeek = local.Date > Today.AddDays(-7) && DayInWeek(Today) >= DayInWeek(local);
        return isThisWeek ? text(Weekdays[(int)local.DayOfWeek], []) : local.ToString("d", Culture);
    }

    /// <summary>
    /// Days since the culture's first day of the week, 0 to 6. Adding 7 keeps the sum from going
    /// negative: Sunday in a Monday week is (0 - 1 + 7) % 7 = 6.
    /// </summary>
    int DayInWeek(DateTime date) => ((int)date.DayOfWeek - (int)Culture.DateTimeFormat.FirstDayOfWeek + 7) % 7;
}
