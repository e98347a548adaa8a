using System.Diagnostics;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Core;

/// <summary>
/// Takes named steps one after another. The loading screen shows how far they are, the log how long each took.
/// </summary>
sealed class LoadingProgress(IEventsDispatcher events, CancellationToken quitting)
{
    readonly Value<string> step = new("");
    readonly Value<float> share = new();

    /// <summary>The name of what is being done.</summary>
    public IValue<string> Step => step;

    /// <summary>From 0 to 1; it never goes back.</summary>
    public IValue<float> Share => share;

    /// <param name="until">The share that is reached with the last step.</param>
    public async Task TakeAsync(IReadOnlyList<StartStep> steps, float until)
    {
        var from = share.Current;
        for (var done = 0; done < steps.Count; done++)
        {
            quitting.ThrowIfCancellationRequested();
            step.Current = steps[done].Name;
            var clock = Stopwatch.StartNew();
            await RunAsync(steps[done]);
            Log.Debug<LoadingProgress>($"{steps[done].Name}: {clock.ElapsedMilliseconds} ms");
            share.Current = MathF.Max(share.Current, from + (until - from) * (done + 1) / steps.Count);
        }
    }

    async Task RunAsync(StartStep next)
    {
        events.SendEvent(new StartStepBeganEvent(next));
        try
        {
            await next.RunAsync();
            events.SendEvent(new StartStepEndedEvent(next));
        }
        catch (Exception failure) when (failure is not OperationCanceledException && next.Tolerates(failure))
        {
            Log.Exception<LoadingProgress>(failure);
        }
    }
}
