/*
 * Checks how key, pointer and wheel states become the phases of input actions, and what keeps an
 * action silent. Play turns one word into one frame of input and updates the service, and Hear
 * writes the phases of an action into the heard list for comparison. The constructor adds three
 * maps and makes Island active beside the always-on Common. FakeUi decides whether the interface
 * claims the pointer or the keys; one test uses a real TestGame with a button instead. The last
 * test covers the chain of back handlers.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Tests.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Tests.Input;

public sealed class InputActionsTests
{
    /// <summary>
    /// OverUi lets Back through while the interface holds the pointer or the keys.
    /// </summary>
    static readonly InputAction
        Back = new("Back", new Press(Key.Escape, Key.MouseBack)) { OverUi = true },
        Tapping = new("Tap", new Tap()),
        Dragging = new("Drag", new Drag()),
        Holding = new("Hold", new Hold(Seconds: .5f)),
        Panning = new("Pan", new Directions([Key.W, Key.Up], [Key.A], [Key.S], [Key.D])),
        Zooming = new("Zoom", new Wheel()),
        Reeling = new("Reel", new Press(Key.Space));

    /// <summary>
    /// Common stays on whichever map is active. Island and Fishing take turns, so Reel is silent
    /// until a test switches over.
    /// </summary>
    static readonly InputMap
        Common = new("Common", Back) { IsAlwaysOn = true },
        Island = new("Island", Tapping, Dragging, Holding, Panning, Zooming),
        Fishing = new("Fishing", Reeling);

    readonly InputState state = new() { WindowSize = new(1280, 720), Pointer = new(100, 100) };
    readonly FakeUi ui = new();
    readonly InputService input;
    readonly List<string> heard = [];

    public InputActionsTests()
    {
        input = new(state, ui);
        input.AddMap(Common);
        input.AddMap(Island);
        input.AddMap(Fishing);
        input.SwitchActiveInputActionMap(Island);
    }

    /// <summary>Each word is one frame of 0.2 seconds: what the player does in it.</summary>
    [Theory]
    [InlineData("Tap", "press release", "Started Performed Canceled")]
    [InlineData("Tap", "click", "Started Performed Canceled")]
    [InlineData("Tap", "press move20 release", "Started Performed Canceled")]
    [InlineData("Tap", "press move21 release", "Started Canceled")]
    [InlineData("Tap", "press blur release", "Started Canceled")]
    [InlineData("Tap", "ui press world release", "")]
    [InlineData("Tap", "press ui release", "Started Performed Canceled")]
    [InlineData("Hold", "press wait wait release", "Started Canceled")]
    [InlineData("Hold", "press wait wait wait release", "Started Performed Canceled")]
    [InlineData("Hold", "press wait move21 wait wait release", "Started Canceled")]
    [InlineData("Drag", "press wait move5 move30 release move40", "Started Performed Performed Canceled")]
    [InlineData("Pan", "W D W- D-", "Started Performed Performed Performed Canceled")]
    [InlineData("Pan", "W typing", "Started Performed Canceled")]
    [InlineData("Zoom", "wheel ui wheel", "Performed")]
    [InlineData("Back", "ui typing Escape Escape-", "Started Performed Canceled")]
    [InlineData("Reel", "Space Space-", "")]
    public void An_action_goes_through_its_phases(string action, string frames, string phases)
    {
        // Has to come before the frames, since an action without a listener is off.
        Hear(Action(action));

        // Hold needs .5 seconds and the frame of the press does not count: two waits make .4,
        // three make .6. A tap bears a move of 20 but not of 21. The interface matters when the
        // press begins: a press over it starts nothing, while one begun in the world may end over
        // it. Directions perform again whenever their value changes, so letting go of W with D
        // still down is another Performed.
        foreach (var frame in frames.Split(' ')) Play(frame);

        Assert.Equal(phases, string.Join(' ', heard));
    }

    [Fact]
    public void The_world_hears_only_what_the_interface_leaves()
    {
        using var game = new TestGame();
        var button = game.Host.Ui.Add(new Button { Width = 200, Height = 100, Align = Align.Start });
        // The same Tap action in a map of its own that is always on, so it does not depend on
        // which map the game has active.
        game.Host.Actions.AddMap(new("World", Tapping) { IsAlwaysOn = true });
        game.Host.Actions.InputPerformed.Add(Tapping, tap => heard.Add($"{tap.Value}"));

        game.Player.Click(button);
        Assert.Empty(heard);
        // Well away from the button, which covers 200 by 100 at the start corner.
        game.Player.ClickAt(new(900, 500));
        Assert.Single(heard);
    }

    [Fact]
    public void Directions_tell_where_to_go_and_diagonals_are_no_faster()
    {
        var values = new List<Vector2>();
        input.InputPerformed.Add(Panning, pan => values.Add(pan.Value));

        Play("W");
        Play("D");

        // W is still held when D comes down. The sum (1, 1) is cut back to length 1, or diagonals
        // would be faster.
        Assert.Equal([new(0, 1), Vector2.Normalize(new(1, 1))], values);
    }

    [Fact]
    public void An_action_is_on_only_with_a_listener_and_without_blockers()
    {
        Assert.False(input.IsInputActionEnabled(Tapping));
        var listening = input.InputPerformed.Add(Tapping, _ => { });
        Assert.True(input.IsInputActionEnabled(Tapping));

        input.BlockAction(Tapping, typeof(string));
        // Blocks are kept per blocker, not counted: the same type blocks twice and a single
        // unblock lifts it. The block on all input is separate and still holds after that.
        input.BlockAction(Tapping, typeof(string));
        input.DisableAllInput(typeof(int));
        input.UnblockAction(Tapping, typeof(string));
        Assert.False(input.IsInputActionEnabled(Tapping));
        input.EnableAllInput(typeof(int));
        Assert.True(input.IsInputActionEnabled(Tapping));

        listening.Dispose();
        Assert.False(input.IsInputActionEnabled(Tapping));
    }

    [Fact]
    public void Blocking_cancels_what_is_held_and_the_release_no_longer_counts()
    {
        Hear(Tapping);
        Play("press");

        input.BlockAction(Tapping, typeof(string));
        // The block is lifted before the release, so it is the cancelling that must stop the tap
        // from being performed, not the block itself.
        input.UnblockAction(Tapping, typeof(string));
        Play("release");

        Assert.Equal(["Started", "Canceled"], heard);
    }

    [Fact]
    public void Switching_maps_leaves_the_common_one_on_and_the_blocks_of_others_in_force()
    {
        Hear(Back);
        Hear(Reeling);
        Hear(Tapping);
        input.BlockAction(Tapping, typeof(string));

        input.SwitchActiveInputActionMap(Fishing);
        // Tapping is off here because its map is. After the switch back its map is on again, and
        // the block alone keeps it off.
        Assert.Equal((true, true, false), (IsOn(Back), IsOn(Reeling), IsOn(Tapping)));
        input.SwitchActiveInputActionMap(Island);
        Assert.Equal((true, false, false), (IsOn(Back), IsOn(Reeling), IsOn(Tapping)));
        input.UnblockAction(Tapping, typeof(string));
        Assert.True(IsOn(Tapping));

        bool IsOn(InputAction action) => input.IsInputActionEnabled(action);
    }

    [Fact]
    public void Back_goes_to_the_newest_handler_and_without_one_asks_once_to_leave()
    {
        // Stands for the player's answer to the question. While it is pending, Back must not ask
        // again.
        var answer = new TaskCompletionSource();
        var navigation = new AppNavigationService(() =>
        {
            heard.Add("leave?");
            return answer.Task;
        });
        input.InputPerformed.Add(Back, navigation.OnBack);
        var dialog = navigation.AddHandler(new Handler(() => heard.Add("dialog")));
        var tooltip = navigation.AddHandler(new Handler(() => heard.Add("tooltip")));

        // The steps run before each Escape: the tooltip answers, then the dialog once the tooltip
        // is gone, then the question is asked. The fourth Escape adds nothing because the question
        // is still open, and the fifth asks again after it was answered.
        foreach (var step in new Action[] { () => { }, tooltip.Dispose, dialog.Dispose, () => { }, answer.SetResult })
        {
            step();
            Play("Escape");
            Play("Escape-");
        }

        Assert.Equal(["tooltip", "dialog", "leave?", "leave?"], heard);
    }

    /// <summary>
    /// Single throws on a name that is unknown or used twice, so a misspelt test case does not pass
    /// unnoticed.
    /// </summary>
    InputAction Action(string name) =>
        Common.Actions.Concat(Island.Actions).Concat(Fishing.Actions).Single(action => action.Name == name);

    void Hear(InputAction action)
    {
        input.InputStarted.Add(action, Add);
        input.InputPerformed.Add(action, Add);
        input.InputCanceled.Add(action, Add);

        void Add(InputEvent happened) => heard.Add($"{happened.Phase}");
    }

    void Play(string frame)
    {
        // Comes first, to separate this frame's presses, releases and scrolling from those of the
        // frame before.
        state.BeginFrame();
        // "click" presses and releases within one frame. A word with no meaning here, such as
        // "wait", merely lets time pass.
        if (frame is "press" or "click") state.Press(Key.MouseLeft);
        if (frame is "release" or "click") state.Release(Key.MouseLeft);
        // Counted from the starting point (100, 100), not from the last move: move5 followed by
        // move30 ends 30 away.
        if (frame.StartsWith("move")) state.Pointer = new(100 + int.Parse(frame[4..]), 100);
        if (frame is "wheel") state.Scroll(Vector2.UnitY);
        // Stays as it is until the other word comes, and "typing" lasts for the rest of the test.
        // Focus, in contrast, returns with the next frame.
        if (frame is "ui" or "world") ui.HasPointer = frame is "ui";
        if (frame is "typing") ui.HasKeys = true;
        state.HasFocus = frame is not "blur";
        // Parsing respects case, so the lower-case words above are not taken for keys. "W" presses
        // a key, and "W-" does not parse and is left to the next line, which cuts off the dash and
        // releases it.
        if (Enum.TryParse<Key>(frame, out var pressed)) state.Press(pressed);
        if (frame.EndsWith('-')) state.Release(Enum.Parse<Key>(frame[..^1]));
        input.Update(.2f);
    }

    sealed class FakeUi : IUiInput
    {
        public bool HasPointer { get; set; }

        public bool HasKeys { get; set; }
    }

    sealed class Handler(Action back) : IBackHandler
    {
        public void OnBack() => back();
    }
}
