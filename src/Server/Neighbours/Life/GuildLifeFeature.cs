using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Guilds;
using static Kestrel.Tidewood.Design.TimeUnits;

namespace Kestrel.Tidewood.Server.Neighbours.Life;

/// <summary>
/// Gives simulated people their rounds in each guild that a real player is in: often while one is connected, a few
/// times a day after that, and not at all once nobody has come for some days.
/// </summary>
sealed class GuildLifeFeature(
    ServerOptions options, Clock clock, Schedule schedule, Ledger ledger, Features features, IClients clients,
    GuildStore guilds, GuildRoster roster, Neighbourhood neighbourhood) : Feature
{
    const string RoundJob = "neighbours' round";
    const int WatchedInterval = 20, UnwatchedInterval = 6 * Hour, IdleTimeout = 72 * Hour;

    /// <summary>By guild. It spares the schedule a change each second.</summary>
    readonly Dictionary<long, int> nextRounds = [];

    public override void CatchUp(Player player)
    {
        if (!options.HasNeighbours || player.Profile.GuildId is not { } id || !clients.IsConnected(player.Id)
            || clock.Now < nextRounds.GetValueOrDefault(id) || guilds.Find(id) is not { } guild)
            return;
        nextRounds[id] = clock.Now + WatchedInterval;
        guild.Get<GuildLifeState>().LastWatched = clock.Now;
        schedule.Set(RoundJob, id, clock.Now + NeighbourFeature.Delay + 1);
    }

    [Job(RoundJob)]
    void PlayRound(long id)
    {
        if (guilds.Find(id) is not { } guild)
            return;
        var members = roster.Members(guild).ToLookup(member => member.Profile.Neighbour is null);
        var state = guild.Get<GuildLifeState>();
        if (!members[true].Any() || clock.Now > state.LastWatched + IdleTimeout)
            return;

        var elapsed = state.LastRound == 0 ? WatchedInterval : Math.Min(clock.Now - state.LastRound, UnwatchedInterval);
        state.LastRound = clock.Now;
        schedule.Set(RoundJob, id, clock.Now + UnwatchedInterval);

        var round = new GuildRound(
            guild, [.. members[true]], [.. members[false].Select(neighbourhood.Of).OfType<Neighbour>()], clock.Now,
            elapsed);
        foreach (var habit in features.All.OfType<IGuildHabit>())
            ledger.TryStep(() => habit.Play(round), habit.GetType().Name);
    }
}

sealed class GuildLifeState : IGuildState
{
    public static string Domain => "guildLife";

    public int LastRound { get; set; }

    /// <summary>
    /// When a real member was last there. Rounds can't tell: after a computer has slept, they are made up for.
    /// </summary>
    public int LastWatched { get; set; }
}
