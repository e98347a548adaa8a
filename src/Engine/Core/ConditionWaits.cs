namespace Kestrel.Tidewood.Engine.Core;

/// <summary>Tasks that each complete when their condition is true; conditions are polled once a frame.</summary>
sealed class ConditionWaits
{
    sealed record Wait(Func<bool> IsOver, CancellationToken Token, TaskCompletionSource Source);

    List<Wait> waiting = [], asked = [];
    bool closed;

    public Task Add(Func<bool> isOver, CancellationToken token)
    {
        if (closed || token.IsCancellationRequested) return Task.FromCanceled(new(true));
        var wait = new Wait(isOver, token, new());
        waiting.Add(wait);
        return wait.Source.Task;
    }

    /// <summary>Completing a wait may add new ones: those are polled in the next frame.</summary>
    public void Check()
    {
        if (waiting.Count == 0) return;
        (waiting, asked) = (asked, waiting);
        foreach (var wait in asked) Ask(wait);
        asked.Clear();
    }

    public void CancelAll()
    {
        closed = true;
        foreach (var wait in waiting.ToArray()) wait.Source.TrySetCanceled();
        waiting.Clear();
    }

    void Ask(Wait wait)
    {
        try
        {
            if (closed || wait.Token.IsCancellationRequested) wait.Source.TrySetCanceled();
            else if (wait.IsOver()) wait.Source.TrySetResult();
            else waiting.Add(wait);
        }
        catch (Exception exception)
        {
            wait.Source.TrySetException(exception);
        }
    }
}
