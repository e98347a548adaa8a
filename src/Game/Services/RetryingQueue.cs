using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Services;

/// <summary>
/// Posts records in the background, several at once. After the n-th failed attempt a sender waits n times the delay.
/// A full queue drops its oldest record.
/// </summary>
/// <param name="post">One attempt; tells whether it succeeded.</param>
sealed class RetryingQueue<T>(GameLoop loop, Func<T, Task<bool>> post)
{
    readonly Queue<T> waiting = [];
    int timesCleared;

    public required int MaxAllowedSender { get; init; }
    public required int MaxRetries { get; init; }
    public required int MaxQueued { get; init; }
    public required double RetryDelayFactor { get; init; }

    /// <summary>Hears of a record whose last attempt has failed.</summary>
    public Action<T>? Lost { get; init; }

    /// <summary>The records that no sender has taken yet.</summary>
    public IReadOnlyCollection<T> Waiting => waiting;

    public int ActiveSenders { get; private set; }

    public void Enqueue(T record)
    {
        if (waiting.Count == MaxQueued) waiting.Dequeue();
        waiting.Enqueue(record);
        if (ActiveSenders < MaxAllowedSender) Guard.InBackground(SendAllAsync);
    }

    /// <summary>Also gives up the records that wait for another attempt.</summary>
    public void Clear()
    {
        waiting.Clear();
        timesCleared++;
    }

    async Task SendAllAsync()
    {
        ActiveSenders++;
        try
        {
            while (!loop.IsQuitting && waiting.TryDequeue(out var record)) await SendAsync(record);
        }
        finally
        {
            ActiveSenders--;
        }
    }

    async Task SendAsync(T record)
    {
        var clearedBefore = timesCleared;
        for (var attempt = 1; attempt <= MaxRetries; attempt++)
        {
            if (await post(record)) return;
            await loop.Delay(attempt * RetryDelayFactor);
            if (timesCleared != clearedBefore) return;
        }
        Lost?.Invoke(record);
    }
}
