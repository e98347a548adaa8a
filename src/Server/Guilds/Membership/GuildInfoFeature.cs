using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;
using Kestrel.Tidewood.Server.Profile;
using Kestrel.Tidewood.Server.Progression;

namespace Kestrel.Tidewood.Server.Guilds.Membership;

/// <summary>Tells of the own guild, and finds others.</summary>
sealed class GuildInfoFeature(
    DesignData design, Database database, GuildStore guilds, GuildRoster roster, GuildRecords records,
    GuildCounterFeature counters, GuildInbox inbox, LeadershipFeature leadership, ProbationFeature probation) : Feature
{
    public override void AddToGameState(Player player, PlayerGameStateResponse state)
    {
        if (records.MembershipOf(player) is not { } membership)
            return;
        state.GuildMember.Add(membership);
        state.GuildVisualParam = membership.GuildVisualParam;
        if (roster.May(membership.Role, GuildAction.ViewGuildInbox))
            state.Invitation.Add(inbox.List(membership.GuildId));
        inbox.PushTo(player);
    }

    public override void AddToVisitedState(Player player, OtherPlayerGameStateResponse state)
    {
        state.GuildMember = records.MembershipOf(player);
        state.GuildVisualParam = state.GuildMember?.GuildVisualParam;
    }

    [Command(CommandCode.GuildInfo)]
    GuildInfoResponse GetOwn(Player player, GuildInfoRequest request)
    {
        var guild = roster.Require(player);
        return new()
        {
            Guild = records.ToParam(guild),
            GuildMember = { records.Members(guild) },
            ActionCounter = { counters.All(guild) },
            HeirId = leadership.InLine(guild).FirstOrDefault()?.Player ?? 0,
            NextProbation = probation.AfterChange(player),
        };
    }

    [Command(CommandCode.GuildPublicInfo)]
    GuildPublicInfoResponse GetPublic(Player player, GuildPublicInfoRequest request)
    {
        var guild = guilds[request.GuildId];
        return new()
        {
            Guild = records.ToPublicParam(guild, player), GuildMember = { records.PublicMembers(guild) },
        };
    }

    /// <summary>Names that begin with the text come first. No language means any.</summary>
    [Command(CommandCode.SearchForGuild)]
    SearchForGuildResponse Search(Player player, SearchForGuildRequest request)
    {
        player.RequireFeature(FeatureUnlockType.Guild);
        var text = request.NamePattern.Trim();
        if (text.Length > design.Guild.NamePattern.MaxLength || text.Any(NameFeature.IsInvisible))
            return new();
        var part = SearchText.Of(LookAlikes.Fold(text));
        return new()
        {
            Guild =
            {
                Find(player, $"""
                    SELECT guild FROM guild_name JOIN guild_state USING (guild)
                    WHERE domain = 'guild' AND instr(search_text(name), {part}) > 0
                        AND {request.Language} IN ('', document ->> 'Language')
                    ORDER BY instr(search_text(name), {part}) > 1, name
                    LIMIT {PageSize(request.Limit)} OFFSET {request.Offset}
                    """),
            },
        };
    }

    /// <summary>It leaves none out, so that there is a first page: the easiest to join come first.</summary>
    [Command(CommandCode.RecommendedGuild)]
    RecommendedGuildResponse Recommend(Player player, RecommendedGuildRequest request)
    {
        player.RequireFeature(FeatureUnlockType.Guild);
        return new()
        {
            Guild =
            {
                Find(player, $"""
                    SELECT guild FROM guild_state WHERE domain = 'guild'
                    ORDER BY document ->> 'Language' IS NOT {request.Language},
                        coalesce(document ->> 'MinJoinLevel', 0) > {player.Profile.Level},
                        coalesce(document ->> 'JoinPolicy', 0), guild
                    LIMIT {PageSize(request.Limit)} OFFSET {request.Offset}
                    """),
            },
        };
    }

    int PageSize(int wanted) => wanted > 0 ? Math.Min(wanted, design.Guild.SearchLimit) : design.Guild.SearchLimit;

    IEnumerable<GuildSearchParam> Find(Player reader, FormattableString query) =>
        database.Read(query, row => row.GetInt64(0)).Select(id => records.ToSearchParam(guilds[id], reader));
}
