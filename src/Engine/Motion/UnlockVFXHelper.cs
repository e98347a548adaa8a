using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Motion;

/// <summary>An unlock effect made of a timeline and a scripted sequence. Either may be missing.</summary>
public sealed class UnlockVFXHelper : Component
{
    CancellationTokenSource? running;

    public TimelinePlayer? TimelineDirector { get; init; }

    public Func<CancellationToken, Task>? Sequence { get; init; }

    /// <summary>Starts both anew, and ends when both have ended.</summary>
    public Task ShowAsync()
    {
        var timeline = TimelineDirector is { Timeline.Duration: > 0 } director
            ? director.PlayAsync(director.Timeline)
            : Task.CompletedTask;
        return Task.WhenAll(timeline, RestartSequenceAsync());
    }

    protected override void OnDisabled() => running?.Cancel();

    async Task RestartSequenceAsync()
    {
        if (Sequence is null) return;
        running?.Cancel();
        var token = (running = new()).Token;
        try
        {
            await Sequence(token);
        }
        catch (OperationCanceledException) when (token.IsCancellationRequested)
        {
            // A sequence that was stopped counts as finished.
        }
    }
}
