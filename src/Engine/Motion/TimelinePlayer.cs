using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Engine.Motion;

/// <summary>Plays timelines on a view, one at a time.</summary>
public sealed class TimelinePlayer : Component, IUpdated
{
    /// <summary>Jumps into a range keep away from its end.</summary>
    public const double LatestEntry = .98;

    readonly Playhead head = new();
    double shown = -1, played;

    public Timeline? Timeline
    {
        get => head.Timeline;
        set
        {
            StopTracks();
            head.Timeline = value;
            head.Range = null;
        }
    }

    public WrapMode Wrap
    {
        get => head.Wrap;
        set => head.Wrap = value;
    }

    public float Speed { get; set; } = 1;

    /// <summary>Starts anew each time its view appears; only loops go on.</summary>
    public bool PlaysWhenEnabled { get; init; }

    /// <summary>Out of view only the time runs.</summary>
    public bool IsInView { get; set; } = true;

    public bool IsPlaying { get; private set; }

    public double Time => head.Time;

    /// <summary>The range to stay in. A new one is played on to, until it is reached.</summary>
    public string? Range
    {
        get => head.Range?.Name;
        set
        {
            if (value != Range)
            {
                head.Range = Timeline?.Range(value);
                head.Progress = 0;
            }
        }
    }

    /// <summary>Where the current range is, from 0 to 1, if it follows.</summary>
    public double Progress
    {
        get => head.Progress;
        set => head.Progress = Math.Clamp(value, 0, 1);
    }

    public TimelineRange? CurrentRange => head.Range;

    public bool IsFollowing => head.IsFollowing;

    /// <summary>Leaves the current range at once and plays on to the next.</summary>
    public void LeaveRangeFor(string next)
    {
        if (next == Range) return;
        var left = head.Range;
        Range = next;
        if (left is not null) Show(left.End + left.LeaveOffset);
    }

    /// <summary>Jumps into a range.</summary>
    public void EnterRange(string next, double progress = 0)
    {
        var wasFrozenThere = next == Range && head.IsFrozen;
        Range = next;
        if (head.Range is not { } range) return;
        Progress = progress < LatestEntry ? progress : LatestEntry;
        if (!wasFrozenThere || Progress < LatestEntry) Show(range.At(Progress));
    }

    /// <summary>From the beginning, with everything as it was found the first time.</summary>
    public void Play()
    {
        Rest();
        IsPlaying = true;
        Show(0);
    }

    /// <summary>Takes as long as the timeline, however often it repeats; without one it is over at once.</summary>
    public Task PlayAsync(Timeline? timeline, WrapMode wrap = WrapMode.Hold)
    {
        if (timeline is null) return Task.CompletedTask;
        Timeline = timeline;
        Wrap = wrap;
        Play();
        var end = played + timeline.Duration;
        return Stage.Loop.Until(() => played >= end, UntilDisabled);
    }

    /// <summary>Keyed tracks leave everything as it is; opacity and tween tracks restore what they found.</summary>
    public void Stop()
    {
        IsPlaying = false;
        StopTracks();
    }

    /// <summary>Stops, and leaves everything as it was found the first time.</summary>
    public void Reset()
    {
        Stop();
        Rest();
    }

    /// <summary>Goes to a moment and shows it at once, playing or not.</summary>
    public void Show(double time)
    {
        head.Time = time;
        if (Timeline is null || time == shown) return;
        shown = time;
        for (var i = 0; i < Timeline.Tracks.Count; i++) Timeline.Tracks[i].Show((float)time);
    }

    public void Update(float delta)
    {
        played += delta * Speed;
        if (!IsPlaying || Timeline is not { } timeline) return;
        head.Advance(delta * Speed);
        if (IsInView)
        {
            Show(Time);
            for (var i = 0; i < timeline.Tracks.Count; i++) head.Tell(timeline.Tracks[i], this);
        }
        if (head.IsOver) Stop();
    }

    /// <summary>What still runs goes on where it was, and what had ended begins as it was found.</summary>
    protected override void OnEnabled()
    {
        shown = -1;
        if (PlaysWhenEnabled && !(IsPlaying && Wrap == WrapMode.Loop)) Play();
        else if (IsPlaying) Show(Time);
        else Rest();
    }

    protected override void OnDestroyed() => Stop();

    void StopTracks()
    {
        shown = -1;
        for (var i = 0; i < Timeline?.Tracks.Count; i++) Timeline.Tracks[i].Stop();
    }

    void Rest()
    {
        shown = -1;
        for (var i = 0; i < Timeline?.Tracks.Count; i++) Timeline.Tracks[i].Rest();
    }
}
