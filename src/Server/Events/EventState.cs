using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Events;

sealed class EventState : IPlayerState
{
    public static string Domain => "events";

    public List<Participation> Running { get; init; } = [];

    /// <summary>The last run of each event, until its left-overs are converted.</summary>
    public List<Participation> Ended { get; init; } = [];
}

/// <summary>What a player has done in one run of an event.</summary>
sealed class Participation
{
    public int RunId { get; init; }
    public Id<EventType> Event { get; init; }
    public int EndTime { get; set; }
    public bool IsSeen { get; set; }
    public bool IsSurveyTaken { get; set; }

    /// <summary>0 until the player first looks at the ladder.</summary>
    public int LevelBracketId { get; set; }

    /// <summary>Delivered to the ladder.</summary>
    public int Points { get; set; }

    /// <summary>All points needed for the last threshold that was paid.</summary>
    public int Threshold { get; set; }

    public EventThresholdParam ToThresholdParam() =>
        new() { EventId = RunId, Points = Points, Threshold = Threshold, LevelBracketId = LevelBracketId };
}
