/*
 * Puts widgets into the Hud layer of a game without a window, works them with the pointer and
 * checks their values and what their callbacks were told. Open and Click let a moment of game time
 * pass, so that a widget has its place before a test aims at it and has reacted before it is
 * checked. Every case gets its own game, which fails the test on a logged error when it is
 * disposed. The last test leaves single widgets and goes through the scenes of the gallery.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Tests.Ui;

public sealed class WidgetTests : IDisposable
{
    readonly TestGame game = new();

    public void Dispose() => game.Dispose();

    T Open<T>(T widget) where T : UiNode
    {
        game.Host.Ui[UiStackingCategory.Hud].Add(new UiNode { Align = Align.Center, Children = [widget] });
        // Tests read WindowBounds and Layout right after this, so the widget has to be laid out
        // first.
        game.Player.RunFor(.1);
        return widget;
    }

    void Click(UiNode widget)
    {
        game.Player.Click(widget);
        game.Player.RunFor(.2);
    }

    /// <summary>Whoever hosts a world may send anything. U+FDFD alone fills a line.</summary>
    [Theory]
    [InlineData('\n')]
    [InlineData('W')]
    [InlineData('\uFDFD')]
    public void An_endless_text_is_cut_before_it_is_laid_out(char letter)
    {
        var label = Open(new Label { Text = new string(letter, 1_000_000), Width = 300 });
        // Both limits are needed: 4000 line breaks would pass the one on length and still make
        // thousands of lines.
        Assert.InRange(label.Layout.Lines.Count, 1, 100);
        Assert.InRange(label.Text.Text.Length, 1, 4000);
    }

    [Fact]
    public void A_button_is_deaf_until_its_action_ends_even_badly()
    {
        var calls = 0;
        var action = new TaskCompletionSource();
        var button = Open(new Button
        {
            Label = "Buy",
            ActionAsync = () =>
            {
                calls++;
                return action.Task;
            },
        });
        Click(button);
        // Falls into the time when the first action is still pending, so it isn't counted.
        Click(button);
        Assert.Equal((1, true), (calls, button.IsBusy));

        // A cancelled action makes the button ready again and must not be logged as an error, or
        // disposing the game would fail the test.
        action.SetException(new OperationCanceledException());
        Click(button);
        Assert.Equal(2, calls);
    }

    [Fact]
    public void A_button_that_isnt_available_says_why()
    {
        var calls = 0;
        var refusals = 0;
        var button = Open(new Button { IsAvailable = false, Action = () => calls++, Refused = () => refusals++ });
        Click(button);
        Assert.Equal((0, 1), (calls, refusals));
    }

    [Fact]
    public void In_a_group_the_old_toggle_is_off_before_the_new_one_is_on()
    {
        var told = new List<string>();
        var group = new ToggleGroup();
        // The ToList builds the boxes once. Without a list, each pass over the query would make
        // new ones, and the clicks would miss those on the screen.
        var toggles = Enumerable.Range(1, 3).Select(number => new CheckBox
        {
            Label = $"{number}", Group = group, Changed = isOn => told.Add($"{number} {(isOn ? "on" : "off")}"),
        }).ToList();
        Open(new Column { Children = toggles });
        Click(toggles[0]);
        Click(toggles[2]);
        Click(toggles[2]);
        // The third click hits the box that is already on, which neither turns it off nor tells
        // anything.
        Assert.Equal(["1 on", "1 off", "3 on"], told);
        // Box 1 is already off, and saying so again must not upset the group: turning on box 2
        // still leaves it as the one that is on.
        toggles[0].SetSilently(false);
        toggles[1].IsOn = true;
        Assert.Equal("2 on", told[^1]);
        Assert.Same(toggles[1], group.On);
    }

    [Fact]
    public void A_switch_goes_back_if_the_change_fails()
    {
        var answer = new TaskCompletionSource();
        var toggle = Open(new ToggleSlider { ChangedAsync = _ => answer.Task });
        Click(toggle);
        // The switch moves at once, before the answer is there. Only a failure takes it back.
        Assert.True(toggle.IsOn);
        answer.SetException(new OperationCanceledException());
        Assert.False(toggle.IsOn);
    }

    [Fact]
    public void A_switch_follows_the_drag_and_goes_to_the_nearer_end()
    {
        var toggle = Open(new ToggleSlider());
        var center = toggle.WindowBounds.Center;
        var way = new Vector2(30, 0);
        var (left, right) = (center - way, center + way);
        game.Player.Drag(left, right);
        game.Player.RunFor(.5);
        Assert.True(toggle.IsOn);
        // From 30 right of the centre the drag goes back 15, so the knob is still nearer to the
        // right end and returns there.
        game.Player.Drag(right, right - way / 2);
        game.Player.RunFor(.5);
        Assert.True(toggle.IsOn);
    }

    [Theory]
    [InlineData(false, 5, 0, 15, true)] // Too short for a swipe.
    [InlineData(false, 5, 0, -21, false)]
    [InlineData(false, 12, 25, 0, true)]
    [InlineData(false, 35, -25, 0, false)]
    [InlineData(true, -35, 25, 0, true)]
    [InlineData(true, -12, -25, 0, false)]
    public void Beside_its_knob_a_switch_obeys_taps_and_swipes_towards_the_other_end(
        bool wasOn, float x, float wayX, float wayY, bool isOn)
    {
        var told = new List<bool>();
        var toggle = Open(new ToggleSlider { Changed = told.Add });
        // Sets the start without calling Changed; otherwise the cases that begin with true would
        // find an extra entry in the list.
        toggle.Setup(wasOn);
        var start = toggle.WindowBounds.Center + new Vector2(x, 0);
        // A move of 15 counts as a tap and switches. One of 21 straight up is neither tap nor
        // swipe, and a swipe of 25 works only towards the end where the knob isn't.
        game.Player.Drag(start, start + new Vector2(wayX, wayY));
        game.Player.RunFor(.5);
        Assert.Equal(isOn, toggle.IsOn);
        Assert.Equal(isOn == wasOn ? [] : [isOn], told);
    }

    [Fact]
    public void Tabs_build_their_pages_when_first_shown()
    {
        var built = new List<string>();
        var chosen = new List<int>();
        Tab Make(string name) => new("star", name)
        {
            Page = () =>
            {
                built.Add(name);
                return new Label { Text = name };
            },
        };
        var (first, second) = (Make("first"), Make("second"));
        Open(new Tabs(first, second) { Changed = chosen.Add });
        // Opening the tabs shows the first page, so it is built without a click, and Changed is
        // told 0 for it. Coming back to a page later uses the one already built.
        Assert.Equal(["first"], built);
        Click(second);
        Click(first);
        Click(second);
        Assert.Equal(["first", "second"], built);
        Assert.Equal([0, 1, 0, 1], chosen);
    }

    [Fact]
    public void A_slider_follows_the_pointer_from_the_press_on_whichever_way_the_drag_begins()
    {
        var slider = Open(new Slider { Width = 466, Max = 100, Step = 1 });
        var middle = slider.WindowBounds.Center;
        game.Player.Drag(middle, middle + new Vector2(0, -30));
        // The press itself sets the value to 50, and a drag straight up doesn't change it.
        Assert.Equal(50, slider.Value);
        game.Player.Drag(middle, middle + new Vector2(100, -130));
        // Only the way across counts: 100 to the right adds 25, so 400 of the 466 units lead from
        // 0 to 100.
        Assert.Equal(75, slider.Value);
    }

    [Fact]
    public void A_stepper_stays_within_its_limits_and_goes_on_while_it_is_held()
    {
        var stepper = Open(new Stepper { Min = 1, Max = 10, Step = 4 });
        var more = stepper.All<SignButton>().Last();
        Click(more);
        Assert.Equal(5, stepper.Value);
        game.Player.Hold(more.WindowBounds.Center, 2);
        // Held on, the value goes from 5 to 9 and then to 10, not 13. At the limit the plus is no
        // longer available.
        Assert.Equal((10, false), (stepper.Value, more.IsAvailable));
        // Lowering the limit takes the value down with it.
        stepper.Max = 7;
        Assert.Equal(7, stepper.Value);
    }

    [Fact]
    public void A_held_plus_stops_where_it_shall_and_a_new_press_goes_one_step_beyond()
    {
        var stepper = Open(new Stepper { Min = 1, Max = 10, PauseAt = 4 });
        var more = stepper.All<SignButton>().Last();
        game.Player.Hold(more.WindowBounds.Center, 3);
        Assert.Equal(4, stepper.Value);
        game.Player.Hold(more.WindowBounds.Center, 3);
        // The new press takes a single step past the pause and no more, even though it is held for
        // three seconds.
        Assert.Equal(5, stepper.Value);
    }

    [Theory]
    [InlineData(0, 0, 1, 0)]
    [InlineData(200, 100, 300, .5)]
    [InlineData(-5, 0, 10, 0)]
    [InlineData(5, 5, 5, 1)]
    [InlineData(4, 5, 5, 0)]
    [InlineData(7, 10, 5, 1)]
    [InlineData(0, long.MinValue, long.MaxValue, .5)]
    public void A_bar_shows_an_amount_between_two_others(long amount, long from, long to, float share)
    {
        var bar = new ProgressBar();
        // An amount at or above the upper end gives 1, even in an empty range (5, 5, 5) or one
        // that runs backwards (7, 10, 5). In the last case the distance between the ends doesn't
        // fit into a long, so a plain subtraction would overflow.
        bar.Show(amount, from, to);
        Assert.Equal(share, bar.Share);
    }

    [Fact]
    public void Every_scene_of_the_gallery_opens_in_any_size()
    {
        foreach (var (width, factor) in new[] { (800, 1f), (1280, 2f), (3840, 1f) })
        {
            game.Screen.Size = new(width, width * 9 / 16);
            game.Host.Ui.PlayersFactor = factor;
            foreach (var name in game.Host.Gallery.Names)
            {
                // Nothing runs the game while this blocks, so a scene has to be ready without any
                // frame passing.
                var view = game.Host.Gallery.ShowAsync(name).Result;
                game.Player.RunFor(.5);
                var frame = view.Find<DialogFrame>()!.WindowBounds;
                // A frame that comes back unchanged from Within sticks out of the window on no
                // side.
                Assert.Equal(frame, frame.Within(game.Host.Ui.WindowBounds));
                view.CompleteWithDefault();
                game.Player.RunFor(.3);
            }
        }
    }
}
