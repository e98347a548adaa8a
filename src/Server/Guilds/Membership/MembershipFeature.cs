using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Progression;

namespace Kestrel.Tidewood.Server.Guilds.Membership;

/// <summary>Every way into a guild is <see cref="Admit"/>, and every way out is <see cref="Remove"/>.</summary>
sealed class MembershipFeature(
    DesignData design, Clock clock, Attempts attempts, Features features, GuildStore guilds,
    RequirementChecker requirements, GuildRoster roster, GuildRecords records, GuildLog log,
    GuildInbox inbox, ProbationFeature probation, LeadershipFeature leadership) : Feature
{
    /// <summary>
    /// How often somebody may join the same guild: each time, all members are told and the log grows.
    /// </summary>
    const int MaxJoins = 5;

    /// <summary>Only enters the player: no probation, no log, no news. For guilds that a world starts with.</summary>
    public GuildMember Enrol(Guild guild, Player player, GuildRoleType role)
    {
        var member = new GuildMember { Player = player.Id, Role = role, JoinTime = clock.Now };
        guild.Members.All.Add(member);
        player.Profile.GuildId = guild.Id;
        return member;
    }

    /// <summary>Takes in a player who is in no guild, and returns all that a new member has to know.</summary>
    public JoinGuildResponse Admit(Guild guild, Player player, GuildRoleType role)
    {
        var isFounder = role == GuildRoleType.Leader;
        var buffsBefore = BuffsOf(player);
        var isInvited = inbox.Find(guild.Id, player.Id)?.State
            is GuildInvitationState.GuildJoin or GuildInvitationState.GuildJoinChat;
        Enrol(guild, player, role).ProbationEnd = probation.Begin(player, isFounder, isInvited);
        inbox.CloseFor(player, guild);
        inbox.PushTo(player);
        PushCount(guild, except: player.Id);
        log.Write(guild, player.Id, GuildLogType.ANewPlayerJoined, player.Id);
        player.Report(new GuildJoined(guild.Id, isFounder));

        var answer = new JoinGuildResponse
        {
            Guild = records.ToParam(guild),
            GuildMember = { records.Members(guild) },
            AddedBuffId = { Without(BuffsOf(player), buffsBefore) },
        };
        foreach (var content in features.All.OfType<IGuildContent>())
            content.AddToJoinAnswer(guild, answer);
        return answer;
    }

    /// <summary>Passes the lead on, or closes an empty guild. Returns the buffs that the player loses.</summary>
    /// <param name="kickedBy">Who did it, and learns of it by an answer; null if the player goes freely.</param>
    public IReadOnlyList<int> Remove(Guild guild, Player player, Player? kickedBy = null)
    {
        var buffsBefore = BuffsOf(player);
        // Found before a leader goes: whom they have met is no stranger.
        var heir = leadership.InLine(guild).FirstOrDefault(member => member.Player != player.Id);
        guild.Members.All.RemoveAll(member => member.Player == player.Id);
        player.Profile.GuildId = null;
        player.Report(new GuildLeft(guild.Id));
        var lostBuffs = Without(buffsBefore, BuffsOf(player));
        if (guild.Members.All.Count == 0)
        {
            guilds.Delete(guild.Id);
            return lostBuffs;
        }

        var informed = kickedBy?.Id ?? 0;
        roster.Push(guild, RoleNews.Of(guild, player.Id, GuildRoleType.Outsider), except: informed);
        PushCount(guild, except: informed);
        if (kickedBy is null)
            log.Write(guild, player.Id, GuildLogType.APlayerLeft, player.Id);
        else
        {
            log.Write(guild, kickedBy.Id, GuildLogType.APlayerGotKicked, player.Id, kickedBy.Id);
            inbox.Put(new(guild.Id, player.Id, GuildInvitationState.DeclineGuildApplication, clock.Now));
        }
        if (guild.Members.With(GuildRoleType.Leader) is null)
            leadership.SetRole(guild, heir!, GuildRoleType.Leader, by: player.Id);
        return lostBuffs;
    }

    public override void OnFact(Player player, Fact fact)
    {
        if (fact is PlayerDeleted && roster.Of(player) is { } guild)
            Remove(guild, player);
    }

    [Command(CommandCode.JoinGuild)]
    JoinGuildResponse Join(Player player, JoinGuildRequest request)
    {
        requirements.Require(player, design.Guild.Requirements);
        player.RequireFeature(FeatureUnlockType.Guild);
        var (guild, old) = (guilds[request.GuildId], roster.Of(player));
        if (old == guild)
            throw new Refused(StatusCode.IsMemberOfGuild);
        if (!roster.May(old?.Members.RoleOf(player.Id) ?? GuildRoleType.Outsider, GuildAction.JoinGuild))
            throw new Refused(StatusCode.GuildMemberNotAuthorized);
        if (inbox.PolicyFor(guild, player.Id) != GuildJoinPolicyType.Open)
            throw new Refused(StatusCode.GuildIsClosed);
        if (player.Profile.Level < guild.Profile.MinJoinLevel)
            throw new Refused(StatusCode.PlayerLevelTooLow);
        if (roster.IsFull(guild))
            throw new Refused(StatusCode.GuildMemberLimitReached);
        if (!attempts.Take((nameof(Join), guild.Id, player.Id), MaxJoins))
            throw new Refused(StatusCode.TimerNotReady);

        // The answer has no field for the buffs of the old guild.
        if (old != null)
            player.Push(RoleNews.Of(guild, player.Id, GuildRoleType.Member, Remove(old, player)));
        return Admit(guild, player, GuildRoleType.Member);
    }

    [Command(CommandCode.LeaveGuild)]
    LeaveGuildResponse Leave(Player player, LeaveGuildRequest request)
    {
        var guild = roster.Require(player, GuildAction.LeaveGuild).Named(request.GuildId);
        return new() { GuildId = guild.Id, RemovedBuffId = { Remove(guild, player) } };
    }

    void PushCount(Guild guild, long except) => roster.Push(
        guild, new GuildMemberCountNotification { GuildId = guild.Id, MemberCount = guild.Members.All.Count }, except);

    List<int> BuffsOf(Player player) =>
        [.. features.All.SelectMany(feature => feature.Buffs(player)).Select(buff => buff.Value)];

    /// <summary>A buff may be granted twice, so each counts once.</summary>
    static List<int> Without(List<int> all, List<int> some)
    {
        List<int> rest = [.. all];
        foreach (var buff in some)
            rest.Remove(buff);
        return rest;
    }
}
