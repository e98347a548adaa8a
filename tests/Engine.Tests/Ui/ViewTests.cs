using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Views;

namespace Kestrel.Tidewood.Engine.Tests.Ui;

public sealed class ViewTests
{
    sealed class Question : View<string>, IClickable
    {
        public Question(bool hidesBehind = true) =>
            (Width, Height, Align, BlocksPointer, HidesDialogsBehind) = (400, 300, Align.Center, true, hidesBehind);

        public override bool HidesDialogsBehind { get; }

        public void OnClick(PointerEvent pointer) => Complete("pressed");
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
        Assert.Null(besides.Result);

        var forced = game.Host.Views.AskAsync(new Question());
        game.Host.Views.ForceClose(UiStackingCategory.Dialog);
        Assert.Null(forced.Result);

        var destroyed = game.Host.Views.AskAsync(new Question());
        game.Host.Views.Views[0].Destroy();
        Assert.Null(destroyed.Result);
        game.Player.RunFor(.5);
        Assert.Empty(game.Host.Views.Views);
    }

    [Fact]
    public void A_covered_dialog_returns_when_nothing_hides_it_any_more()
    {
        using var game = new TestGame();
        var (first, second, third) = (new Question(), new Question(), new Question(hidesBehind: false));
        var open = new[] { first, second, third }.Select(game.Host.Views.Open).ToList();
        game.Player.RunFor(.5);
        Assert.Equal([false, true, true], open.Select(view => view.Instance.Active));
        open[1].CloseInBackground();
        game.Player.RunFor(.5);
        Assert.True(first.Active && third.Active && second.IsDestroyed);
    }

    [Fact]
    public void Queued_dialogs_wait_for_an_empty_screen_and_come_one_by_one()
    {
        using var game = new TestGame();
        var views = game.Host.Views;
        var asked = views.AskAsync(new Question());
        var queued = new[] { views.AskQueuedAsync(new Question()), views.AskQueuedAsync(new Question()) };
        for (var left = 3; left > 0; left--)
        {
            Assert.Single(views.Views);
            game.Player.Press(Key.None);
            views.Views[0].CompleteWithDefault();
            game.Player.RunFor(.5);
        }
        Assert.True(asked.IsCompleted && queued.All(dialog => dialog.IsCompleted));
    }
}
