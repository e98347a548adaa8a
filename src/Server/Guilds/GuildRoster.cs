using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Guilds;

/// <summary>Who is in a guild and may do what, and how to reach them. Every guild command starts here.</summary>
sealed class GuildRoster(
    DesignData design, Clock clock, GuildStore guilds, Players players, Outbox outbox, IClients clients)
{
    public Guild? Of(Player player) => guilds.Of(player);

    /// <summary>The player's guild. Refuses outsiders.</summary>
    public Guild Require(Player player) => guilds.Of(player) ?? throw new Refused(StatusCode.NotMemberOfGuild);

    /// <summary>The same, and refuses a member whose role lacks the right.</summary>
    public Guild Require(Player player, GuildAction action)
    {
        var guild = Require(player);
        return May(guild.Members.RoleOf(player.Id), action)
            ? guild
            : throw new Refused(StatusCode.GuildMemberNotAuthorized);
    }

    /// <summary>The same, and refuses a member who is still in probation.</summary>
    public Guild RequireProven(Player player) =>
        IsInProbation(player) ? throw new Refused(StatusCode.GuildMemberInProbation) : Require(player);

    public bool IsInProbation(Player player) => Of(player)?.Members.Find(player.Id)?.ProbationEnd > clock.Now;

    public bool May(GuildRoleType role, GuildAction action) => design.Guild.Allows((GuildRoleEnum)role, action);

    public int MemberLimit(Guild guild) => (int)guild.Inventory.GetAmount(design.Guild.GuildMemberSlots);

    public bool IsFull(Guild guild) => guild.Members.All.Count >= MemberLimit(guild);

    /// <summary>Not caught up, so only good for their profiles and items.</summary>
    public IEnumerable<Player> Members(Guild guild) =>
        guild.Members.All.Select(member => players.Peek(member.Player)).OfType<Player>();

    /// <summary>Sends to the members who are connected. Nobody has to be loaded for it.</summary>
    public void Push(Guild guild, IPush message, long except = 0) =>
        Push(guild.Members.All.Where(member => member.Player != except), message);

    /// <summary>The same for those who have a right.</summary>
    public void Push(Guild guild, GuildAction right, IPush message) =>
        Push(guild.Members.All.Where(member => May(member.Role, right)), message);

    void Push(IEnumerable<GuildMember> members, IPush message)
    {
        long[] receivers = [.. members.Select(member => member.Player)];
        outbox.Add(() => Array.ForEach(receivers, player => clients.Push(player, message)));
    }
}
