/*
 * Starts the game as a process of its own, five times in new folders and five times in one folder
 * with a grown world, and prints the median time to each moment. Start polls the log until the
 * last moment shows up, then kills the game. The times come from the stamps in the log, so the
 * polling interval does not blur them.
 */
using System.Diagnostics;
using System.Globalization;
using Kestrel.Tidewood.Design;

namespace Kestrel.Tidewood.Desktop.Bench;

/// <summary>Starts the game as a player does, and reads in its log when it got how far.</summary>
static class StartUp
{
    const int Starts = 5, Level = 30;

    /// <summary>
    /// Line is the text looked for in the log. The last entry must be the last to be logged,
    /// because Start stops waiting there and expects the others to be present.
    /// </summary>
    static readonly (string What, string Line, double AtMost)[] Moments =
    [
        ("to the first picture", "The first picture", 3), ("to the connection", "loading.login", 3),
        ("to a playable island", "The player is in", 3),
    ];

    public static void Run()
    {
        Figures.Title("From the command line, for a new player");
        Print([.. Enumerable.Range(0, Starts).Select(_ => InFolder(Start))]);

        Figures.Title($"From the command line, back at level {Level} in a guild");
        Print(InFolder(folder =>
        {
            CreateWorld(folder);
            return Enumerable.Range(0, Starts).Select(_ => Start(folder)).ToArray();
        }));
    }

    static void Print(double[][] times)
    {
        for (var i = 0; i < Moments.Length; i++)
            Figures.Print(Moments[i].What, Measure.Median(times.Select(time => time[i])), "s", Moments[i].AtMost);
    }

    /// <summary>
    /// The result must be complete when use returns, as the folder is deleted right after; hence
    /// the array in Run.
    /// </summary>
    static T InFolder<T>(Func<string, T> use)
    {
        var folder = Directory.CreateTempSubdirectory("tidewood").FullName;
        var result = use(folder);
        Directory.Delete(folder, recursive: true);
        return result;
    }

    static void CreateWorld(string folder)
    {
        var design = DesignData.Load(Path.Combine(AppContext.BaseDirectory, "content"))
            .StartingAt(Level, "en");
        Play.Run(Frames.Options, new(folder), Task.FromResult(design), Frames.Settle);
    }

    /// <summary>Seconds to each of the moments.</summary>
    static double[] Start(string folder)
    {
        var log = Path.Combine(folder, "logs", "game.log");
        // A log left by the start before would already hold the lines waited for.
        if (File.Exists(log)) File.Delete(log);
        var start = TimeProvider.System.GetUtcNow();
        using var game = Process.Start(
            Path.Combine(AppContext.BaseDirectory, "Tidewood"), ["--private", "--data", folder]);
        string[] lines = [];
        while (!lines.Any(line => line.Contains(Moments[^1].Line)))
        {
            // The wait is also the pause between two looks at the log. It returns true only if the
            // game ended by itself, before the player was in.
            if (game.WaitForExit(50)) throw new InvalidOperationException($"The game ended with code {game.ExitCode}.");
            if (File.Exists(log)) lines = File.ReadAllLines(log);
        }
        game.Kill();
        game.WaitForExit();
        return [.. Moments.Select(moment =>
            (TimeOf(lines.First(line => line.Contains(moment.Line))) - start).TotalSeconds)];
    }

    /// <summary>
    /// The format is 23 characters long; the rest of the line is cut off. The stamp is taken as
    /// UTC, like the start time it is compared with.
    /// </summary>
    static DateTimeOffset TimeOf(string line) => DateTimeOffset.ParseExact(line[..23], "yyyy-MM-dd HH:mm:ss.fff",
        CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal);
}
