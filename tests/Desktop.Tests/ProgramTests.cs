using System.Diagnostics;

namespace Kestrel.Tidewood.Desktop.Tests;

/// <summary>The program as players start it. Nothing inside knows of the test.</summary>
public sealed class ProgramTests : IDisposable
{
    readonly DirectoryInfo home = Directory.CreateTempSubdirectory("tidewood");
    readonly VirtualDesktop desktop = new();
    readonly List<Process> started = [];

    string LogFile => Path.Combine(home.FullName, "logs", "game.log");

    string Log => File.Exists(LogFile) ? File.ReadAllText(LogFile) : "";

    public void Dispose()
    {
        foreach (var process in started)
        {
            process.Kill();
            process.WaitForExit();
            process.Dispose();
        }
        desktop.Dispose();
        home.Delete(recursive: true);
    }

    [Fact]
    public void The_window_has_an_icon_closes_and_opens_again_where_it_was()
    {
        var (game, window) = Play();
        Assert.Contains("128 x 128", desktop.Property(window, "_NET_WM_ICON"));
        var first = Geometry(window);
        Assert.Contains("1152x648", first); // Most of a small screen.
        desktop.Do($"windowsize {window} 900 620 windowmove {window} 70 40");
        // A busy window manager takes its time for each.
        desktop.Until(() => !Geometry(window).Split('\n').Intersect(first.Split('\n')).Any());
        var geometry = Geometry(window);
        desktop.Do("key alt+F4");
        ExpectGoodEnd(game);

        Assert.Equal(geometry, Geometry(Play().Window));
    }

    [Fact]
    public void A_second_start_on_the_same_world_brings_the_first_window_back()
    {
        var (_, window) = Play();
        desktop.Do($"windowminimize --sync {window}");

        var second = Start();
        desktop.Until(() => second.HasExited);
        Assert.Contains("open already", second.StandardError.ReadToEnd());
        Assert.Equal(0, second.ExitCode);
        desktop.Until(() => desktop.Window == window);
    }

    [Fact]
    public void It_comes_into_the_world_that_its_own_server_has_open()
    {
        var server = Start("--serve", "--port", "0");
        while (server.StandardOutput.ReadLine()?.Contains("Come in") == false) { }
        Play();
        Assert.False(server.HasExited);
        foreach (var news in (string[])["The world is open at port", "Player 1 is new"])
            Assert.Matches(@$"^20\d\d-\d\d-\d\d \d\d:\d\d:\d\dZ {news}", server.StandardError.ReadLine());
    }

    [Fact]
    public void A_server_that_is_started_right_after_its_end_waits_for_it()
    {
        var first = Start("--serve", "--port", "0");
        while (first.StandardOutput.ReadLine()?.Contains("Come in") == false) { }
        using var kill = Process.Start("kill", [$"{first.Id}"]);
        desktop.Until(() => File.ReadAllText(Path.Combine(home.FullName, "world.server")) == "");

        var next = Start("--serve", "--port", "0");
        Assert.Contains("Come in", next.StandardOutput.ReadLine());
    }

    [Fact]
    public void It_is_heard_again_after_the_sound_server_has_restarted()
    {
        using var sound = new SoundServer();
        Play();
        desktop.Until(() => sound.Playing.Contains("Tidewood"));
        sound.Restart();
        desktop.Until(() => sound.Playing.Contains("Tidewood"));
    }

    [Theory]
    [InlineData("INT")]
    [InlineData("TERM")]
    public void The_console_and_the_system_may_end_it(string signal)
    {
        var (game, _) = Play();
        using var kill = Process.Start("kill", [$"-{signal}", $"{game.Id}"]);
        ExpectGoodEnd(game);
    }

    [Fact]
    public void Help_is_no_error()
    {
        var help = Start("--help");
        Assert.StartsWith("./play", help.StandardOutput.ReadToEnd());
        help.WaitForExit();
        Assert.Equal(0, help.ExitCode);
    }

    [Theory]
    [InlineData("10.0.0.7:8080/5f4968bfd67a06ad4aa98302b8383724", "https://")]
    [InlineData("https://10.0.0.7:8080/5f4968bfd67a06ad4aa98302b838372", "mistyped")]
    public void An_address_that_was_not_copied_whole_hears_what_it_lacks(string address, string hint)
    {
        var errors = Start("--server", address).StandardError.ReadToEnd();
        Assert.Contains(hint, errors);
        Assert.DoesNotContain("--gallery", errors);
    }

    Process Start(params string[] arguments)
    {
        var program = Path.Combine(AppContext.BaseDirectory, "Tidewood");
        started.Add(VirtualDesktop.Start(program, ["--private", "--data", home.FullName, .. arguments]));
        return started[^1];
    }

    (Process Game, string Window) Play()
    {
        if (File.Exists(LogFile)) File.Delete(LogFile);
        var game = Start();
        desktop.Until(() => game.HasExited || Log.Contains("The player is in") && desktop.Window != "");
        Assert.False(game.HasExited, Log);
        return (game, desktop.Window);
    }

    /// <summary>Place and size, without the first line, which names the window.</summary>
    string Geometry(string window) => desktop.Do($"getwindowgeometry {window}").Split('\n', 2)[1];

    void ExpectGoodEnd(Process game)
    {
        desktop.Until(() => game.HasExited);
        Assert.Equal(0, game.ExitCode);
        Assert.DoesNotContain("Error", Log);
        Assert.False(File.Exists(Path.Combine(home.FullName, "world", "world.db-wal")), "The world wasn't closed.");
    }
}
