namespace Kestrel.Tidewood.Engine.Motion;

/// <summary>An animation of one view, composed beforehand. Its tracks hold the objects they move.</summary>
public sealed class Timeline(float duration)
{
    public float Duration => duration;

    public IReadOnlyList<Track> Tracks { get; init; } = [];

    /// <summary>Sections that a player can stay in.</summary>
    public IReadOnlyList<TimelineRange> Ranges { get; init; } = [];

    public TimelineRange? Range(string? name) => Ranges.FirstOrDefault(range => range.Name == name);
}

/// <summary>What happens at the end of a range while it is the current one. Other ranges are played through.</summary>
public enum RangeEnd
{
    Loop,
    Freeze,

    /// <summary>It doesn't run by itself: a progress from outside says where it is.</summary>
    Follow,
}

/// <param name="LeaveOffset">Added to its end when the player leaves it at once.</param>
public sealed record TimelineRange(
    string Name, float Start, float End, RangeEnd AtEnd = RangeEnd.Loop, float LeaveOffset = 0)
{
    public double At(double progress) => Start + progress * (End - Start);
}
