/*
 * Checks how long composed animation steps run and what becomes of them when they are interrupted.
 * The steps sit on one view of a test stage, are started without awaiting, and are then examined
 * between calls of test.Run, which moves the clock.
 */
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Motion.Steps;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Tests.Motion;

public sealed class StepTests : IDisposable
{
    readonly TestStage test = new();
    readonly SceneObject view;

    public StepTests() => view = test.Add(new SceneObject());

    public void Dispose() => test.Dispose();

    [Theory]
    [InlineData(true, 1.2)]
    [InlineData(false, 1.7)]
    public void A_list_lasts_as_long_as_its_longest_step_or_as_all_together(bool isParallel, double seconds)
    {
        // In parallel the longer step decides, 1.2 s; in sequence they add up to 1.7 s. The test
        // looks .05 s before and after that moment.
        ASceneAsyncHandler[] steps = [Step(.5f), Step(1.2f)];
        var list = view.Add<ASceneAsyncHandler>(
            isParallel ? new SceneAsyncHandlerParallelList(steps) : new SceneAsyncHandlerSequenceList(steps), true);

        var running = list.ExecuteAsync();
        test.Run(seconds - .05);
        Assert.False(running.IsCompleted);
        test.Run(.1);
        Assert.True(running.IsCompletedSuccessfully);
    }

    [Fact]
    public void A_notice_that_was_hidden_early_does_not_hide_the_next_one()
    {
        Timeline show = new(.5f), hide = new(.3f);
        var director = view.Add(new TimelinePlayer());
        var notice = view.Add(new ShowWaitHideAnimationHandler(director, show, hide));
        _ = notice.PlayNotificationAnimationAsync();
        test.Run(1);
        _ = notice.HideNotificationDisplayAsync();
        test.Run(.1);
        // The first hiding began .1 s ago and takes .3 s. The second call must join it to be done
        // within .25 s; starting over would take .3 s again.
        var hiding = notice.HideNotificationDisplayAsync();
        test.Run(.25);
        Assert.True(hiding.IsCompletedSuccessfully);

        // The first notice began 1.35 s before this one. Were its wait still running, it would
        // hide the second notice that much too early, and the director would have left the show
        // timeline by the check after 2.4 s.
        var next = notice.PlayNotificationAnimationAsync();
        test.Run(2.4);
        Assert.Same(show, director.Timeline);
        test.Run(.5);
        Assert.True(next.IsCompletedSuccessfully);
    }

    [Fact]
    public void A_tween_ends_with_its_view_and_starts_anew_with_it()
    {
        view.Add(new PlayTweenAnimationOnEnable(() => Tween.Scale(view, 3, 1, Ease.Linear, from: 1)));
        test.Run(.5);
        // Deactivating at half time puts the view at the end value 3, not at the 2 reached so far.
        // Activating it starts from 1 again, so .25 s later the scale is 1 + 2 * .25 = 1.5.
        view.Active = false;
        Assert.Equal(3, view.Scale.X);

        view.Active = true;
        test.Run(.25);
        Assert.Equal(1.5f, view.Scale.X, .05f);
    }

    /// <summary>
    /// Each step gets a player of its own, so parallel steps don't compete for one timeline.
    /// </summary>
    TimelineSceneAsyncHandler Step(float seconds) => view.Add(new TimelineSceneAsyncHandler
    {
        DirectorsToPlay = [view.Add(new TimelinePlayer { Timeline = new(seconds) })],
    });
}
