/*
 * Applies the server's answers and pushes about the membership to OwnGuild, the guild service, the
 * inbox and the tournaments. TakeAsync handles the whole player state, while the Take overloads
 * handle the answers to creating and joining, which meet in Enter, and single pushes. A push that
 * names a guild is compared with the player's own before it changes anything. For pushes without
 * an id, IsOfLostGuild lets the caller sort out the stale ones.
 */
using Google.Protobuf;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events.Tournaments;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Membership;

/// <summary>Takes over what the server tells of the membership, but nothing about another guild.</summary>
sealed class GuildNews : GameService
{
    OwnGuild Own => Get<OwnGuild>();

    IGuildService Guilds => Get<IGuildService>();

    IGuildInboxManagement Inbox => Get<IGuildInboxManagement>();

    public async Task TakeAsync(PlayerGameStateResponse state)
    {
        // Comes before the membership is looked at, so the league is taken over on each path, even
        // without a guild.
        if (state.League.FirstOrDefault(league => league.BalancingId == TournamentType.Guild.Value) is { } league)
            Own.SetLeague(league);
        // Only the first membership counts. An empty list means that the player has no guild,
        // which clears the own one.
        if (state.GuildMember is not [var membership, ..])
        {
            Own.Set(null);
            return;
        }
        // An open dialog may show members or settings, which this state lacks.
        if (Own.Is(membership.GuildId) && Get<IUiStackingService>().IsCategoryInUse(UiStackingCategory.Dialog))
        {
            // The invitations are complete in this state and can be taken at once; the rest is
            // requested in full instead of being overwritten with less.
            Inbox.SetUpdatedGuildInboxContent(state.Invitation);
            await Guilds.GetGuildInfoAsync();
            return;
        }
        if (state.GuildMember.Count > 1)
            Log.Warning<GuildNews>("Received more than 1 member in PlayerGameState which is not properly handled!");
        var guild = new GuildParam
        {
            GuildId = membership.GuildId, Name = membership.GuildName, Level = membership.GuildLevel,
            MemberCount = membership.MemberCount, GuildVisualParam = state.GuildVisualParam,
        };
        // The state names no other members, so the list holds just the player, and isPartial marks
        // it as incomplete.
        Own.Set(guild, [Self(membership)], isPartial: true);
        Inbox.SetUpdatedGuildInboxContent(state.Invitation);
    }

    /// <summary>These pushes name no guild. While the player has none, they are about a former one.</summary>
    public bool IsOfLostGuild(IMessage push) => Own.Record is null
        && push is UpgradeGuildBuildingResponse or GuildProjectUpdateResponse or GuildLogNotification;

    /// <summary>
    /// This answer brings no leagues to apply; GuildJoining sets them once the request has
    /// returned.
    /// </summary>
    public void Take(CreateGuildResponse answer) => Enter(answer.Guild, answer.GuildMember, answer.GuildBuilding);

    public void Take(JoinGuildResponse answer)
    {
        Enter(answer.Guild, answer.GuildMember, answer.GuildBuilding);
        SetLeagues(answer.League);
    }

    /// <summary>
    /// Sorts by BalancingId: the guild's league goes to OwnGuild, the cruise ship's to its
    /// tournament service, and others are skipped.
    /// </summary>
    public void SetLeagues(IEnumerable<LeagueParam> leagues)
    {
        foreach (var league in leagues)
            if (league.BalancingId == TournamentType.Guild.Value) Own.SetLeague(league);
            else if (league.BalancingId == TournamentType.CruiseShip.Value)
                Get<ICruiseShipTournamentService>().SetCurrentLeague(league);
    }

    /// <param name="guild">Null: the player is in none any more.</param>
    public void TakePushed(GuildParam? guild)
    {
        // A guild with another id is dropped, so a late push can't put a former guild in place of
        // the current one. Null carries no id to compare and is passed on.
        if (guild is null || Own.Is(guild.GuildId)) Guilds.SetCurrentGuild(guild);
    }

    public void Take(GuildMemberUpdateResponse push)
    {
        // A push without an update is dropped as well, before its guild id is read.
        if (push.GuildMember is not { } update || !Own.Is(update.GuildId)) return;
        Guilds.UpdateGuildMember(update);
        // It also comes when the member has asked for help, or no longer needs it.
        Guard.InBackground(Get<IGuildHelpService>().RequestOrderHelpInfoAsync);
    }

    public void Take(GuildMemberCountNotification push)
    {
        if (!Own.Is(push.GuildId)) return;
        // Brings only the number; the member list isn't touched here.
        Guilds.UpdateGuildMemberCount(push.MemberCount);
        // Whoever comes brings their calls for help along.
        Guard.InBackground(Get<IGuildHelpService>().RequestOrderHelpInfoAsync);
    }

    public void Take(GuildInvitationNotification push)
    {
        // The pushed invitations replace the inbox content, so those of another guild must not get
        // in.
        if (Own.Is(push.GuildId)) Inbox.SetUpdatedGuildInboxContent(push.Invitation);
    }

    void Enter(GuildParam? guild, IReadOnlyList<GuildMemberParam> members, IReadOnlyList<BuildingParam> buildings)
    {
        // Without a guild in the answer, the members and buildings are left unapplied too, so the
        // three stay together.
        if (guild is null) return;
        Own.Enter(guild, members);
        Get<GuildGround>().Open(buildings);
    }

    /// <summary>
    /// The membership tells only guild, role and probation. The rest is filled in from the local
    /// player, who is plainly online now, so the member list has an entry for them before the full
    /// list arrives.
    /// </summary>
    GuildMemberParam Self(PlayerMemberParam membership)
    {
        var player = Get<IPlayerService>();
        return new()
        {
            GuildId = membership.GuildId, Role = membership.Role, ProbationTime = membership.ProbationTime,
            PlayerId = player.PlayerId.Current, Name = player.PlayerName.Current, Level = player.PlayerLevel.Current,
            Online = true, LastLoginTime = Get<ITimeService>().CurrentUtcTimestampInt,
        };
    }
}
