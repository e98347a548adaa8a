using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Progression;
using static Kestrel.Tidewood.Protocol.GuildInvitationState;

namespace Kestrel.Tidewood.Server.Guilds.Membership;

/// <summary>The player's side: applying, and answering an invitation in any other way than by joining.</summary>
sealed class ApplicationFeature(DesignData design, Clock clock, GuildStore guilds, GuildRoster roster, GuildInbox inbox)
    : Feature
{
    [Command(CommandCode.GuildApplication)]
    GuildApplicationResponse Apply(Player player, GuildApplicationRequest request)
    {
        player.RequireFeature(FeatureUnlockType.Guild);
        var guild = guilds[request.GuildId];
        if (ObstacleTo(guild, player) is { } status)
            throw new Refused(status);
        inbox.Put(new(guild.Id, player.Id, GuildApplication, clock.Now, IsMarked: true));
        player.Report(new GuildApplied(guild.Id));
        return new();
    }

    [Command(CommandCode.GuildInvitationStatus)]
    GuildInvitationStatusResponse GetStatus(Player player, GuildInvitationStatusRequest request) => new()
    {
        Invitation = inbox.FindInvitation(request.GuildId, player.Id) is { } entry ? inbox.ToParam(entry) : null,
    };

    [Command(CommandCode.GuildInvitationAnswer)]
    GuildInvitationAnswerResponse Decline(Player player, GuildInvitationAnswerRequest request)
    {
        if (request.Answer != GuildAnswer.GuildDecline)
            throw new Refused(StatusCode.InvalidGuildAnswer);
        inbox.Put(RequireInvitation(request.GuildId, player) with { State = DeclineGuildJoin, Time = clock.Now });
        return new();
    }

    /// <summary>The player would like to join, but there is no room. The guild is told once.</summary>
    [Command(CommandCode.GuildInvitationChat)]
    GuildInvitationChatResponse Knock(Player player, GuildInvitationChatRequest request)
    {
        var entry = RequireInvitation(request.GuildId, player);
        if (entry.State != GuildJoinChat)
            inbox.Put(entry with { State = GuildJoinChat, IsMarked = true });
        return new();
    }

    [Command(CommandCode.ChangePlayerJoinPolicy)]
    ChangePlayerJoinPolicyResponse SetPolicy(Player player, ChangePlayerJoinPolicyRequest request)
    {
        if (!Enum.IsDefined(request.JoinPolicy))
            throw new Refused(StatusCode.InvalidData);
        player.Profile.JoinPolicy = request.JoinPolicy;
        return new();
    }

    /// <summary>Between the sender and the guild named, or between that guild's members and anybody.</summary>
    [Command(CommandCode.RemoveDeclinedInvitationCheat)]
    RemoveDeclinedInvitationCheatResponse ForgetDeclined(Player player, RemoveDeclinedInvitationCheatRequest request)
    {
        var isOwn = roster.Of(player)?.Id == request.GuildId;
        foreach (var entry in inbox.OfGuild(guilds[request.GuildId].Id))
            if (entry.IsDeclined && (isOwn || entry.Player == player.Id))
                inbox.Remove(entry);
        return new();
    }

    StatusCode? ObstacleTo(Guild guild, Player player) => inbox.Find(guild.Id, player.Id)?.State switch
    {
        _ when player.Profile.GuildId == guild.Id => StatusCode.IsMemberOfGuild,
        GuildApplication => StatusCode.ActiveApplication,
        DeclineGuildApplication => StatusCode.DeclineInvitation,
        { } state when state.IsInvitation() => StatusCode.ActiveInvitation,
        _ when guild.Profile.JoinPolicy != GuildJoinPolicyType.Application => StatusCode.GuildIsClosed,
        _ when player.Profile.Level < guild.Profile.MinJoinLevel => StatusCode.PlayerLevelTooLow,
        _ when AreTooMany(inbox.OfGuild(guild.Id)) || AreTooMany(inbox.OfPlayer(player.Id)) =>
            StatusCode.GuildInvitationLimitReached,
        _ => null,
    };

    bool AreTooMany(List<Invitation> entries) =>
        entries.Count(entry => entry.State == GuildApplication) >= design.Constants.MaxGuildInvitations;

    Invitation RequireInvitation(long guild, Player player) =>
        inbox.FindInvitation(guild, player.Id) ?? throw new Refused(StatusCode.InvalidInvitation);
}
