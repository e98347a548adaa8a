using System.Diagnostics;

namespace Kestrel.Tidewood.Engine.Core;

/// <summary>
/// Time and waiting for one game on one thread. The owner calls <see cref="Begin"/>, runs the parts of the frame in
/// order, and calls <see cref="End"/>. Time comes from outside, so hours can pass in a second.
/// </summary>
public sealed class GameLoop : IDisposable
{
    const float ShortestFrame = .001f, LongestFrame = .1f;

    readonly GameLoop whole;
    readonly GameThread thread;
    readonly CancellationTokenSource quitting;
    readonly SynchronizationContext? outer = SynchronizationContext.Current;
    readonly ConditionWaits frameStart, frameEnd;
    double clock, stoppedAt, stoodStill;
    float delta = ShortestFrame;
    long frameNumber;
    int outsideWork;

    public GameLoop()
    {
        (whole, thread, quitting, frameStart, frameEnd) = (this, new(), new(), new(), new());
        SynchronizationContext.SetSynchronizationContext(thread);
    }

    GameLoop(GameLoop whole) => (this.whole, thread, quitting, frameStart, frameEnd) =
        (whole, whole.thread, whole.quitting, whole.frameStart, whole.frameEnd);

    /// <summary>
    /// Seconds since the start by the real clock, but for those in which it stood still; constant within a frame.
    /// </summary>
    public double Now => (StandsStill ? stoppedAt : whole.clock) - stoodStill;

    /// <summary>Seconds this frame stands for: never 0, and no leap after a stall.</summary>
    public float Delta => whole.delta;

    public long FrameNumber => whole.frameNumber;

    /// <summary>Nothing passes on its clock, and its waits end only if they are cancelled.</summary>
    public bool StandsStill
    {
        get;
        internal set
        {
            if (field == value) return;
            field = value;
            if (value) stoppedAt = whole.clock;
            else stoodStill += whole.clock - stoppedAt;
        }
    }

    /// <summary>Set once the game ends. Loops and retries stop, and every wait ends cancelled.</summary>
    public bool IsQuitting => quitting.IsCancellationRequested;

    public CancellationToken Quitting => quitting.Token;

    /// <summary>Pending work outside the game thread: requests, files, pictures.</summary>
    public int OutsideWork => Volatile.Read(ref whole.outsideWork);

    /// <summary>While the game loads, answers matter more than frames: see <see cref="AwaitAnswers"/>.</summary>
    public bool IsLoading { get; set; }

    public void Begin(double elapsedSeconds)
    {
        clock += elapsedSeconds;
        delta = Math.Clamp((float)elapsedSeconds, ShortestFrame, LongestFrame);
        frameNumber++;
    }

    /// <summary>Runs the continuations that are due.</summary>
    public void ResumeTasks()
    {
        thread.Run();
        frameStart.Check();
        thread.Run();
    }

    public void End()
    {
        frameEnd.Check();
        thread.Run();
    }

    /// <summary>
    /// Between two frames, goes on with outside work as it comes back, so that a chain of requests doesn't take a frame
    /// for each link. Only the waiting counts against <paramref name="patience"/>.
    /// </summary>
    public void AwaitAnswers(TimeSpan patience)
    {
        while (OutsideWork > 0 && patience > TimeSpan.Zero && !IsQuitting)
        {
            var start = Stopwatch.GetTimestamp();
            if (!thread.WaitForWork(patience)) return;
            patience -= Stopwatch.GetElapsedTime(start);
            thread.Run();
        }
    }

    /// <summary>Runs an action on the game thread in its next frame. May be called from any thread.</summary>
    public void Post(Action action) => thread.Post(static state => ((Action)state!)(), action);

    public Task NextFrame(CancellationToken token = default)
    {
        var asked = FrameNumber;
        return Wait(frameStart, () => FrameNumber > asked, token);
    }

    /// <summary>Continues after this frame has been drawn.</summary>
    public Task EndOfFrame(CancellationToken token = default) => Wait(frameEnd, () => true, token);

    public Task Delay(double seconds, CancellationToken token = default)
    {
        if (seconds <= 0) return Task.CompletedTask;
        var end = Now + seconds;
        return Wait(frameStart, () => Now >= end, token);
    }

    public Task Until(Func<bool> condition, CancellationToken token = default) =>
        !StandsStill && condition() ? Task.CompletedTask : Wait(frameStart, condition, token);

    /// <summary>Marks work that goes on outside the game thread, so that virtual time waits for it.</summary>
    public async Task<T> Outside<T>(Task<T> work)
    {
        await Outside((Task)work);
        return await work;
    }

    /// <inheritdoc cref="Outside{T}"/>
    public async Task Outside(Task work)
    {
        Interlocked.Increment(ref whole.outsideWork);
        try
        {
            await work;
        }
        finally
        {
            Interlocked.Decrement(ref whole.outsideWork);
        }
    }

    /// <summary>For games on virtual time: gives outside work real time to come back before the next frame.</summary>
    public bool WaitForOutsideWork(TimeSpan limit) => OutsideWork == 0 || WaitForPostedWork(limit);

    /// <summary>Blocks until another thread has something for the game, or for <paramref name="limit"/>.</summary>
    public bool WaitForPostedWork(TimeSpan limit) => thread.WaitForWork(limit);

    /// <summary>The same loop for a part of the game, whose time can stand still while the rest goes on.</summary>
    internal GameLoop CreatePart() => new(whole);

    public void Quit()
    {
        if (IsQuitting) return;
        quitting.Cancel();
        frameStart.CancelAll();
        frameEnd.CancelAll();
        thread.Run();
    }

    public void Dispose()
    {
        Quit();
        SynchronizationContext.SetSynchronizationContext(outer);
    }

    Task Wait(ConditionWaits waits, Func<bool> isOver, CancellationToken token) =>
        waits.Add(() => !StandsStill && isOver(), token);
}
