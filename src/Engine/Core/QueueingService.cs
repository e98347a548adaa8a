namespace Kestrel.Tidewood.Engine.Core;

public enum QueuingServiceGroup { Default, Dialogs }

/// <summary>An asynchronous lock for each group, granted first come, first served.</summary>
public interface IQueueingService
{
    /// <summary>
    /// Waits for the lock; dispose the result to release it. A cancelled wait doesn't block the queue.
    /// </summary>
    Task<QueueSlot> QueueAsync(QueuingServiceGroup queueingGroup, CancellationToken token = default);
}

public sealed class QueueSlot : IDisposable
{
    readonly TaskCompletionSource over = new();

    internal Task Over => over.Task;

    public void Dispose() => over.TrySetResult();
}

public sealed class QueueingService : IQueueingService
{
    readonly Dictionary<QueuingServiceGroup, Task> last = [];

    public async Task<QueueSlot> QueueAsync(QueuingServiceGroup queueingGroup, CancellationToken token = default)
    {
        var before = last.GetValueOrDefault(queueingGroup, Task.CompletedTask);
        var slot = new QueueSlot();
        last[queueingGroup] = before.IsCompleted ? slot.Over : Task.WhenAll(before, slot.Over);
        try
        {
            await before.WaitAsync(token);
            return slot;
        }
        catch (OperationCanceledException)
        {
            slot.Dispose();
            throw;
        }
    }
}
