using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Inbox;
using static Kestrel.Tidewood.Design.TimeUnits;
using static Kestrel.Tidewood.Protocol.GuildRoleType;

namespace Kestrel.Tidewood.Server.Guilds.Membership;

/// <summary>Changes roles so that a guild always has one leader, and replaces a leader who stays away.</summary>
sealed class LeadershipFeature(
    DesignData design, Clock clock, Schedule schedule, Attempts attempts, GuildStore guilds, Players players,
    IClients clients, GuildRoster roster, GuildLog log, GuildInbox inbox, InboxFeature letters) : Feature
{
    const string CheckJob = "guildLeader";

    /// <summary>How many a member gets whose role changes again and again.</summary>
    const int MaxLetters = 3;

    /// <summary>A new leader swaps roles with the old one.</summary>
    /// <param name="by">Whom the log names for it.</param>
    public void SetRole(Guild guild, GuildMember member, GuildRoleType role, long by)
    {
        if (role == Leader && guild.Members.With(Leader) is { } old)
            Change(guild, old, member.Role);
        Change(guild, member, role);
        log.Write(
            guild, by, GuildLogType.AnyPromotionsAndDemotionsOfPlayersGuildRanks, member.Player, by, 0, (long)role);
    }

    /// <summary>
    /// All but the leader, whoever would follow first: friends before strangers, then those past their probation, real
    /// people before simulated ones, those who still play, the higher rank, and the earlier arrival.
    /// </summary>
    public IEnumerable<GuildMember> InLine(Guild guild) => guild.Members.All.Where(member => member.Role != Leader)
        .OrderBy(Strangers(guild).Contains).ThenBy(IsInProbation).ThenBy(IsSimulated).ThenByDescending(IsActive)
        .ThenByDescending(member => member.Role);

    /// <summary>The first in line who has played lately, and is neither in probation nor a stranger.</summary>
    public GuildMember? ActiveHeir(Guild guild) => InLine(guild).Except(Strangers(guild))
        .FirstOrDefault(member => IsActive(member) && !IsInProbation(member));

    /// <summary>Looks after the guild's leader from now on.</summary>
    public void Watch(Guild guild) => schedule.Set(CheckJob, guild.Id, clock.Now + Day);

    [Command(CommandCode.SetLastLoginTimeCheat)]
    SetLastLoginTimeCheatResponse SetLastLogin(Player player, SetLastLoginTimeCheatRequest request)
    {
        var absent = request.PlayerId == 0 ? player : players[request.PlayerId];
        if (request.LastLoginTime < 0 || request.LastLoginTime > clock.Now)
            throw new Refused(StatusCode.InvalidTimeAmount);
        absent.Profile.LastLogin = request.LastLoginTime;
        if (absent.Profile.GuildId is { } guild)
            Check(guild);
        return new() { PlayerId = absent.Id, LastLoginTime = request.LastLoginTime };
    }

    [Job(CheckJob)]
    void Check(long guildId)
    {
        if (guilds.Find(guildId) is not { } guild || guild.Members.With(Leader) is not { } leader)
            return;
        var rules = design.Constants;
        var heir = ActiveHeir(guild);
        var allowed = heir?.Role == CoLeader
            ? rules.GuildLeaderInactivityWithCoLeader
            : rules.GuildLeaderInactivityWithoutCoLeader;
        if (heir != null && Absence(leader) >= allowed)
            SetRole(guild, heir, Leader, by: leader.Player);
        Watch(guild);
    }

    void Change(Guild guild, GuildMember member, GuildRoleType role)
    {
        var former = member.Role;
        member.Role = role;
        roster.Push(guild, RoleNews.Of(guild, member.Player, role));
        if (!roster.May(former, GuildAction.ViewGuildInbox))
            inbox.PushTo(players.Peek(member.Player)!);
        if (role > former && attempts.Take((nameof(SetRole), guild.Id, member.Player), MaxLetters))
            letters.Send(member.Player, Letter.FromTexts($"letters.promotion.{role}", guild.Profile.Name));
    }

    bool IsInProbation(GuildMember member) => member.ProbationEnd > clock.Now;

    /// <summary>
    /// Those who joined while all friends were away. They stay strangers until one returns, or all have been away for
    /// longer than a leader may be, but at least for some days. Whoever has a rank is a friend.
    /// </summary>
    List<GuildMember> Strangers(Guild guild)
    {
        var rules = design.Constants;
        List<GuildMember> friends = [], strangers = [];
        // Ranks first: a leader may have come later than members whom they know.
        foreach (var member in guild.Members.All.Where(each => !IsSimulated(each)).OrderByDescending(each => each.Role))
        {
            var stay = clock.Now - member.JoinTime;
            var absence = friends.Select(Absence).DefaultIfEmpty().Min();
            var isStranger = member.Role == Member && stay < absence
                && (stay < rules.GuildLeaderCandidateActivity || absence < rules.GuildLeaderInactivityWithoutCoLeader);
            (isStranger ? strangers : friends).Add(member);
        }
        return strangers;
    }

    bool IsSimulated(GuildMember member) => players.Peek(member.Player)?.Profile.Neighbour != null;

    bool IsActive(GuildMember member) => Absence(member) <= design.Constants.GuildLeaderCandidateActivity;

    /// <summary>Simulated people are never away, though their logins are only noted while somebody watches.</summary>
    int Absence(GuildMember member) =>
        clients.IsConnected(member.Player) || IsSimulated(member)
            ? 0
            : clock.Now - players.Peek(member.Player)?.Profile.LastLogin ?? 0;
}
