namespace Kestrel.Tidewood.Game.Services;

/// <summary>How a local stand-in for an outside service is told to fail, so that error paths can be tried.</summary>
enum LayerFault { None, ReportsError, Throws, NeverAnswers }

static class LayerFaults
{
    public static void Answer(this LayerFault fault, Action? succeed, Action? fail = null)
    {
        if (fault == LayerFault.Throws) throw new InvalidOperationException("The service was told to fail.");
        if (fault == LayerFault.None) succeed?.Invoke();
        if (fault == LayerFault.ReportsError) fail?.Invoke();
    }

    public static Task<T> AnswerAsync<T>(this LayerFault fault, T success, T failure)
    {
        var answer = new TaskCompletionSource<T>();
        fault.Answer(() => answer.SetResult(success), () => answer.SetResult(failure));
        return answer.Task;
    }
}
