using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Tests.Ui;

public sealed class LocalizeFormatterTests
{
    /// <summary>A Thursday afternoon.</summary>
    static readonly DateTime Now = new DateTime(2026, 6, 18, 15, 0, 0, DateTimeKind.Local).ToUniversalTime();

    sealed class Clock : ITimeService
    {
        public int CurrentUtcTimestampInt => (int)CurrentUtcTimestampDouble;
        public double CurrentUtcTimestampDouble => (Now - DateTime.UnixEpoch).TotalSeconds;
        public int ClientSessionLengthInMs => 0;
        public DateTime CurrentTimeServer => Now;
        public DateTime CurrentTimeLocal => Now.ToLocalTime();
    }

    readonly LocalizeFormatter formatter = new(new("en-GB", new Dictionary<string, string>()), new Clock(),
        (key, parts) => $"{key}({string.Join(',', parts.Select(part => part.Text.Text))})");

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
}
