using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Guilds;

/// <summary>The two series in which guilds compete: that of their projects, and that of the cruise ship.</summary>
interface IGuildTournaments
{
    bool IsRunning(TournamentKind kind);

    /// <summary>Null while none runs.</summary>
    int? EndTimeOf(TournamentKind kind);

    /// <summary>Does nothing while none runs. The points of projects grow by the guild's booster.</summary>
    void AddPoints(Guild guild, TournamentKind kind, long basePoints);

    /// <summary>One for each of the two series.</summary>
    IEnumerable<LeagueParam> LeaguesOf(Guild guild);
}
