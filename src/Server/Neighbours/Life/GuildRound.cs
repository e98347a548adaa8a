using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Neighbours.Life;

/// <summary>One look at a guild in which real and simulated people meet. It lasts for one turn.</summary>
/// <param name="Elapsed">Seconds since the look before.</param>
sealed record GuildRound(
    Guild Guild, IReadOnlyList<Player> RealMembers, IReadOnlyList<Neighbour> Neighbours, int Now, int Elapsed)
{
    public Random Random { get; } = new(unchecked(Now * 31 + (int)Guild.Id));

    /// <summary>Null if a real player leads.</summary>
    public Neighbour? Leader =>
        Neighbours.FirstOrDefault(each => Guild.Members.RoleOf(each.Id) == GuildRoleType.Leader);

    /// <summary>Whether something happens in this round that happens once in so many seconds on average.</summary>
    public bool Happens(int meanSeconds) => Random.NextDouble() >= Math.Exp(-Elapsed / (double)meanSeconds);

    public Neighbour? Somebody(Func<Neighbour, bool>? fits = null) =>
        Neighbourhood.Somebody(Neighbours.Where(fits ?? (_ => true)), Now, Random);
}

/// <summary>A feature that lets simulated members do one of the things that members do.</summary>
interface IGuildHabit
{
    void Play(GuildRound round);
}
