/*
 * Checks Links, Device and LogFile, each with its surroundings replaced where they matter. Links
 * gets a function that notes the command's arguments instead of running it, Device gets its
 * culture and formats as values, and LogFile writes to real files, once with a clock that the test
 * moves by hand.
 */
using System.Globalization;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;

namespace Kestrel.Tidewood.Engine.Tests.Platform;

public sealed class PlatformTests
{
    /// <summary>
    /// Plain http is accepted only for this machine, and a host that merely begins with localhost
    /// doesn't count. The space is escaped, so the address stays one argument.
    /// </summary>
    [Theory]
    [InlineData("https://example.org/a?b=c&d=e f", "https://example.org/a?b=c&d=e%20f")]
    [InlineData("http://localhost:8080/", "http://localhost:8080/")]
    [InlineData("http://127.0.0.1/", "http://127.0.0.1/")]
    [InlineData("http://example.org/", null)]
    [InlineData("http://localhost.example.org/", null)]
    [InlineData("file:///etc/passwd", null)]
    [InlineData("javascript:alert(1)", null)]
    [InlineData("//example.org", null)]
    [InlineData("--help", null)]
    [InlineData("", null)]
    public async Task Only_safe_links_open_and_as_one_argument(string address, string? opened)
    {
        // Stays null unless a command is started, which proves that refused addresses never get
        // that far.
        string? argument = null;
        var links = new Links((_, arguments) =>
        {
            argument = arguments[^1];
            return Task.FromResult(true);
        });

        Assert.Equal(opened is not null, await links.OpenAsync(address));
        Assert.Equal(opened, argument);
    }

    /// <summary>
    /// The country comes from the formats if they name one, so en-US with de_DE gives DE. Empty or
    /// missing formats leave it to the culture, C.UTF-8 names none, and a culture without a
    /// language falls back to en.
    /// </summary>
    [Theory]
    [InlineData("de-AT", null, "de", "AT")]
    [InlineData("zh-Hans-CN", null, "zh", "CN")]
    [InlineData("de-DE-EURO", "", "de", "DE")]
    [InlineData("en-US", "de_DE.UTF-8", "en", "DE")]
    [InlineData("fr", "C.UTF-8", "fr", "")]
    [InlineData("", null, "en", "")]
    public void The_device_tells_language_country_and_version(
        string culture, string? formats, string language, string country)
    {
        var device = Device.Of(CultureInfo.GetCultureInfo(culture), typeof(Device).Assembly, formats);

        Assert.Equal((language, country), (device.LanguageCode, device.CountryCode));
        Assert.Equal(3, device.Version.ToString().Split('.').Length);
    }

    [Fact]
    public void A_log_keeps_the_latest_lines_within_its_limit()
    {
        using var folder = new TestFolder();
        // Written from many threads at once, and closed before the files are measured.
        using (var log = new LogFile(folder["log"], TimeProvider.System, limit: 1000))
            Parallel.For(0, 500, i => log.Write(new(LogLevel.Debug, "Test", $"line {i}")));

        // The allowance of 100 bytes is for a line that crosses the limit. The older file must be
        // nearly full, and each of its lines whole in spite of the threads.
        Assert.InRange(new FileInfo(folder["log"]).Length, 0, 1100);
        Assert.InRange(new FileInfo(folder["log.old"]).Length, 900, 1100);
        Assert.All(File.ReadLines(folder["log.old"]), line => Assert.Contains("Debug [Test] line ", line));
    }

    [Fact]
    public void A_disk_that_is_full_for_log_and_console_does_not_stop_the_game()
    {
        const string FullDisk = "/dev/full";
        // A Linux device on which each write fails for lack of space; elsewhere the test has
        // nothing to do.
        if (!File.Exists(FullDisk)) return;
        var console = Console.Error;
        // Shared with the log, and with tests that run at the same time elsewhere.
        var full = new FileStream(FullDisk, FileMode.Open, FileAccess.Write, FileShare.ReadWrite);
        // AutoFlush makes the console fail at the write itself rather than at some later flush.
        Console.SetError(new StreamWriter(full) { AutoFlush = true });
        try
        {
            using var log = new LogFile(FullDisk, TimeProvider.System);
            log.Write(new(LogLevel.Error, "Test", "no luck"));
        }
        finally
        {
            // The console belongs to the whole process, so it has to be restored even if the log
            // throws.
            Console.SetError(console);
        }
    }

    [Fact]
    public void What_fails_again_and_again_is_logged_once_a_minute_even_if_the_clock_is_put_back()
    {
        using var folder = new TestFolder();
        var clock = new ClockThatIsPutBack();
        // The same failure every second from 0 to 99. The line at 60 s is still held back, the one
        // at 61 s passes, and the next would be due after the end.
        using (var log = new LogFile(folder["log"], clock))
            for (; clock.Seconds < 100; clock.Seconds++)
                log.Write(new(LogLevel.Error, "Test", $"no luck at {clock.Seconds} s"));

        // The number is the last word but one, before the s.
        Assert.Equal(["0", "61"], File.ReadLines(folder["log"]).Select(line => line.Split(' ')[^2]));
    }

    sealed class ClockThatIsPutBack : TimeProvider
    {
        public int Seconds { get; set; }

        /// <summary>
        /// The date jumps back by a day at 30 s, while GetTimestamp goes on evenly; only a log that
        /// measures by the latter writes the expected lines.
        /// </summary>
        public override DateTimeOffset GetUtcNow() =>
            new DateTimeOffset(2030, 6, 1, 12, 0, 0, TimeSpan.Zero).AddDays(Seconds < 30 ? 0 : -1);

        public override long GetTimestamp() => Seconds * TimestampFrequency;
    }
}
