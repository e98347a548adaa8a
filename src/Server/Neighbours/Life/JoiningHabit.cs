using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Guilds;
using Kestrel.Tidewood.Server.Guilds.Membership;

namespace Kestrel.Tidewood.Server.Neighbours.Life;

/// <summary>Simulated people answer applications and invitations, and come to real players' guilds.</summary>
sealed class JoiningHabit(
    Clock clock, Schedule schedule, Players players, GuildStore guilds, GuildRoster roster, GuildInbox inbox,
    Neighbourhood neighbourhood, NeighbourGuilds neighbourGuilds, NeighbourActs acts) : Feature, IGuildHabit
{
    const string ApplicationsJob = "neighbours read applications", InvitationsJob = "neighbour reads invitations";
    const int AnswerTime = 40, ArrivalInterval = 4 * 60;

    /// <summary>Unasked, no more of them come than this, so that there is room for friends.</summary>
    const int MostArrivals = 6;

    public override void OnFact(Player player, Fact fact)
    {
        if (fact is GuildApplied applied)
            schedule.Set(ApplicationsJob, applied.GuildId, clock.Now + AnswerTime);
        else if (fact is GuildInvitationSent sent && players.Peek(sent.Invitee)?.Profile.Neighbour != null)
            schedule.Set(InvitationsJob, sent.Invitee, clock.Now + AnswerTime);
    }

    /// <summary>The first ones come soon, each further one takes longer.</summary>
    public void Play(GuildRound round)
    {
        var (guild, profile) = (round.Guild, round.Guild.Profile);
        var known = round.Neighbours.Count + inbox.OfGuild(guild.Id).Count(entry => !entry.IsDeclined);
        if (known >= MostArrivals || profile.JoinPolicy == GuildJoinPolicyType.Closed || round.Leader != null
            || !round.Happens(ArrivalInterval * (1 + known * known)))
            return;

        var came = guild.Get<NeighboursWhoCame>().Players;
        var seekers = neighbourhood.All.Where(each => !came.Contains(each.Id)
            && players.Peek(each.Id)!.Profile is { GuildId: null } seeker && seeker.Level >= profile.MinJoinLevel
            && inbox.Find(guild.Id, each.Id) is null);
        if (Neighbourhood.Somebody(seekers, round.Now, round.Random) is not { } newcomer)
            return;
        came.Add(newcomer.Id);
        if (profile.JoinPolicy == GuildJoinPolicyType.Open)
            acts.Do(newcomer, new JoinGuildRequest { GuildId = guild.Id });
        else
            acts.Do(newcomer, new GuildApplicationRequest { GuildId = guild.Id });
    }

    /// <summary>A simulated leader takes everybody, but not into a guild of real people who are only away.</summary>
    [Job(ApplicationsJob)]
    void AnswerApplications(long guildId)
    {
        if (guilds.Find(guildId) is not { } guild || LeadingNeighbour(guild) is not { } leader
            || (neighbourGuilds.TypeOf(guildId) is null && neighbourGuilds.HasRealMember(guild)))
            return;
        foreach (var entry in inbox.OfGuild(guildId).Where(each => each.State == GuildInvitationState.GuildApplication))
            acts.Do(leader, new GuildApplicationAnswerRequest
            {
                PlayerId = entry.Player, Answer = GuildAnswer.GuildInvite,
            });
    }

    /// <summary>Whoever has a guild stays true to it.</summary>
    [Job(InvitationsJob)]
    void AnswerInvitations(long id)
    {
        if (players.Peek(id) is not { } player || neighbourhood.Of(player) is not { } neighbour)
            return;
        foreach (var entry in inbox.OfPlayer(id).Where(each => each.State.IsInvitation()))
            if (roster.Of(player) != null || !acts.Do(neighbour, new JoinGuildRequest { GuildId = entry.Guild }))
                acts.Do(neighbour, new GuildInvitationAnswerRequest
                {
                    GuildId = entry.Guild, Answer = GuildAnswer.GuildDecline,
                });
    }

    Neighbour? LeadingNeighbour(Guild guild) =>
        guild.Members.With(GuildRoleType.Leader) is { } leader ? neighbourhood.Of(players.Peek(leader.Player)!) : null;
}

/// <summary>Those who have come to a guild unasked. Sent away, they don't come again.</summary>
sealed class NeighboursWhoCame : IGuildState
{
    public static string Domain => "neighboursWhoCame";

    public HashSet<long> Players { get; init; } = [];
}
