/*
 * Sends real pointer and key events to a desktop window through xdotool and checks what the game's
 * input reports for them. The constructor waits until the window has the focus, since keys sent
 * earlier could miss it. A test then sends its events with Do, which returns when xdotool has
 * ended, and calls Until, which runs Frame over and over until a condition holds. Frame collects
 * the waiting events and adds them to seen, typed and notches, which the tests compare as a whole.
 */
using System.Numerics;
using System.Text;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Window;

namespace Kestrel.Tidewood.Desktop.Tests;

/// <summary>A real window without a game. No frame runs while the test moves the mouse and presses keys.</summary>
public sealed class WindowTests : IDisposable
{
    readonly VirtualDesktop desktop = new();
    /// <summary>
    /// Not readonly, because the test of too large sizes puts another window in its place; Dispose
    /// closes whichever is current.
    /// </summary>
    DesktopWindow window = new("Test", new(800, 600) { X = 40, Y = 50 });
    readonly InputState input = new();
    readonly List<string> seen = [];
    readonly StringBuilder typed = new();
    readonly string id;
    int drawnFrames;
    float notches;

    public WindowTests()
    {
        // xdotool prints nothing while no window is active, so an empty string means to go on
        // waiting. The id must be read before the tests that address the window by it.
        Until(() => desktop.Window != "");
        id = desktop.Window;
        Until(() => input.HasFocus);
    }

    public void Dispose()
    {
        window.Dispose();
        desktop.Dispose();
    }

    [Fact]
    public void No_click_and_no_notch_of_the_wheel_falls_between_two_frames()
    {
        // Do splits at spaces, so no argument may contain one. Button 4 is the wheel turned up,
        // hence three notches; button 3 is the right one. The first click must report 100,200
        // although the pointer has long moved on to 350,400 when a frame collects it.
        desktop.Do($"mousemove --window {id} 100 200 click --delay 0 1 mousemove --window {id} 300 400 mousedown 1 "
            + $"mousemove --window {id} 350 400 mouseup 1 click --delay 0 --repeat 3 4 click --delay 0 3");
        // The right button's release is the last event sent, so once it is seen the others must be
        // there too.
        Until(() => seen.Exists(line => line.StartsWith("MouseRight up", StringComparison.Ordinal)));
        Assert.Equal(
            [
                "MouseLeft down 100,200", "MouseLeft up 100,200", "MouseLeft down 300,400", "MouseLeft up 350,400",
                "MouseRight down 350,400", "MouseRight up 350,400",
            ],
            seen);
        Assert.Equal(3, notches);
    }

    [Theory]
    [InlineData("b b", "B down, B up, B down, B up")]
    [InlineData("alt+Return", "Enter down with Alt, Enter up")]
    public void No_key_falls_between_two_frames(string keys, string expected)
    {
        desktop.Do($"key {keys}");
        Until(() => seen.Count >= expected.Split(", ").Length);
        Assert.Equal(expected, string.Join(", ", seen));
    }

    /// <summary>
    /// Every row ends in a 1, because the wait stops at that character. With Control held, a and c
    /// must come as the keys [A] and [C] and not as text.
    /// </summary>
    [Theory]
    [InlineData("key --delay 0 a b Tab c d BackSpace e KP_1", "ab[Tab]cd[Backspace]e1")]
    [InlineData("key a keydown ctrl key a c keyup ctrl key b 1", "a[LeftControl][A][C]b1")]
    [InlineData("key a Tab b click 1 key 1", "a[Tab]b[MouseLeft]1")]
    public void Characters_keep_their_place_among_other_keys_and_clicks(string commands, string expected)
    {
        desktop.Do(commands);
        Until(() => typed.ToString().EndsWith('1'));
        Assert.Equal(expected, $"{typed}");
    }

    /// <summary>The codes stand for places on the keyboard: what types an a there would be a Q in America.</summary>
    [Fact]
    public void Accents_AltGr_and_shortcuts_follow_a_French_keyboard()
    {
        // On a French keyboard code 34 is a dead key: it types nothing until E follows and makes
        // ê. With Control held, code 24 must count as A, the letter printed there, and not as Q.
        const int A = 24, Tab = 23, Circumflex = 34, E = 26, AltGr = 108, At = 19, Control = 37, Period = 59;
        desktop.UseKeyboard("fr");
        desktop.Do($"key {A} {Tab} {Circumflex} {E} {A} keydown {AltGr} key {At} keyup {AltGr} "
            + $"keydown {Control} key {A} keyup {Control} key {Period}");
        Until(() => typed.ToString().EndsWith(';'));
        Assert.Equal("a[Tab]êa@[LeftControl][A];", $"{typed}");
    }

    [Fact]
    public void A_key_is_what_is_printed_on_it_but_directions_go_by_place()
    {
        // Code 58 is M in America but a comma in France, so it must leave no M in seen; only code
        // 47 may. KeyAt goes the other way: the place of W has a Z printed on it.
        const int M = 47, Comma = 58;
        desktop.UseKeyboard("fr");
        desktop.Do($"key {Comma} {M}");
        Until(() => typed.ToString().EndsWith('m') && seen.Contains("M up"));
        Assert.Equal("M down, M up", string.Join(", ", seen));
        Assert.Equal([Key.Z, Key.Q, Key.S, Key.D], new[] { Key.W, Key.A, Key.S, Key.D }.Select(window.KeyAt));
    }

