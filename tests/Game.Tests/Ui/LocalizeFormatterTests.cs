/*
 * Checks how durations and moments are put into words, with a clock that stands still so that the
 * results do not depend on the day of the run. FormatterAt builds a formatter that looks up no
 * texts but writes the id and its arguments, which lets the tests see the choice of the text
 * itself. LocalTime makes the moments, in UTC as the formatter takes them.
 */
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Tests.Ui;

public sealed class LocalizeFormatterTests
{
    /// <summary>A Thursday afternoon.</summary>
    static readonly DateTime Now = LocalTime(2026, 6, 18, 15, 0);

    readonly LocalizeFormatter formatter = FormatterAt(Now);

    /// <summary>
    /// The id names the units shown, while the arguments are days, hours, minutes and seconds in
    /// full. 3,725 seconds are 1 hour, 2 minutes and 5 seconds, of which at most two units are
    /// shown. 86,401 seconds are a day and a second: StopOnZero ends at the zero hours and never
    /// reaches the second. The digits ignore the limit of two units.
    /// </summary>
    [Theory]
    [InlineData(0, DurationType.Default, 1, 2, "duration.seconds(0,0,0,0)")]
    [InlineData(3_725, DurationType.Default, 1, 2, "duration.hours.minutes(0,1,2,5)")]
    [InlineData(45, DurationType.Default, 2, 2, "duration.minutes.seconds(0,0,0,45)")]
    [InlineData(90_061, DurationType.Default, 1, 4, "duration.days.hours.minutes.seconds(1,1,1,1)")]
    [InlineData(90_000, DurationType.StopOnZero, 1, 4, "duration.days.hours(1,1,0,0)")]
    [InlineData(86_401, DurationType.StopOnZero, 1, 4, "duration.days(1,0,0,1)")]
    [InlineData(90_061, DurationType.DigitsOnly, 1, 2, "1.01:01:01")]
    public void Durations_show_the_units_that_matter(
        int seconds, DurationType type, int min, int max, string expected) =>
        Assert.Equal(expected, formatter.FormatDuration(TimeSpan.FromSeconds(seconds), new(type, min, max)).Text);

    /// <summary>
    /// Counted back from Thursday, 18 June, at 15:00. 72 hours lead to Monday, which is still
    /// named, and 96 to Sunday, which is written as a date. The hour of -1 lies in the future and
    /// counts as no time at all.
    /// </summary>
    [Theory]
    [InlineData(2, DateTimeLocalizationType.DateTimePassedSince, "date.passed(duration.hours(0,2,0,0))")]
    [InlineData(-1, DateTimeLocalizationType.DateTimePassedSince, "date.passed(duration.seconds(0,0,0,0))")]
    [InlineData(2, DateTimeLocalizationType.DateTimeLastWeekToday, "date.today()")]
    [InlineData(24, DateTimeLocalizationType.DateTimeLastWeek, "date.yesterday()")]
    [InlineData(24, DateTimeLocalizationType.DateTimePassedSinceYesterdayDate, "date.yesterday()")]
    [InlineData(72, DateTimeLocalizationType.DateTimeLastWeek, "date.monday()")]
    [InlineData(96, DateTimeLocalizationType.DateTimeLastWeek, "14/06/2026")]
    public void Moments_are_told_as_people_tell_them(int hoursAgo, DateTimeLocalizationType type, string expected) =>
        Assert.Equal(expected, formatter.FormatDateTime(Now.AddHours(-hoursAgo), type).Text);

    [Fact]
    public void On_new_years_day_what_is_a_minute_old_has_no_date_yet()
    {
        // One minute past midnight, so two minutes earlier is both yesterday and last year. The
        // short time that has passed must win over the change of date.
        var now = LocalTime(2027, 1, 1, 0, 1);
        var formatter = FormatterAt(now);

        Assert.Equal("date.passed(duration.minutes(0,0,2,0))", Write(now.AddMinutes(-2)));
        Assert.Equal("date.passed.days(2)", Write(now.AddDays(-2)));
        Assert.Equal("28/12/2026", Write(now.AddDays(-4)));

        string Write(DateTime utc) =>
            formatter.FormatDateTime(utc, DateTimeLocalizationType.DateTimePassedSinceYesterdayDate).Text;
    }

    /// <summary>
    /// The region decides on the order and the clock for English, and an empty region leaves that
    /// to the language. German keeps its own way of writing in each region listed. The space before
    /// PM may be a narrow one that does not break, so it is replaced before comparing.
    /// </summary>
    [Theory]
    [InlineData("en-US", "US", "12/31/2026 3:04 PM")]
    [InlineData("en-US", "", "12/31/2026 3:04 PM")]
    [InlineData("en-US", "GB", "31/12/2026 15:04")]
    [InlineData("en-US", "DE", "31/12/2026 15:04")]
    [InlineData("en-US", "FR", "31/12/2026 15:04")]
    [InlineData("en-US", "TH", "31/12/2026 15:04")]
    [InlineData("en-US", "XX", "31/12/2026 15:04")]
    [InlineData("de-DE", "AT", "31.12.2026 15:04")]
    [InlineData("de-DE", "TH", "31.12.2026 15:04")]
    [InlineData("de-DE", "US", "31.12.2026 15:04")]
    public void Dates_are_written_as_where_the_player_lives(string language, string region, string expected) =>
        Assert.Equal(expected, FormatterAt(Now, language, region)
            .FormatDateTime(LocalTime(2026, 12, 31, 15, 4), DateTimeLocalizationType.DateShort).Text
            .Replace('\u202f', ' '));

    /// <summary>
    /// Takes the time on the clock of the machine that runs the test and turns it into UTC. The
    /// formatter writes local time, so the expected hours hold in another time zone, too.
    /// </summary>
    static DateTime LocalTime(int year, int month, int day, int hour, int minute) =>
        new DateTime(year, month, day, hour, minute, 0, DateTimeKind.Local).ToUniversalTime();

    /// <summary>
    /// British English by default, which is why the dates expected above have the day first and
    /// slashes.
    /// </summary>
    static LocalizeFormatter FormatterAt(DateTime now, string language = "en-GB", string region = "") => new(
        new(language, new Dictionary<string, string>(), region), new StoppedClock(now),
        (key, parts) => $"{key}({string.Join(',', parts.Select(part => part.Text.Text))})");
}
