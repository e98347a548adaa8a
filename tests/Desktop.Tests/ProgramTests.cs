using System.Diagnostics;
using SkiaSharp;
using Xunit.Sdk;
using Xunit.v3;

// They share a screen, and would take each other's windows for their own.
[assembly: Parallelization(Mode = ParallelMode.None)]

namespace Kestrel.Tidewood.Desktop.Tests;

/// <summary>The program as players start it. Nothing inside knows of the test.</summary>
public sealed class ProgramTests : IDisposable
{
    static readonly TimeSpan Patience = TimeSpan.FromMinutes(1);

    readonly DirectoryInfo home = Directory.CreateTempSubdirectory("tidewood");
    readonly Album album = new("program");
    readonly GameWindow window = new();
    readonly Process game;

    public ProgramTests() =>
        game = Process.Start(Path.Combine(AppContext.BaseDirectory, "Tidewood"), ["--data", home.FullName, "--size", "800x600"]);

    string LogFile => Path.Combine(home.FullName, "logs", "game.log");

    string Log => File.Exists(LogFile) ? File.ReadAllText(LogFile) : "";

    public void Dispose()
    {
        if (!game.HasExited) game.Kill();
        game.WaitForExit();
        game.Dispose();
        window.Dispose();
        home.Delete(recursive: true);
    }

    [Fact]
    public void The_window_shows_the_island_listens_resizes_and_closes()
    {
        Until(() => window.Find("Tidewood"));
        Until(() => Log.Contains("The player is in"));
        var island = Look("the island");
        Assert.InRange(island, .2, .8);

        window.Press(GameWindow.Escape);
        Until(() => Look() < island * .85); // a question stands before it, and the rest is dimmed
        Look("leaving");

        window.Resize(1200, 700);
        Until(() => Look(corner: true) > .1);
        Look("larger");

        window.Close();
        ExpectGoodEnd();
    }

    [Theory]
    [InlineData("INT")]
    [InlineData("TERM")]
    public void The_console_and_the_system_may_end_it(string signal)
    {
        Until(() => window.Find("Tidewood"));
        Until(() => Log.Contains("loading.connection"));
        using var kill = Process.Start("kill", [$"-{signal}", $"{game.Id}"]);
        ExpectGoodEnd();
    }

    void ExpectGoodEnd()
    {
        Until(() => game.HasExited);
        Assert.Equal(0, game.ExitCode);
        Assert.DoesNotContain("Error", Log);
        Assert.False(File.Exists(Path.Combine(home.FullName, "world", "world.db-wal")), "The world wasn't closed.");
    }

    /// <summary>How bright the window is: 0 is black.</summary>
    /// <param name="title">Keeps the picture in the album.</param>
    /// <param name="corner">Looks at the lower right corner only.</param>
    double Look(string? title = null, bool corner = false)
    {
        using var picture = window.TakePicture();
        if (title is not null)
            using (var file = File.Create(album.Next(title)))
                picture.Encode(file, SKEncodedImageFormat.Png, 100);
        var from = corner ? .95 : 0;
        return Enumerable.Range(0, 1000).Average(i =>
        {
            var (x, y) = (from + (1 - from) * (i % 40 / 40d), from + (1 - from) * (i / 40 / 25d));
            var color = picture.GetPixel((int)(x * picture.Width), (int)(y * picture.Height));
            return (color.Red + color.Green + color.Blue) / 765d;
        });
    }

    void Until(Func<bool> condition)
    {
        var waited = Stopwatch.StartNew();
        while (!condition())
        {
            Assert.True(waited.Elapsed < Patience, $"Nobody waits that long. The game's log:\n{Log}");
            game.WaitForExit(100);
        }
    }
}
