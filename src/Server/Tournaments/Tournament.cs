using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Server.Events;

namespace Kestrel.Tidewood.Server.Tournaments;

/// <summary>One run of a series.</summary>
sealed record Tournament(EventRun Run, TournamentType Type)
{
    /// <summary>Null for a run of another kind of event.</summary>
    public static Tournament? Of(DesignData design, EventRun? run) =>
        design.Events.Find(run?.Event) is { } host && design.TournamentOf(host) is { } type ? new(run!, type) : null;

    /// <summary>A stored level may lie above the top, if designers have removed leagues since.</summary>
    public TournamentLeague League(int level) => Type.League[Math.Min(level, Type.League.Count) - 1];

    /// <summary>Whether the score is high enough to get rivals.</summary>
    public bool IsRanked(Score score) =>
        score.Points > 0 && League(score.League).ThresholdsReached(score.Points) >= Type.GetRankedAtThreshold;
}

/// <summary>What a player or guild has reached in one tournament.</summary>
/// <param name="League">That in which they earned their first point.</param>
/// <param name="Group">Null until they are ranked.</param>
sealed record Score(long Contestant, int League, int Points = 0, long? Group = null);

/// <summary>Those who are ranked against each other.</summary>
/// <param name="Rivals">In the order in which they join.</param>
sealed record Group(long Id, int League, int Opened, IReadOnlyList<Rival> Rivals);

/// <summary>A simulated player or guild in a group.</summary>
/// <param name="Strength">Their points as a multiple of those of the league's middling rival.</param>
sealed record Rival(long Id, double Strength);
