namespace Kestrel.Tidewood.Engine.Motion.Tracks;

/// <summary>A moment of a timeline at which something happens.</summary>
public abstract class ANotificationTimelineMarker(float time)
{
    public float Time => time;

    /// <summary>It also fires when the playing starts behind it, or jumps past it.</summary>
    public bool Retroactive { get; init; }

    /// <summary>It fires only once each time the timeline is played, however often that loops.</summary>
    public bool EmitOnce { get; init; }

    protected internal abstract void HandleNotification(TimelinePlayer origin);
}

public sealed record JumpDestinationMarker(float Time);

/// <summary>Placed after its destination, it repeats the section between them as long as the condition holds.</summary>
public sealed class JumpToMarkerByCondition(float time, JumpDestinationMarker jumpTo, Func<bool> when)
    : ANotificationTimelineMarker(time)
{
    protected internal override void HandleNotification(TimelinePlayer origin)
    {
        if (when()) origin.Show(jumpTo.Time);
    }
}

/// <summary>Hands each of its markers the player that has reached it.</summary>
public sealed class NotificationMarkerTrack(params ANotificationTimelineMarker[] markers) : Track
{
    readonly HashSet<ANotificationTimelineMarker> emitted = [];
    double playedTo;

    internal override void Show(float time) { }

    internal override void Pass(TimelinePlayer player, double from, double to)
    {
        if (from == to) return;
        var skippedFrom = playedTo;
        playedTo = to;
        foreach (var marker in markers)
        {
            var earliest = marker.Retroactive ? Math.Min(from, skippedFrom) : from;
            if (marker.Time < earliest || marker.Time >= to) continue;
            if (emitted.Add(marker) || !marker.EmitOnce) marker.HandleNotification(player);
        }
    }

    internal override void Rest()
    {
        emitted.Clear();
        playedTo = 0;
    }
}
