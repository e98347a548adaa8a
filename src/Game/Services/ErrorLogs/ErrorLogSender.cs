using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Services.ErrorLogs;

/// <summary>Posts records in the background. It logs nothing, so that the error log can't feed itself.</summary>
/// <param name="post">One attempt; tells whether it succeeded.</param>
sealed class ErrorLogSender(GameLoop loop, Func<ErrorLog, Task<bool>> post)
{
    const int MaxAllowedSender = 3, MaxRetries = 3, MaxQueued = 100;
    const double RetryDelayFactor = .5;

    readonly Queue<ErrorLog> queue = [];
    int activeSenders;

    public void QueueErrorLogForSending(ErrorLog record)
    {
        if (queue.Count == MaxQueued) return;
        queue.Enqueue(record);
        if (activeSenders < MaxAllowedSender) Guard.InBackground(SendAllAsync);
    }

    public void ClearQueuedErrorLogs() => queue.Clear();

    /// <summary>The records that no sender has taken yet.</summary>
    public ErrorLog[] GetQueuedErrorLogs() => [.. queue];

    public int GetCurrentActiveSender() => activeSenders;

    async Task SendAllAsync()
    {
        activeSenders++;
        try
        {
            while (queue.TryDequeue(out var record))
                for (var attempt = 1; attempt <= MaxRetries && !await post(record); attempt++)
                    await loop.Delay(attempt * RetryDelayFactor);
        }
        finally
        {
            activeSenders--;
        }
    }
}
