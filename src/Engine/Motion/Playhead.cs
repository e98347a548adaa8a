namespace Kestrel.Tidewood.Engine.Motion;

/// <summary>
/// What happens at the end of a timeline. A held one stays on its last picture and still counts as playing.
/// </summary>
public enum WrapMode { Hold, Loop, None }

/// <summary>A timeline player's position, and how it advances.</summary>
sealed class Playhead
{
    (double From, double To) passed, passedAgain;

    public Timeline? Timeline { get; set; }

    public WrapMode Wrap { get; set; }

    public double Time { get; set; }

    public TimelineRange? Range { get; set; }

    /// <summary>Where it is in a range that follows.</summary>
    public double Progress { get; set; }

    public bool IsFollowing => Range is { AtEnd: RangeEnd.Follow } range && Time >= range.Start && Time <= range.End;

    public bool IsOver => Wrap == WrapMode.None && Time >= Timeline?.Duration;

    public bool IsFrozen => Range is { AtEnd: RangeEnd.Freeze } range && Time == range.End;

    public void Advance(double step)
    {
        passed = passedAgain = default;
        if (IsFollowing) Time = Range!.At(Progress);
        else if (!IsFrozen && Timeline is { } timeline) Play(timeline, Time + step);
    }

    /// <summary>Tells a track what the last step has played.</summary>
    public void Tell(Track track, TimelinePlayer player)
    {
        track.Pass(player, passed.From, passed.To);
        track.Pass(player, passedAgain.From, passedAgain.To);
    }

    void Play(Timeline timeline, double to)
    {
        var stop = Range is { AtEnd: RangeEnd.Follow } ? Range.Start : Range?.End;
        if (Time < stop && to >= stop) Reach(stop.Value, to, Range!.AtEnd == RangeEnd.Loop ? Range.Start : null);
        else if (to < timeline.Duration) Reach(to, to, null);
        else if (Time < timeline.Duration || Wrap == WrapMode.Loop)
        {
            Reach(timeline.Duration, to, Wrap == WrapMode.Loop ? 0 : null);
            passed.To = double.MaxValue;
        }
    }

    /// <summary>Plays up to an end, and from where it starts again for as long as the step still lasts.</summary>
    void Reach(double end, double to, double? again)
    {
        passed = (Time, end);
        Time = end;
        if (again is not { } start) return;
        Time = start < end ? start + (to - end) % (end - start) : start;
        passedAgain = (start, Time);
    }
}
