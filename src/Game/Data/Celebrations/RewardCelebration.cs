/*
 * Plays a list of rewards one at a time on a stage, then shows them together in a grid with
 * confetti, and completes with true. PlayAsync runs the show in the background and stops at each
 * Pressed. OnClick is the other side: it finishes the current press source, which lets PlayAsync
 * go on. The two share the press field, which is replaced at each accepted click.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Data.Celebrations;

/// <summary>One reward after the other in the sun, at last all of them. A press hurries things or leads on.</summary>
sealed class RewardCelebration : View<bool>, IClickable
{
    /// <summary>Seconds in which a second press is taken for part of the first.</summary>
    const float Deaf = .2f;

    readonly IReadOnlyList<Reward> rewards;
    readonly RewardStage stage = new();
    readonly Confetti confetti = new();
    readonly UiNode summary;
    readonly Grid all;
    TaskCompletionSource press = new();
    double lastPress;

    public RewardCelebration(IReadOnlyList<Reward> rewards)
    {
        this.rewards = rewards;
        BlocksPointer = true;
        all = new()
        {
            Columns = Math.Min(5, rewards.Count), Spacing = new(60, 45),
            Children = [.. rewards.Select(reward => new ItemDisplay(reward.Gain, 210))],
        };
        summary = new()
        {
            Align = Align.Center, Opacity = 0,
            Children =
            [
                new SunRays(RewardStage.Sun) { Align = Align.Center },
                new Column
                {
                    Align = Align.Center, Spacing = 60,
                    Children = [new Localizer("celebration.all") { Style = TextStyles.On(Palette.Orange, 84) }, all],
                },
            ],
        };
        Children = [stage, summary, confetti];
    }

    /// <summary>Where each reward is in the window.</summary>
    public IEnumerable<Vector2> Places => all.Children.Select(display => ((UiNode)display).WindowBounds.Center);

    /// <summary>
    /// Read anew for each wait, as press changes with every accepted click. Destroying the view
    /// ends the wait too, so PlayAsync doesn't linger.
    /// </summary>
    Task Pressed => press.Task.WaitAsync(UntilDestroyed);

    public void OnClick(PointerEvent pointer)
    {
        // An ignored press leaves lastPress alone: after one at 10.0, a press at 10.1 is dropped
        // and one at 10.25 counts.
        if (Stage.Loop.Now - lastPress < Deaf) return;
        lastPress = Stage.Loop.Now;
        var waiting = press;
        // Replaced before SetResult, since that may run the waiting code at once, and its next
        // Pressed must not find a source already finished.
        press = new();
        waiting.SetResult();
    }

    protected override void OnStarted() => InBackground(PlayAsync);

    async Task PlayAsync()
    {
        await Shown;
        for (var i = 0; i < rewards.Count; i++)
        {
            var entrance = stage.ShowAsync(rewards[i], left: rewards.Count - 1 - i);
            // A press during the entrance ends only this wait, and the reward stays until another
            // press. If the entrance ends by itself, the next press leads on.
            await Task.WhenAny(entrance, Pressed);
            stage.Settle();
            await Pressed;
        }
        if (rewards.Count > 1) await ShowAllAsync();
        Complete(true);
    }

    async Task ShowAllAsync()
    {
        stage.Active = false;
        summary.Opacity = 1;
        InBackground(confetti.PopAsync);
        foreach (var (display, delay) in all.Children.Select((display, index) => ((UiNode)display, .12f * index)))
            _ = Tween.Scale(display, 1, .4f, Ease.OutBack, from: 0).After(delay);
        await Pressed;
    }
}
