/*
 * Opens dialogs in a game without a window and checks how they answer, stack, cover one another,
 * queue and stop the time of what they cover. Nearly all of them are a Question or derive from it:
 * centred, answering "pressed" to a click at 960, 540 and closing without an answer on a click
 * beside it at 100, 100. Showing and hiding take game time, so tests call RunFor between steps, or
 * leave it out on purpose to catch a dialog on its way. Each test makes its own TestGame, which
 * fails on logged errors when it is disposed.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Typing;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Tests.Ui;

public sealed class ViewTests
{
    class Question : View<string>, IClickable
    {
        /// <summary>
        /// The name tells dialogs apart in Views. The size and place matter as well: the tests
        /// click fixed points that have to lie inside or outside this box.
        /// </summary>
        public Question(string name = "", bool hidesBehind = true)
        {
            Name = name;
            HidesDialogsBehind = hidesBehind;
            Width = 400;
            Height = 300;
            Align = Align.Center;
            BlocksPointer = true;
        }

        public override bool HidesDialogsBehind { get; }

        public void OnClick(PointerEvent pointer) => Complete("pressed");
    }

    /// <summary>
    /// Brings no dark background of its own, so one that is found must belong to a dialog behind
    /// it.
    /// </summary>
    sealed class Bright(bool hidesBehind) : Question(hidesBehind: hidesBehind)
    {
        public override DarkenBackgroundType? Darkening => DarkenBackgroundType.None;
    }

    /// <summary>
    /// Belongs to the Connection layer, which lies in front of the one where a plain Question
    /// opens.
    /// </summary>
    sealed class Trouble() : Question("trouble")
    {
        public override UiStackingCategory StackingCategory => UiStackingCategory.Connection;
    }

    /// <summary>
    /// Has a title plate, a part of the dialog that doesn't answer when it is pressed.
    /// </summary>
    sealed class Titled : View<bool>
    {
        public Titled() => Add(new DialogFrame { Title = new Label { Text = "Title" } });
    }

    sealed class Clumsy(bool whenShown) : Question
    {
        protected internal override Task ShowAsync() => whenShown ? Fail() : base.ShowAsync();

        protected internal override Task HideAsync() => whenShown ? base.HideAsync() : Fail();

        /// <summary>
        /// Throws at once instead of returning a failed task, so whoever calls ShowAsync or
        /// HideAsync meets the exception before there is anything to await.
        /// </summary>
        static Task Fail() => throw new NotSupportedException("clumsy");
    }

    [Fact]
    public void Whoever_opens_a_view_gets_an_answer_however_it_ends()
    {
        using var game = new TestGame();
        var pressed = game.Host.Views.AskAsync(new Question());
        game.Player.RunFor(.5);
        game.Player.ClickAt(new(960, 540));
        Assert.Equal("pressed", pressed.Result);

        var besides = game.Host.Views.AskAsync(new Question());
        game.Player.RunFor(.5);
        game.Player.ClickAt(new(100, 100));
        // A click beside the dialog completes it with the default of its type, which is null for a
        // string.
        Assert.Null(besides.Result);

        var titled = game.Host.Views.AskAsync(new Titled());
        game.Player.RunFor(.5);
        var title = game.Player.Find<TitlePlate>()!.WindowBounds;
        // Ten units below the upper edge of the title is still on the dialog, so this click must
        // not count as one beside it.
        game.Player.ClickAt(new(title.Center.X, title.Y + 10));
        Assert.False(titled.IsCompleted);
        game.Player.ClickAt(new(100, 100));
        Assert.True(titled.IsCompleted);

        var forced = game.Host.Views.AskAsync(new Question());
        // No time has passed since the dialog was asked for. Its answer has to come even if it was
        // never fully shown, and before the game runs again.
        game.Host.Views.ForceClose(UiStackingCategory.Dialog);
        Assert.Null(forced.Result);

        var destroyed = game.Host.Views.AskAsync(new Question());
        // Being destroyed skips the usual way of closing, yet the task still has to end, or
        // whoever awaits it would wait for good.
        game.Host.Views.Views[0].Destroy();
        Assert.Null(destroyed.Result);
        game.Player.RunFor(.5);
        Assert.Empty(game.Host.Views.Views);
    }

    [Fact]
    public void What_a_button_opens_lies_in_front_of_it_but_what_comes_by_itself_keeps_its_layer()
    {
        using var game = new TestGame();
        var trouble = new Trouble();
        // The action runs from a press inside the Connection layer, and that decides where "help"
        // will lie.
        trouble.Add(new PressArea { ActionAsync = () => game.Host.Views.AskAsync(new Question("help")) });
        game.Host.Views.Open(trouble);
        game.Player.RunFor(.5);
        game.Host.Views.Open(new Question("news"));
        // Views are listed from back to front. "news" was opened later, but by nobody's press, so
        // it stays in its own layer behind "trouble".
        Assert.Equal(["news", "trouble"], Names());

        game.Player.ClickAt(new(960, 540));
        game.Player.RunFor(.5);
        Assert.Equal(["news", "trouble", "help"], Names());
        // This click hits "help", now in front, and closes it. Had it reached the button in
        // "trouble" again, a second "help" would be in the list.
        game.Player.ClickAt(new(960, 540));
        game.Player.RunFor(.5);
        Assert.Equal(["news", "trouble"], Names());

        IEnumerable<string> Names() => game.Host.Views.Views.Select(view => view.Name);
    }

    [Fact]
    public void A_dialog_has_its_dark_background_however_soon_it_follows_another()
    {
        using var game = new TestGame();
        game.Host.Views.Open(new Question());
        // The gap between two dialogs grows from 1/60 to 19/60 of a second, so that each new one
        // finds the background of the last at a different stage of going away.
        for (var frames = 1; frames < 20; frames++)
        {
            game.Player.RunFor(.5);
            Assert.NotNull(game.Player.Find<DarkBackground>());
            game.Host.Views.Views[0].Destroy();
            game.Player.RunFor(frames / 60.0);
            game.Host.Views.Open(new Question());
        }
    }

    [Fact]
    public void A_view_without_dark_background_takes_it_from_the_dialogs_that_it_hides()
    {
        using var game = new TestGame();
        game.Host.Views.Open(new Question());
        // Leaves the Question in sight, and with it the dark background that the Question asked
        // for.
        var notice = game.Host.Views.Open(new Bright(hidesBehind: false));
        game.Player.RunFor(.5);
        Assert.NotNull(game.Player.Find<DarkBackground>());

        notice.CloseInBackground();
        // Opened while the notice is still closing. It hides the Question, so nothing in sight
        // asks for a dark background any more.
        var room = game.Host.Views.Open(new Bright(hidesBehind: true));
        game.Player.RunFor(.5);
        Assert.Null(game.Player.Find<DarkBackground>());

        room.CloseInBackground();
        game.Player.RunFor(.5);
        // The Question is back in sight and brings its background again.
        Assert.NotNull(game.Player.Find<DarkBackground>());
    }

    /// <summary>Steps open a view (+a), one that leaves those behind it in sight (~b), or close one (-a).</summary>
    [Theory]
    [InlineData("+a", "a")]
    [InlineData("+a +b", "b")]
    [InlineData("+a +b -b", "a")]
    [InlineData("+a +b -a", "b")]
    [InlineData("+a +b -a -b", "")]
    [InlineData("+a ~b", "a b")]
    [InlineData("+a +b ~c", "b c")]
    [InlineData("+a +b ~c -b", "a c")]
    [InlineData("+a ~b +c -c", "a b")]
    [InlineData("+a +b +c -b -c", "a")]
    public void Dialogs_are_seen_unless_one_in_front_hides_them(string steps, string seen)
    {
        // With no pause all steps fall together, with .05 each falls into the showing or hiding of
        // the one before, and with .5 they have time to finish. The outcome has to be the same.
        foreach (var pause in new[] { 0, .05, .5 })
        {
            using var game = new TestGame();
            var open = new Dictionary<string, OpenView<Question>>();
            // For example "+a +b ~c -b": b hides a, c leaves b in sight, and when b closes a comes
            // back behind c, so "a c" is seen.
            foreach (var step in steps.Split(' '))
            {
                var name = step[1..];
                if (step[0] == '-') open[name].CloseInBackground();
                else open[name] = game.Host.Views.Open(new Question(name, hidesBehind: step[0] == '+'));
                game.Player.RunFor(pause);
            }
            game.Player.RunFor(.5);
            // Opacity must be exactly 1, so a dialog stuck halfway through a fade fails the test
            // just as a hidden one does.
            var visible = game.Host.Ui.All<Question>().Where(view => view is { Opacity: 1, Interactable: true });
            Assert.Equal(seen, string.Join(" ", visible.Select(view => view.Name)));
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_view_that_fails_on_its_way_blocks_nobody(bool whenShown)
    {
        var errors = new List<string>();
        using var log = Log.To(line => errors.Add(line.Text));
        using var game = new TestGame();
        // Has to be opened after the game. The expected error then lands here and not in the
        // game's own list, which would fail the test on Dispose.
        using var inner = Log.To(line => errors.Add(line.Text));
        var asked = game.Host.Views.AskAsync(new Clumsy(whenShown));
        game.Player.RunFor(.5);
        game.Player.ClickAt(new(960, 540));
        // The view can be pressed and answers although its showing failed, or although its hiding
        // is about to.
        Assert.Equal("pressed", asked.Result);
        game.Player.RunFor(.5);
        // Nothing may be left at that point to catch the pointer once the view is gone, even if
        // its hiding threw.
        Assert.Null(game.Host.Ui.Pick(new(960, 540)));
        Assert.Contains("clumsy", Assert.Single(errors));
    }

    /// <summary>Such as one whose offer has ended meanwhile.</summary>
    sealed class Outdated : Question
    {
        /// <summary>
        /// Called when the dialog in front goes, so one closing sets off another before the first
        /// is dealt with.
        /// </summary>
        protected override void OnUncovered() => CompleteWithDefault();
    }

    [Fact]
    public void A_dialog_that_closes_as_it_comes_back_into_sight_leaves_the_one_behind_it_there()
    {
        using var game = new TestGame();
        var views = game.Host.Views;
        views.AskAsync(new Question("first"));
        views.AskAsync(new Outdated());
        var front = views.AskAsync(new Question());
        game.Player.RunFor(.5);
        // Closes the third dialog. That uncovers the Outdated one, which closes itself, and the
        // first must then come back into sight.
        views.CloseFront();
        game.Player.RunFor(.5);
        Assert.True(front.IsCompleted);
        Assert.Equal("first", Assert.Single(views.Views).Name);
        // Being listed isn't enough: the first dialog must also take clicks again.
        game.Player.ClickAt(new(960, 540));
        game.Player.RunFor(.5);
        Assert.Empty(views.Views);
    }

    sealed class Counter : UiNode, IUpdated
    {
        public int Updates { get; private set; }

        /// <summary>
        /// Runs only while the node is being updated, so the count stands still as long as the view
        /// is covered.
        /// </summary>
        public void Update(float delta) => Updates++;
    }

    /// <summary>All that takes a second of a view's time, or any of it.</summary>
    static Dictionary<string, Task> BeginAll(Question view)
    {
        // The loop is taken from the view's own stage, because its time is the one that stops when
        // the view is covered.
        var loop = view.Stage.Loop;
        // Noted before anything starts, so "condition" and "clock" come true with the first frame
        // that the view gets.
        var (frame, start) = (loop.FrameNumber, loop.Now);
        // The counter and the timeline have to be children of the view, or being covered would not
        // stop them.
        var counter = view.Add(new Counter());
        var timeline = view.Add(new TimelinePlayer());
        return new()
        {
            ["delay"] = loop.Delay(1),
            ["frame"] = loop.NextFrame(),
            ["end of a frame"] = loop.EndOfFrame(),
            ["condition"] = loop.Until(() => loop.FrameNumber > frame),
            ["clock"] = loop.Until(() => loop.Now > start),
            ["updates"] = loop.Until(() => counter.Updates > 0, counter.UntilDisabled),
            ["tween"] = Tween.Fade(counter, 0, 1).Ended,
            ["timeline"] = timeline.PlayAsync(new(1)),
        };
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Time_stands_still_for_what_a_dialog_covers_but_leaves_nobody_waiting(bool isClosedBehind)
    {
        using var game = new TestGame();
        var view = game.Host.Views.Open(new Question());
        var front = game.Host.Views.Open(new Question());
        game.Player.RunFor(.5);
        // Begun when the view is already covered, so none of it may get even a single frame.
        var begun = BeginAll(view.Instance);
        game.Player.RunFor(5);
        // Compares names instead of counting, so that a failure tells which kind of waiting went
        // wrong.
        Assert.Empty(begun.Where(each => each.Value.IsCompleted).Select(each => each.Key));

        // Either way the waiting has to end: the view comes back into sight, or it closes while
        // still covered and its tasks run out all the same.
        if (isClosedBehind) view.CloseInBackground();
        else front.CloseInBackground();
        game.Player.RunFor(.9);
        // The five covered seconds don't count. Of the delay's one second only .9 has passed here;
        // the next .2 make it 1.1, and then everything must be done.
        Assert.False(begun["delay"].IsCompleted);
        game.Player.RunFor(.2);
        Assert.Empty(begun.Where(each => !each.Value.IsCompleted).Select(each => each.Key));
    }

    [Fact]
    public void A_view_has_been_shown_once_somebody_could_see_it()
    {
        using var game = new TestGame();
        var view = game.Host.Views.Open(new Question()).Instance;
        // Too short for the view to finish showing. The dialog that comes now covers it halfway,
        // and the five seconds behind it don't help it along.
        game.Player.RunFor(.1);
        var front = game.Host.Views.Open(new Question());
        game.Player.RunFor(5);
        Assert.False(view.Shown.IsCompleted);
        front.CloseInBackground();
        game.Player.RunFor(.5);
        Assert.True(view.Shown.IsCompleted);
    }

    [Fact]
    public void What_is_covered_lives_on_without_being_pressed_or_typed_into()
    {
        using var game = new TestGame();
        var field = new TextField();
        var form = new Titled { Children = [field] };
        game.Host.Views.Open(form);
        game.Player.RunFor(.5);
        field.ActivateInputField();
        game.Player.Type("Gulls");
        game.Host.Views.AskAsync(new Question());
        game.Player.RunFor(.5);
        game.Player.Type(" away");
        // The field stays enabled but is out of sight, and it has lost the keys, so " away" goes
        // nowhere.
        Assert.Equal((true, false, "Gulls"), (field.IsEnabled, field.IsInSight, field.Text));
    }

    [Fact]
    public void An_answer_may_open_the_next_dialog_at_once()
    {
        using var game = new TestGame();
        var views = game.Host.Views;
        async Task<string?> AskTwiceAsync()
        {
            await views.AskAsync(new Question("first"));
            return await views.AskAsync(new Question("second"));
        }
        var asked = AskTwiceAsync();
        var first = views.Views[0];
        // Completing the dialog resumes AskTwiceAsync within this call, so "second" is already
        // open when it returns.
        first.CompleteWithDefault();
        // Repeated on purpose: a finished dialog ignores it, and it must not touch the one that
        // has just opened.
        first.CompleteWithDefault();
        Assert.Equal("second", views.Views[0].Name);
        game.Player.RunFor(.5);
        game.Player.ClickAt(new(960, 540));
        Assert.Equal("pressed", asked.Result);
    }

    [Fact]
    public void A_click_that_was_meant_for_something_else_does_not_close_what_has_just_opened()
    {
        using var game = new TestGame();
        var asked = game.Host.Views.AskAsync(new Question());
        game.Player.PointAt(new(100, 100));
        game.Player.RunFor(.1);
        // Comes a tenth of a second after the dialog opened, so it is taken as meant for what was
        // there before. The next click at the same place does close it.
        game.Player.Press(Key.MouseLeft);
        Assert.False(asked.IsCompleted);
        game.Player.ClickAt(new(100, 100));
        Assert.True(asked.IsCompleted);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_double_click_beside_a_dialog_leaves_the_one_behind_it(bool hidesBehind)
    {
        using var game = new TestGame();
        var behind = game.Host.Views.AskAsync(new Question());
        var front = game.Host.Views.AskAsync(new Question(hidesBehind: hidesBehind));
        game.Player.RunFor(.5);
        // The first click closes the front dialog, and .4 seconds later the second finds the other
        // one in its place. That one must stay, whether it was hidden before or in sight all
        // along.
        game.Player.DoubleClickAt(new(100, 100), pause: .4);
        Assert.Equal((true, false), (front.IsCompleted, behind.IsCompleted));
    }

    [Fact]
    public void Queued_dialogs_wait_for_an_empty_screen_and_come_one_by_one()
    {
        using var game = new TestGame();
        var views = game.Host.Views;
        var asked = views.AskAsync(new Question());
        var queued = new[] { views.AskQueuedAsync(new Question()), views.AskQueuedAsync(new Question()) };
        // One round for the dialog that is already open and one for each of the queued ones. The
        // half second lets each leave before the next is counted.
        for (var left = 3; left > 0; left--)
        {
            Assert.Single(views.Views);
            views.Views[0].CompleteWithDefault();
            game.Player.RunFor(.5);
        }
        Assert.True(asked.IsCompleted && queued.All(dialog => dialog.IsCompleted));
    }

    [Fact]
    public void Queued_dialogs_wait_for_all_that_the_player_watches_also_if_it_fails()
    {
        using var game = new TestGame();
        var views = game.Host.Views;
        TaskCompletionSource ship = new(), gift = new();
        var watched = new[] { views.KeepQueueWaitingAsync(ship.Task), views.KeepQueueWaitingAsync(gift.Task) };
        var queued = views.AskQueuedAsync(new Question());

        // A failure ends this hold on the queue as a success would, and the returned task passes
        // the failure on. The gift still holds the queue, so nothing opens yet.
        ship.SetException(new TimeoutException());
        game.Player.RunFor(.5);
        Assert.True(watched[0].IsFaulted);
        Assert.Empty(views.Views);
        gift.SetResult();
        game.Player.RunFor(.5);
        Assert.Single(views.Views).CompleteWithDefault();
        Assert.True(queued.IsCompleted);
    }

    [Fact]
    public void A_layer_tells_when_its_first_view_comes_and_its_last_one_has_gone()
    {
        using var game = new TestGame();
        var told = new List<string>();
        game.Host.Stage.Events.AddListener<UiStackCategoryIsUseEvent>(_ => told.Add("used"));
        game.Host.Stage.Events.AddListener<UiStackCategoryNotIsUseAnymoreEvent>(_ => told.Add("free"));
        var first = game.Host.Views.Open(new Question());
        // No time passes before the second dialog opens, so the layer is never empty in between
        // and tells neither "free" nor "used" again.
        first.CloseInBackground();
        var second = game.Host.Views.Open(new Question());
        game.Player.RunFor(.5);
        Assert.Equal(["used"], told);
        second.CloseInBackground();
        game.Player.RunFor(.5);
        Assert.Equal(["used", "free"], told);
    }
}
