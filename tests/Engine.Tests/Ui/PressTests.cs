/*
 * Checks that a press counts for what the player can have seen and meant, not simply for what lies
 * under the pointer at that moment. Each test puts nodes at a known place, lets them be seen for a
 * second, changes something, and presses shortly after or later. The action that runs writes its
 * name to a shared field or counts up. As actions run a moment after the press, the tests let the
 * game go on before they look.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Tests.Ui;

public sealed class PressTests : IDisposable
{
    /// <summary>
    /// A centred Notice covers Middle but not Place, so a press at Place falls beside an open
    /// dialog.
    /// </summary>
    static readonly Vector2 Place = new(500, 500), Middle = new(960, 540);

    readonly TestGame game = new();
    readonly UiNode layer;
    /// <summary>
    /// Keeps its first value if no action has run, which is how a test sees that a press was
    /// dropped.
    /// </summary>
    string pressed = "nothing";

    public PressTests()
    {
        // Stands for the game behind the interface: it performs when no node has taken the press.
        var tap = new InputAction("Tap", new Tap());
        game.Host.Actions.AddMap(new("World", tap) { IsAlwaysOn = true });
        game.Host.Actions.InputPerformed.Add(tap, _ => pressed = "the world");
        // A plain node lays its children over each other, so whatever is put here later lies in
        // front.
        layer = game.Host.Ui[UiStackingCategory.Hud].Add(new UiNode());
        game.Player.PointAt(Place);
    }

    public void Dispose() => game.Dispose();

    /// <summary>
    /// What has come .1 seconds ago is too new to be pressed, after .35 it counts. Until then the
    /// press goes to what was there before: the world if there was nothing, or the first area even
    /// if it has moved away. If that one is covered or destroyed, the press is lost rather than
    /// given to something else.
    /// </summary>
    [Theory]
    [InlineData(null, "comes", .1, "the world")]
    [InlineData(null, "comes", .35, "the second")]
    [InlineData("first", "comes", .1, "nothing")]
    [InlineData("first", "comes and pushes it aside", .1, "the first")]
    [InlineData("first", "comes and pushes it aside", .35, "the second")]
    [InlineData("first", "comes in its place", .1, "nothing")]
    [InlineData("first", "comes in its place", .35, "the second")]
    [InlineData("first", "goes", .1, "nothing")]
    [InlineData("first", "goes", .35, "the world")]
    [InlineData("first", "grows", .1, "the first")]
    public void A_press_counts_for_what_the_player_saw(string? before, string change, double secondsAgo, string hit)
    {
        var first = new PressArea { Action = () => pressed = "the first" };
        var second = new PressArea { Action = () => pressed = "the second" };
        if (before is not null) Put(first, Place);
        // Long enough for the first area to count as seen before anything changes.
        game.Player.RunFor(1);

        // The texts of the cases steer the test by their beginnings and ends: "comes in its place"
        // both puts the second area there and destroys the first.
        if (change.StartsWith("comes", StringComparison.Ordinal)) Put(second, Place);
        if (change.EndsWith("aside", StringComparison.Ordinal)) first.Position = new(300, 0, 0);
        if (change.EndsWith("place", StringComparison.Ordinal) || change == "goes") first.Destroy();
        if (change == "grows") first.Scale = new(1.1f);
        game.Player.RunFor(secondsAgo);
        game.Player.Press(Key.MouseLeft);
        game.Player.RunFor(.2);
        Assert.Equal(hit, pressed);
    }

    /// <param name="clicks">Beside the dialog, which closes with the first. Without any, Escape closes it.</param>
    [Theory]
    [InlineData(0, "the button behind")]
    [InlineData(1, "nothing")]
    [InlineData(2, "nothing")]
    public void What_lay_in_the_dark_takes_the_press_unless_the_player_was_clicking_the_dialog_away(
        int clicks, string hit)
    {
        Put(new PressArea { Action = () => pressed = "the button behind" }, Place);
        var dialog = game.Host.Views.AskAsync(new Notice());
        game.Player.RunFor(1);

        // Closed without a click, the dialog leaves a button that could be seen in the dark all
        // along, so it takes a press after only .05 seconds. After a click beside the dialog, the
        // next press may still belong to the same clicking and is dropped.
        if (clicks == 0) game.Host.Views.CloseFront();
        for (var click = 0; click < clicks; click++) game.Player.Press(Key.MouseLeft);
        Assert.True(dialog.IsCompleted);
        game.Player.RunFor(.05);
        game.Player.Press(Key.MouseLeft);
        game.Player.RunFor(.2);
        Assert.Equal(hit, pressed);
    }

    /// <summary>
    /// A notification needs longer to be noticed than an ordinary area: .5 seconds are not enough
    /// here, while .35 are for a node in the HUD.
    /// </summary>
    [Theory]
    [InlineData(.5, "the world")]
    [InlineData(.9, "the toast")]
    public void A_toast_takes_the_press_only_when_somebody_busy_can_have_noticed_it(double secondsAgo, string hit)
    {
        game.Player.RunFor(1);
        game.Host.Views.Open(new Toast { Children = [new PressArea { Action = () => pressed = "the toast" }] });
        game.Player.RunFor(secondsAgo);
        game.Player.Press(Key.MouseLeft);
        game.Player.RunFor(.2);
        Assert.Equal(hit, pressed);
    }

    [Theory]
    [InlineData(1, "1 ready")]
    [InlineData(2, "nothing")]
    public void An_entry_takes_the_press_when_it_has_changed_but_not_when_it_has_come_for_another(int now, string hit)
    {
        var cell = new CellTemplate<Entry>(() => new EntryCell(entry => pressed = $"{entry.Number} {entry.State}"));
        var list = Put(new RecyclingList<Entry> { Template = _ => cell, Items = [new(1, "waits")] }, Place);
        game.Player.RunFor(1);
        // The same number is the same entry in a new state, so it can be pressed at once, and the
        // action reports the new state. Another number is a stranger that has just come.
        list.Items = [new(now, "ready")];
        game.Player.RunFor(.05);
        game.Player.Press(Key.MouseLeft);
        game.Player.RunFor(.2);
        Assert.Equal(hit, pressed);
    }

    /// <param name="changesAfter">Seconds. The button is let go after .25, and acts a moment later.</param>
    [Theory]
    [InlineData(1, .1, "1 ready")]
    [InlineData(2, .1, "nothing")]
    [InlineData(1, .28, "1 ready")]
    [InlineData(2, .28, "nothing")]
    public void A_press_on_an_entry_never_ends_on_another(int now, double changesAfter, string hit)
    {
        var cell = new CellTemplate<Entry>(() => new EntryCell(entry => pressed = $"{entry.Number} {entry.State}"));
        var list = Put(new RecyclingList<Entry> { Template = _ => cell, Items = [new(1, "waits")] }, Place);
        game.Player.RunFor(1);
        // Runs up to its delay and goes on by itself while the game runs below. A change after .1
        // falls into the hold, one after .28 between letting go and the action.
        var change = ChangeAsync();
        game.Player.Hold(Place, .2);
        game.Player.RunFor(.2);
        // Makes sure that the change really came in time, and that an error in it does not go
        // unseen.
        Assert.True(change.IsCompletedSuccessfully);
        Assert.Equal(hit, pressed);

        async Task ChangeAsync()
        {
            await game.Host.Loop.Delay(changesAfter);
            list.Items = [new(now, "ready")];
        }
    }

    [Theory]
    [InlineData(false, "Mara", "Mara")]
    [InlineData(false, "Teo", "nothing")]
    [InlineData(true, "Mara", "Mara")]
    [InlineData(true, "Teo", "nothing")]
    public void What_is_built_anew_takes_the_press_if_it_looks_the_same(bool isList, string now, string hit)
    {
        var cell = new CellTemplate<Wish>(() => new WishCell(wish => pressed = wish.Name));
        var list = new RecyclingList<Wish> { Template = _ => cell };
        var rows = new UiNode();
        // Both ways must behave alike: a list that fills its cells again, and plain nodes that are
        // destroyed and built anew.
        Put(isList ? list : rows, Place);
        Show("Mara");
        game.Player.RunFor(1);
        Show(now);
        game.Player.RunFor(.05);
        game.Player.Press(Key.MouseLeft);
        game.Player.RunFor(.2);
        Assert.Equal(hit, pressed);

        // Makes a new Wish or new nodes even for the same name, so only the look can tell that
        // nothing has changed. The button says "Give" each time; the name beside it makes the
        // difference.
        void Show(string name)
        {
            if (isList)
            {
                list.Items = [new(name)];
                return;
            }
            rows.DestroyChildren();
            rows.Add(new UiNode { Children = [new Label { Text = name }, Give(() => pressed = name)] });
        }
    }

    [Fact]
    public void What_the_player_has_just_scrolled_there_takes_the_press()
    {
        var rows = Enumerable.Range(0, 20).Select(row => new PressArea
        {
            Height = 100, Action = () => pressed = $"row {row}",
        });
        var list = Put(new ScrollArea { Content = new Column { Children = [.. rows] } }, Place, size: 400);
        game.Player.RunFor(1);
        game.Player.Scroll(Place, -3);
        game.Player.RunFor(.15);
        // Worked out before the press, while the list may still be moving. With the pointer 200
        // below the list's top and a scroll of 150, it is (200 + 150) / 100, row 3.
        var under = (int)((list.FromWindow(Place).Y + list.Scroll) / 100);
        game.Player.Press(Key.MouseLeft);
        game.Player.RunFor(.2);
        Assert.Equal($"row {under}", pressed);
    }

    /// <param name="isHarmless">Nothing is lost if the button in the dialog is pressed unread.</param>
    [Theory]
    [InlineData(4, .35, false, 0)]
    [InlineData(4, .7, false, 0)]
    [InlineData(4, .35, true, 2)]
    [InlineData(2, .9, false, 1)]
    public void Quick_clicks_at_one_place_buy_nothing_in_the_dialog_that_they_have_opened(
        int clicks, double pause, bool isHarmless, int purchases)
    {
        var bought = 0;
        var buy = new PressArea { Action = () => bought++, Components = [new Harmless { IsOn = isHarmless }] };
        // The dialog opens centred, so its button comes to lie right under the pointer that opened
        // it.
        Put(new PressArea { Action = () => game.Host.Views.Open(new Notice { Children = [buy] }) }, Middle);
        game.Player.PointAt(Middle);
        game.Player.RunFor(1);
        for (var click = 0; click < clicks; click++)
        {
            game.Player.Press(Key.MouseLeft);
            game.Player.RunFor(pause);
        }
        // The first click opens the dialog, the rest fall on its button. At pauses of .35 or .7
        // they count as one series and buy nothing, however long it goes on. A harmless button is
        // spared that rule, and two of the three remaining clicks count. After .9 a click stands
        // for itself.
        Assert.Equal(purchases, bought);

        // Whoever takes aim again means it.
        game.Player.PointAt(Middle + new Vector2(20, 0));
        game.Player.Press(Key.MouseLeft);
        game.Player.RunFor(.2);
        // Still the same button in the same dialog: moving the pointer by 20 is enough to end the
        // series.
        Assert.Equal(purchases + 1, bought);
    }

    [Theory]
    [InlineData(.6, 1)]
    [InlineData(.9, 0)]
    public void A_slow_double_click_leaves_open_what_it_has_opened(double pause, int open)
    {
        // The second press falls beside the dialog and would close it. After .6 seconds it is
        // taken for the rest of a double click, after .9 it closes the dialog.
        Put(new PressArea { ActionAsync = () => game.Host.Views.AskAsync(new Notice()) }, Place);
        game.Player.RunFor(1);
        game.Player.Press(Key.MouseLeft);
        game.Player.RunFor(pause);
        game.Player.Press(Key.MouseLeft);
        game.Player.RunFor(.2);
        Assert.Equal(open, game.Host.Views.Views.Count);
    }

    [Fact]
    public void Quick_clicks_stay_quick_if_frames_are_late()
    {
        var bought = 0;
        var buy = new PressArea { Action = () => bought++ };
        Put(new PressArea { Action = () => game.Host.Views.Open(new Notice { Children = [buy] }) }, Middle);
        game.Player.RunFor(1);
        var mouse = new InputQueue();
        // Takes the place of the simulated player, so that presses carry times of their own, apart
        // from those of the frames.
        game.Host.Player = input => mouse.DeliverTo(input, Middle);
        for (var click = 0; click < 4; click++)
        {
            // By their own times the clicks are .5 apart, although three frames of 1 pass between
            // them. Measured by frames they would look slow and buy something.
            mouse.PressButton(Key.MouseLeft, Middle, click * .5);
            mouse.ReleaseButton(Key.MouseLeft, Middle);
            for (var frame = 0; frame < 3; frame++) game.Host.Frame(1);
        }
        Assert.Equal((1, 0), (game.Host.Views.Views.Count, bought));
    }

    [Fact]
    public void Two_buttons_pressed_within_a_moment_open_one_dialog()
    {
        Vector2[] places = [Place, Place + new Vector2(0, 300)];
        foreach (var place in places) Put(new PressArea { Action = () => game.Host.Views.AskAsync(new Notice()) }, place);
        // Tries gaps of 0 to 9 frames between the two presses, so the second comes before, while
        // and after the first one's dialog opens.
        for (var frames = 0; frames < 10; frames++)
        {
            game.Player.RunFor(1);
            foreach (var place in places)
            {
                game.Player.PointAt(place);
                game.Player.Press(Key.MouseLeft);
                game.Player.RunFor(frames * game.Player.Frame);
            }
            game.Player.RunFor(1);
            Assert.Single(game.Host.Views.Views);
            // The next round needs both buttons free again; the second at its start lets them be
            // seen.
            game.Host.Views.CloseFront();
        }
    }

    /// <summary>The camera flies by a metre a second.</summary>
    [Theory]
    [InlineData(60, .5, 0)]
    [InlineData(5, .6, 0)]
    [InlineData(60, 4, 3.75f)]
    [InlineData(5, 4, 3.75f)]
    public void During_a_flight_a_press_means_the_view_before_it_unless_that_is_long_gone(
        int framesPerSecond, double seconds, float seen)
    {
        var camera = game.Host.Camera;
        camera.Distance = 2;
        game.Player.RunFor(1);
        camera.IsSteeredByGame = true;
        // Rounded, so that a product such as .6 * 5 gives whole frames, here 3.
        for (var frame = 0; frame < Math.Round(seconds * framesPerSecond); frame++)
        {
            camera.Target += new Vector3(1f / framesPerSecond, 0, 0);
            game.Player.Sleep(TimeSpan.FromSeconds(1d / framesPerSecond));
        }
        game.Player.Press(Key.MouseLeft);
        // Within the first moments of a flight the press still means the view at 0. After 4
        // seconds it means a view shortly before the present one: 3.75, give or take .25.
        Assert.Equal(seen, game.Host.Pointer.SeenWorld.Camera.Target.X, .25f);
    }

    sealed class Notice : View<bool>
    {
        public Notice() => (Width, Height, Align, BlocksPointer) = (300, 300, Align.Center, true);
    }

    /// <summary>
    /// Marks the press area that carries it as one whose press may come unread.
    /// </summary>
    sealed class Harmless : Component, IHarmlessPress;

    sealed class Toast : View<bool>
    {
        public override UiStackingCategory StackingCategory => UiStackingCategory.InGameNotification;

        public override DarkenBackgroundType? Darkening => DarkenBackgroundType.None;
    }

    sealed record Entry(int Number, string State);

    sealed class EntryCell : ListCell<Entry>
    {
        public EntryCell(Action<Entry> pressed)
        {
            Height = 100;
            Add(new PressArea { Action = () => pressed(Item) });
        }

        /// <summary>
        /// Records compare their State too, so without this (1, "waits") and (1, "ready") would be
        /// two entries.
        /// </summary>
        protected override object IdentityOf(Entry item) => item.Number;

        /// <summary>
        /// Nothing to show: the action reads Item when it runs, and so reports the state of that
        /// moment.
        /// </summary>
        protected override void Fill(Entry item) { }
    }

    /// <summary>
    /// A class without equality, so two wishes of the same name are still two different objects.
    /// </summary>
    sealed class Wish(string name)
    {
        public string Name => name;
    }

    sealed class WishCell : ListCell<Wish>
    {
        readonly Label name = new();

        public WishCell(Action<Wish> pressed)
        {
            Height = 100;
            Children = [name, Give(() => pressed(Item))];
        }

        protected override void Fill(Wish item) => name.Text = item.Name;
    }

    static PressArea Give(Action action) => new() { Action = action, Children = [new Label { Text = "Give" }] };

    /// <summary>
    /// Turns a middle into margins from the top left corner: 500 with a size of 100 gives 450.
    /// </summary>
    T Put<T>(T node, Vector2 middle, float size = 100) where T : UiNode
    {
        (node.Width, node.Height, node.AlignX, node.AlignY) = (size, size, Align.Start, Align.Start);
        node.Margin = new(middle.X - size / 2, middle.Y - size / 2, 0, 0);
        return layer.Add(node);
    }
}
