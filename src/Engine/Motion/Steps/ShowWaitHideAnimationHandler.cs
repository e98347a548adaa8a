using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Motion.Steps;

/// <summary>Plays one timeline to show a notice, lets it stand for a while, and plays another to hide it.</summary>
public sealed class ShowWaitHideAnimationHandler(TimelinePlayer director, Timeline show, Timeline hide) : Component
{
    /// <summary>Counts shows and hides, so that a run that was overtaken doesn't hide the next notice.</summary>
    int turn;

    public WrapMode DirectorWrapMode { get; init; }

    public int MillisecondsToWait { get; init; } = 2000;

    public bool PlayOnEnable { get; init; }

    public async Task PlayNotificationAnimationAsync()
    {
        var showing = ShowNotificationDisplayAsync();
        var own = turn;
        await showing;
        await Stage.Loop.Delay(MillisecondsToWait / 1000.0, UntilDisabled);
        if (own == turn) await HideNotificationDisplayAsync();
    }

    public Task ShowNotificationDisplayAsync() => PlayAsync(show);

    /// <summary>A hide that is under way is waited for, not started again.</summary>
    public Task HideNotificationDisplayAsync() => director.Timeline == hide && director.IsPlaying
        ? Stage.Loop.Delay(Math.Max(0, hide.Duration - director.Time), UntilDisabled)
        : PlayAsync(hide);

    protected override void OnEnabled()
    {
        if (PlayOnEnable) InBackground(PlayNotificationAnimationAsync);
    }

    Task PlayAsync(Timeline timeline)
    {
        turn++;
        return director.IsDestroyed ? Task.CompletedTask : director.PlayAsync(timeline, DirectorWrapMode);
    }
}
