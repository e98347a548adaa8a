using System.Diagnostics;
using System.Runtime.InteropServices;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Window;

namespace Kestrel.Tidewood.Desktop.Tests;

/// <summary>
/// With a real one for Japanese, where that is installed. <c>./test</c> brings none, as a desktop may adopt it.
/// </summary>
public sealed class InputMethodTests : IDisposable
{
    const string Modifiers = "XMODIFIERS", Missing = "This takes the packages fcitx5 and fcitx5-anthy.";

    const string Profile = """
        [Groups/0]
        Name=Default
        Default Layout=us
        DefaultIM=anthy
        [Groups/0/Items/0]
        Name=keyboard-us
        [Groups/0/Items/1]
        Name=anthy
        [GroupOrder]
        0=Default
        """;

    readonly VirtualDesktop desktop = new();
    readonly string settings = Directory.CreateTempSubdirectory("tidewood").FullName;
    readonly Process inputMethod;
    readonly DesktopWindow window;
    readonly InputState input = new() { HasFocus = false };
    readonly List<Key> strokes = [];
    string typed = "";

    public InputMethodTests()
    {
        Directory.CreateDirectory($"{settings}/fcitx5");
        File.WriteAllText($"{settings}/fcitx5/profile", Profile);
        File.WriteAllText($"{settings}/fcitx5/config", "[Behavior]\nActiveByDefault=True\n");
        inputMethod = VirtualDesktop.Start("env", $"XDG_CONFIG_HOME={settings}", "fcitx5", "--disable=dbus,wayland");
        // It is announced before it answers. Its own window comes last.
        desktop.Until(() => inputMethod.StandardError.ReadLine()?.Contains("classicui") != false);
        Environment.SetEnvironmentVariable(Modifiers, "@im=fcitx");
        window = new("Test", new(800, 600));
        Until(() => input.HasFocus);
    }

    public static bool IsInstalled => File.Exists("/usr/share/fcitx5/addon/anthy.conf");

    public void Dispose()
    {
        window.Dispose();
        inputMethod.Kill();
        inputMethod.Dispose();
        VirtualDesktop.Run("xprop", "-root", "-remove", "XIM_SERVERS");
        desktop.Dispose();
        Environment.SetEnvironmentVariable(Modifiers, null);
        unsetenv(Modifiers); // The window has told Xlib, too.
        Directory.Delete(settings, recursive: true);
    }

    [Fact(Skip = Missing, SkipUnless = nameof(IsInstalled))]
    public void The_keys_of_a_word_belong_to_it_until_the_word_is_confirmed()
    {
        desktop.Do("key w a s d");
        Until(() => strokes.Count == 4);
        (typed, window.Caret) = ("", new Rect(100, 100, 2, 20));
        strokes.Clear();
        desktop.Do("key n i h o n n k a BackSpace space Return");
        Until(() => typed != "");
        Assert.Equal(("日本", 0), (typed, strokes.Count));
        desktop.Do("key Return BackSpace");
        Until(() => strokes.Count == 2);
        Assert.Equal([Key.Enter, Key.Backspace], strokes);
    }

    [Fact(Skip = Missing, SkipUnless = nameof(IsInstalled))]
    public void Keys_still_type_after_it_has_crashed()
    {
        window.Caret = new Rect(100, 100, 2, 20);
        desktop.Do("key k a Return");
        Until(() => typed == "か");
        window.Caret = new Rect(120, 100, 2, 20);
        desktop.Do("sleep .2"); // Whatever it was asked, it answers before it crashes.
        inputMethod.Kill();
        inputMethod.WaitForExit();
        desktop.Do("key b a y 1");
        Until(() => typed.EndsWith('1'));
        Assert.Equal("かbay1", typed);
    }

    [Fact(Skip = Missing, SkipUnless = nameof(IsInstalled))]
    public void The_game_goes_on_while_it_hangs()
    {
        window.Caret = new Rect(100, 100, 2, 20);
        TypeJapanese();
        VirtualDesktop.Run("kill", "-STOP", $"{inputMethod.Id}");
        window.Caret = null;
        Frame();
        window.Caret = new Rect(100, 200, 2, 20);
        desktop.Do("key b a y 1");
        Until(() => typed.EndsWith("bay1"));
        VirtualDesktop.Run("kill", "-CONT", $"{inputMethod.Id}");
        TypeJapanese();
    }

    [Fact(Skip = Missing, SkipUnless = nameof(IsInstalled))]
    public void Letters_that_it_has_no_use_for_are_typed()
    {
        window.Caret = new Rect(100, 100, 2, 20);
        desktop.Do("key ctrl+space a B 1");
        Until(() => typed.EndsWith('1'));
        Assert.Equal("aB1", typed);
    }

    /// <summary>Several times, if a busy machine gives the first letters no input method.</summary>
    void TypeJapanese() => Until(() =>
    {
        desktop.Do("key k a Return");
        return typed.EndsWith('か');
    });

    void Until(Func<bool> condition) => desktop.Until(condition, Frame);

    void Frame()
    {
        window.Present(() => { });
        input.BeginFrame();
        window.Collect(input);
        typed += input.Typed;
        strokes.AddRange(input.Strokes);
    }

    [DllImport("libc.so.6")]
    static extern int unsetenv(string name);
}
