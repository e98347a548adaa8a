using System.Diagnostics;
using System.Runtime.CompilerServices;
using Xunit.Sdk;
using Xunit.v3;

// The tests share one screen, one pointer and one keyboard.
[assembly: Parallelization(Mode = ParallelMode.None)]

namespace Kestrel.Tidewood.Desktop.Tests;

/// <summary>A window manager on the screen that <c>./test</c> brings, and real mouse and key events.</summary>
sealed class VirtualDesktop : IDisposable
{
    /// <summary>It only passes in full when a test fails.</summary>
    static readonly TimeSpan Timeout = TimeSpan.FromMinutes(3);

    /// <summary>
    /// No mouse bindings: they hold each click back for a moment, and the pointer would overtake it. And no action that
    /// goes on until a key is let go: a busy machine begins it only afterwards, and keeps the keyboard.
    /// </summary>
    const string Configuration = """
        <openbox_config xmlns="http://openbox.org/3.4/rc">
          <mouse/>
          <keyboard>
            <keybind key="A-F4"><action name="Close"/></keybind>
            <keybind key="A-Tab"><action name="Raise"/></keybind>
          </keyboard>
        </openbox_config>
        """;

    readonly Process windowManager;

    public VirtualDesktop()
    {
        var file = Path.GetTempFileName();
        File.WriteAllText(file, Configuration);

        // It removes the file once it is ready.
        windowManager = Start("openbox", "--config-file", file, "--startup", $"rm {file}");
        Until(() => !File.Exists(file) || windowManager.HasExited);
        Assert.False(windowManager.HasExited, "These tests need a screen of their own. Use ./test, which brings one.");
    }

    /// <summary>The window that has the focus.</summary>
    public string Window => Do("getactivewindow");

    public static Process Start(string program, params string[] arguments) => Process.Start(
        new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true, RedirectStandardError = true })!;

    /// <summary>To its end; returns what it prints.</summary>
    public static string Run(string program, params string[] arguments)
    {
        using var process = Start(program, arguments);
        var output = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return output.Trim();
    }

    /// <summary>Runs commands of xdotool to their end, and returns what they print.</summary>
    public string Do(string commands) => Run("xdotool", commands.Split(' '));

    /// <summary>Until the screen's last window has closed.</summary>
    public void UseKeyboard(string layout) => Run("setxkbmap", layout);

    /// <summary>What the window manager knows of a window.</summary>
    public string Property(string window, string name) => Run("xprop", "-id", window, name);

    /// <param name="meanwhile">By default a short wait.</param>
    public void Until(
        Func<bool> condition, Action? meanwhile = null, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        var waited = Stopwatch.StartNew();
        while (!condition())
        {
            Assert.True(waited.Elapsed < Timeout, $"This didn't come true: {what}");
            if (meanwhile is null) windowManager.WaitForExit(100);
            else meanwhile();
        }
    }

    public void Dispose()
    {
        windowManager.Kill();
        windowManager.WaitForExit();
        windowManager.Dispose();
    }
}
