using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;
using static Kestrel.Tidewood.Protocol.GuildInvitationState;

namespace Kestrel.Tidewood.Server.Guilds.Membership;

/// <summary>An application or an invitation.</summary>
/// <param name="Time">From when its life is counted.</param>
/// <param name="IsMarked">New to the guild.</param>
sealed record Invitation(
    long Guild, long Player, GuildInvitationState State, int Time, string Inviter = "", bool IsMarked = false)
{
    public bool IsDeclined => State is DeclineGuildApplication or DeclineGuildJoin;
}

/// <summary>
/// The applications and invitations of all guilds. A declined one stays unlisted for its life, so that it isn't
/// repeated at once; one that has expired is never seen again.
/// </summary>
sealed class GuildInbox(
    DesignData design, Database database, Clock clock, GuildStore guilds, Players players, GuildRoster roster)
{
    int ExpiredUpTo => clock.Now - design.Constants.InvitationLive;

    /// <summary>The oldest first.</summary>
    public List<Invitation> OfGuild(long guild) => Read($"""
        SELECT * FROM guild_invitation WHERE guild = {guild} AND time > {ExpiredUpTo} ORDER BY time, player
        """);

    public List<Invitation> OfPlayer(long player) =>
        Read($"SELECT * FROM guild_invitation WHERE player = {player} AND time > {ExpiredUpTo}");

    public Invitation? Find(long guild, long player) => OfPlayer(player).Find(entry => entry.Guild == guild);

    /// <summary>One with which the player may join.</summary>
    public Invitation? FindInvitation(long guild, long player) =>
        Find(guild, player) is { } entry && entry.State.IsInvitation() ? entry : null;

    /// <summary>
    /// How the player may join: with an invitation any guild is open. Whom it has declined or kicked needs one for a
    /// while.
    /// </summary>
    public GuildJoinPolicyType PolicyFor(Guild guild, long player) => Find(guild.Id, player)?.State switch
    {
        { } state when state.IsInvitation() => GuildJoinPolicyType.Open,
        DeclineGuildApplication when guild.Profile.JoinPolicy == GuildJoinPolicyType.Open => GuildJoinPolicyType.Closed,
        _ => guild.Profile.JoinPolicy,
    };

    public List<GuildInvitationParam> List(long guild) =>
        [.. OfGuild(guild).Where(entry => !entry.IsDeclined).Select(ToParam)];

    /// <summary>Takes the place of what was between the two before, and tells the guild if that differs.</summary>
    public void Put(Invitation entry)
    {
        if (Find(entry.Guild, entry.Player) == entry)
            return;
        database.Change($"DELETE FROM guild_invitation WHERE guild = {entry.Guild} AND time <= {ExpiredUpTo}");
        database.Change($"""
            INSERT OR REPLACE INTO guild_invitation
            VALUES ({entry.Guild}, {entry.Player}, {(int)entry.State}, {entry.Time}, {entry.Inviter}, {entry.IsMarked})
            """);
        Announce(guilds[entry.Guild]);
    }

    public void Remove(Invitation entry)
    {
        database.Change($"DELETE FROM guild_invitation WHERE guild = {entry.Guild} AND player = {entry.Player}");
        Announce(guilds[entry.Guild]);
    }

    /// <summary>A player who has found a guild applies nowhere any more. Other guilds' invitations stay.</summary>
    public void CloseFor(Player player, Guild joined)
    {
        foreach (var entry in OfPlayer(player.Id))
            if (entry.Guild == joined.Id || entry.State == GuildApplication)
                Remove(entry);
    }

    /// <summary>Pushes the whole list to those who may see it.</summary>
    public void Announce(Guild guild) => roster.Push(guild, GuildAction.ViewGuildInbox, News(guild));

    /// <summary>The same for one member.</summary>
    public void PushTo(Player player)
    {
        if (roster.Of(player) is { } guild && roster.May(guild.Members.RoleOf(player.Id), GuildAction.ViewGuildInbox))
            player.Push(News(guild));
    }

    public GuildInvitationParam ToParam(Invitation entry)
    {
        var profile = players.Peek(entry.Player)!.Profile;
        return new()
        {
            GuildId = entry.Guild, PlayerId = entry.Player, GuildInvitationState = entry.State,
            CreationTime = entry.Time, InviterName = entry.Inviter, Marked = entry.IsMarked,
            PlayerName = profile.Name, PlayerLevel = profile.Level, PlayerVisual = profile.ToVisual(),
        };
    }

    GuildInvitationNotification News(Guild guild) => new() { GuildId = guild.Id, Invitation = { List(guild.Id) } };

    List<Invitation> Read(FormattableString query) => database.Read(query, row => new Invitation(
        row.GetInt64(0), row.GetInt64(1), (GuildInvitationState)row.GetInt32(2), row.GetInt32(3), row.GetString(4),
        row.GetBoolean(5)));
}
