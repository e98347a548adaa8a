using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Services.ErrorLogs;

/// <summary>Posts records in the background. It logs nothing, so that the error log can't feed itself.</summary>
/// <param name="post">One attempt; tells whether it succeeded.</param>
sealed class ErrorLogSender(GameLoop loop, Func<ErrorLog, Task<bool>> post)
{
    readonly RetryingQueue<ErrorLog> queue = new(loop, post)
    {
        MaxAllowedSender = 3, MaxRetries = 3, MaxQueued = 100, RetryDelayFactor = .5,
    };

    public void QueueErrorLogForSending(ErrorLog record) => queue.Enqueue(record);

    public void ClearQueuedErrorLogs() => queue.Clear();

    /// <summary>The records that no sender has taken yet.</summary>
    public ErrorLog[] GetQueuedErrorLogs() => [.. queue.Waiting];

    public int GetCurrentActiveSender() => queue.ActiveSenders;
}
