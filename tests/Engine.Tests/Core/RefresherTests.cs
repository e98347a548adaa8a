using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Engine.Tests.Core;

public sealed class RefresherTests
{
    readonly List<TaskCompletionSource> runs = [];
    readonly Refresher refresher;

    public RefresherTests() => refresher = new(() =>
    {
        runs.Add(new());
        return runs[^1].Task;
    });

    [Fact]
    public void Whoever_asks_during_a_run_waits_for_one_more()
    {
        var first = refresher.RunAsync();
        Task[] later = [refresher.RunAsync(), refresher.RunAsync()];
        runs[0].SetResult();
        Assert.False(first.IsCompleted || later[0].IsCompleted);

        runs[1].SetResult();

        Assert.All([first, .. later], task => Assert.True(task.IsCompletedSuccessfully));
        Assert.Equal(2, runs.Count);
    }

    [Fact]
    public void A_failure_reaches_who_waits_unless_a_later_run_makes_up_for_it()
    {
        var failed = refresher.RunAsync();
        runs[0].SetException(new TimeoutException());
        Assert.IsType<TimeoutException>(failed.Exception?.InnerException);

        var mended = refresher.RunAsync();
        _ = refresher.RunAsync();
        runs[1].SetException(new TimeoutException());
        runs[2].SetResult();

        Assert.True(mended.IsCompletedSuccessfully);
    }

    [Fact]
    public void Whoever_asks_while_others_are_waited_for_is_served_by_the_same_run()
    {
        var gathering = new TaskCompletionSource();
        var runs = 0;
        var gatherer = new Refresher(() => Task.FromResult(runs++), () => gathering.Task);
        Task[] waiting = [gatherer.RunAsync(), gatherer.RunAsync()];
        Assert.Equal(0, runs);

        gathering.SetResult();

        Assert.All(waiting, task => Assert.True(task.IsCompletedSuccessfully));
        Assert.Equal(1, runs);
    }
}
