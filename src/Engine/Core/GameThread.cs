using System.Collections.Concurrent;

namespace Kestrel.Tidewood.Engine.Core;

/// <summary>
/// The synchronization context that resumes every await on the game thread, at one point of the frame.
/// </summary>
sealed class GameThread : SynchronizationContext
{
    readonly ConcurrentQueue<(SendOrPostCallback Call, object? State)> posted = [];
    readonly SemaphoreSlim arrived = new(0);
    readonly int owner = Environment.CurrentManagedThreadId;

    public override void Post(SendOrPostCallback d, object? state)
    {
        posted.Enqueue((d, state));
        arrived.Release();
    }

    public override void Send(SendOrPostCallback d, object? state)
    {
        if (Environment.CurrentManagedThreadId != owner)
            throw new InvalidOperationException("Other threads may only use GameLoop.Post: nobody waits for a frame.");
        d(state);
    }

    public override SynchronizationContext CreateCopy() => this;

    /// <summary>Also runs what is posted meanwhile, up to a limit, so that a chain of awaits needs one frame.</summary>
    public void Run()
    {
        // Games can take turns on one thread, as they do in tests.
        SetSynchronizationContext(this);
        for (var budget = 10_000; budget > 0 && posted.TryDequeue(out var work); budget--)
            Guard.Run(work.Call, work.State, (call, state) => call(state));
    }

    /// <summary>Blocks until another thread has posted something, or for <paramref name="limit"/>.</summary>
    public bool WaitForWork(TimeSpan limit)
    {
        while (arrived.Wait(0)) { }
        return !posted.IsEmpty || arrived.Wait(limit);
    }
}