    [Fact]
    public void A_paste_does_not_wait_for_the_program_that_has_the_text()
    {
        window.Clipboard.Write("own");
        Assert.Equal("own", window.Clipboard.ReadAsync().Result);

        // With -quiet xclip stays in the foreground as a child of bash, where pkill -P finds it by
        // its parent's id.
        using var other = VirtualDesktop.Start("bash", "-c", "echo -n Grüße | xclip -quiet -selection clipboard");
        Until(() => window.Clipboard.ReadAsync() is { IsCompleted: true, Result: "Grüße" });
        using var stop = VirtualDesktop.Start("pkill", "-STOP", "-P", $"{other.Id}");
        stop.WaitForExit();
        // The stopped owner can't answer, so the read must hand back an unfinished task instead of
        // blocking the thread that runs the frames. The same task completes once the owner goes
        // on.
        var late = window.Clipboard.ReadAsync();
        Assert.False(late.IsCompleted);
        using var resume = VirtualDesktop.Start("pkill", "-CONT", "-P", $"{other.Id}");
        Until(() => late.IsCompleted);
        Assert.Equal("Grüße", late.Result);
        other.Kill(entireProcessTree: true);
    }

    [Fact]
    public void Alt_is_up_again_after_the_window_manager_had_the_keyboard()
    {
        // Alt+Tab is bound in the window manager, which takes the keyboard, so the window may not
        // get the release of Alt itself. If Alt stayed down, the b afterwards would be seen as "B
        // down with Alt".
        desktop.Do("keydown alt");
        Until(() => input.Alt);
        desktop.Do("keydown Tab keyup alt keyup Tab");
        Until(() => !input.Alt);
        desktop.Do("key b");
        Until(() => seen.Contains("B up"));
        desktop.Do("key alt+Return");
        Until(() => seen.Contains("Enter up"));
        Assert.Equal("B down, B up, Enter down with Alt, Enter up", string.Join(", ", seen));
    }

    [Fact]
    public void Full_screen_does_not_stay_above_other_windows_and_is_not_remembered_as_the_size()
    {
        var before = window.Placement;
        window.IsFullscreen = true;
        Until(() => desktop.Property(id, "_NET_WM_STATE").Contains("FULLSCREEN") && window.Size.X > 800);
        Assert.DoesNotContain("ABOVE", desktop.Property(id, "_NET_WM_STATE"));
        Assert.Equal(before, window.Placement);

        window.IsFullscreen = false;
        Until(() => window.Placement == new WindowPlacement(800, 600) { X = 40, Y = 50 });
    }

    [Theory]
    [InlineData(3000, 2000)]
    [InlineData(int.MaxValue, int.MinValue)]
    public void A_size_from_a_larger_desktop_is_cut_to_this_one(int width, int height)
    {
        // The old window must go first, or its focus would satisfy the wait for the new one.
        window.Dispose();
        window = new("Test", new(width, height) { X = 40, Y = 50 });
        Until(() => desktop.Window != "" && window.Size.X < 1280);
    }

    [Fact]
    public void It_keeps_a_readable_size_and_draws_nothing_while_minimised()
    {
        // The width of 900 is taken as asked, but the height of 150 is raised to 600.
        desktop.Do($"windowsize {id} 900 150");
        Until(() => window.Size.X == 900);
        Assert.Equal(new Vector2(900, 600), window.Size);

        desktop.Do($"windowminimize {id}");
        Until(() => window.IsMinimised);
        // Frame still calls Present here; the count stays the same only if Present leaves out the
        // drawing.
        var drawnBefore = drawnFrames;
        Frame();
        Assert.Equal(drawnBefore, drawnFrames);

        window.BringToFront();
        Until(() => drawnFrames > drawnBefore);
    }

    void Until(Func<bool> condition) => desktop.Until(condition, Frame);

    void Frame()
    {
        window.Present(() => drawnFrames++);
        input.BeginFrame();
        window.Collect(input);
        // Wheel holds the turn of one frame, so the sum over the frames gives the total.
        notches += input.Wheel.Y;
        typed.Append(input.Typed);
        // Text is added before the keys of the same frame. "a[Tab]b" therefore comes out only if b
        // arrives in a later frame than Tab; together they would give "ab[Tab]".
        foreach (var key in input.Strokes)
            if (input.Control || key is Key.Tab or Key.Backspace or Key.MouseLeft) typed.Append($"[{key}]");
        foreach (var key in new[] { Key.MouseLeft, Key.MouseRight, Key.B, Key.M, Key.Enter })
        {
            // Mouse buttons come before Space in the order of keys, so only they get the pointer's
            // position.
            var place = key < Key.Space ? $" {input.PointerPosition.X},{input.PointerPosition.Y}" : "";
            if (input.WasPressed(key)) seen.Add($"{key} down{place}{(input.Alt ? " with Alt" : "")}");
            if (input.WasReleased(key)) seen.Add($"{key} up{place}");
        }
    }
}
