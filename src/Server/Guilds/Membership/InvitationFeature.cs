using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Guilds.Chat;
using Kestrel.Tidewood.Server.Inbox;
using Kestrel.Tidewood.Server.Profile;
using Kestrel.Tidewood.Server.Progression;
using static Kestrel.Tidewood.Protocol.GuildInvitationState;

namespace Kestrel.Tidewood.Server.Guilds.Membership;

/// <summary>The guild's side: its officers invite, answer applications and take invitations back.</summary>
sealed class InvitationFeature(
    DesignData design, Clock clock, Attempts attempts, Players players, GuildRoster roster, GuildInbox inbox,
    InboxFeature letters) : Feature, IInvitationPolicies
{
    /// <summary>How many letters a player gets from one guild, and from one inviter, who may found another.</summary>
    const int MaxLetters = 3;

    /// <summary>To those whom the player has muted it looks as if they took no invitations at all.</summary>
    public PlayerJoinPolicyType PolicyOf(Player player, Player asker) =>
        player.Get<ChatState>().Muted.Contains(asker.Id)
            ? PlayerJoinPolicyType.DeclineInvitation
            : player.Profile.JoinPolicy;

    [Command(CommandCode.GuildInvitationInfo)]
    GuildInvitationInfoResponse List(Player player, GuildInvitationInfoRequest request) =>
        new() { Invitation = { inbox.List(roster.Require(player, GuildAction.ViewGuildInbox).Id) } };

    [Command(CommandCode.GuildInvitation)]
    GuildInvitationResponse Invite(Player player, GuildInvitationRequest request)
    {
        var guild = roster.Require(player, GuildAction.InvitePlayer);
        var invitee = players[request.InvitedPlayerId];
        if (invitee.Profile.GuildId == guild.Id)
            throw new Refused(StatusCode.IsMemberOfGuild);
        invitee.RequireFeature(FeatureUnlockType.Guild);
        StatusCode? obstacle = inbox.Find(guild.Id, invitee.Id)?.State switch
        {
            GuildApplication or GuildJoinApplication => StatusCode.ActiveApplication,
            GuildJoinChat or GuildJoin or DeclineGuildJoin => StatusCode.ActiveInvitation,
            _ when PolicyOf(invitee, player) == PlayerJoinPolicyType.DeclineInvitation => StatusCode.DeclineInvitation,
            _ => null,
        };
        if (obstacle is { } status)
            throw new Refused(status);

        Send(guild, player, invitee.Id, GuildJoin);
        return new() { Invitation = { inbox.List(guild.Id) } };
    }

    [Command(CommandCode.GuildApplicationAnswer)]
    GuildApplicationAnswerResponse Answer(Player player, GuildApplicationAnswerRequest request)
    {
        var guild = roster.Require(player);
        var entry = Require(guild, request.PlayerId);
        var isApplicant = entry.State is GuildApplication or GuildJoinApplication;
        roster.Require(player, isApplicant ? GuildAction.PromoteApplicant : GuildAction.InvitePlayer);
        switch (request.Answer)
        {
            case GuildAnswer.GuildInvite when entry.State == GuildApplication:
                Send(guild, player, entry.Player, GuildJoinApplication);
                break;
            case GuildAnswer.GuildDecline when entry.State == GuildApplication:
                inbox.Put(new(guild.Id, entry.Player, DeclineGuildApplication, clock.Now));
                letters.Send(entry.Player, Letter.FromTexts("letters.declined", guild.Profile.Name));
                break;
            case GuildAnswer.GuildRevoke when entry.State.IsInvitation():
                inbox.Remove(entry);
                break;
            case GuildAnswer.GuildInvite or GuildAnswer.GuildDecline or GuildAnswer.GuildRevoke:
                throw new Refused(StatusCode.InvalidInvitationState);
            default:
                throw new Refused(StatusCode.InvalidGuildAnswer);
        }
        return new() { Invitation = { inbox.List(guild.Id) } };
    }

    /// <summary>What was seen stays so: the guild hears of each change, and nobody shall repeat that forever.</summary>
    [Command(CommandCode.GuildInvitationSetMark)]
    GuildInvitationSetMarkResponse SetMark(Player player, GuildInvitationSetMarkRequest request)
    {
        var guild = roster.Require(player, GuildAction.ViewGuildInbox);
        var entry = Require(guild, request.PlayerId);
        if (!request.Mark)
            inbox.Put(entry = entry with { IsMarked = false });
        return new() { Invitation = inbox.ToParam(entry) };
    }

    Invitation Require(Guild guild, long player) => inbox.Find(guild.Id, player) is { IsDeclined: false } entry
        ? entry
        : throw new Refused(StatusCode.InvalidInvitation);

    void Send(Guild guild, Player inviter, long invitee, GuildInvitationState state)
    {
        if (inbox.OfGuild(guild.Id).Count(entry => entry.State.IsInvitation()) >= design.Constants.MaxGuildInvitations)
            throw new Refused(StatusCode.GuildInvitationLimitReached);
        if (!MayWrite(nameof(Guild), guild.Id, invitee) || !MayWrite(nameof(Player), inviter.Id, invitee))
            throw new Refused(StatusCode.ActiveInvitation);
        inbox.Put(new(guild.Id, invitee, state, clock.Now, inviter.Profile.Name));
        inviter.Report(new GuildInvitationSent(invitee));
        var type = state == GuildJoin
            ? InboxMessageType.GuildInvitation
            : InboxMessageType.GuildInvitationFromApplication;
        letters.Send(invitee, new(type)
        {
            Title = new InboxMessageGuildInvitationTitleParam
            {
                GuildName = guild.Profile.Name, GuildVisualParam = guild.Profile.ToVisual(),
            },
            Body = new InboxMessageGuildInvitationBodyParam { GuildId = guild.Id, InviterName = inviter.Profile.Name },
        });
    }

    bool MayWrite(string kind, long sender, long invitee) =>
        attempts.Take((nameof(Invite), kind, sender, invitee), MaxLetters);
}
