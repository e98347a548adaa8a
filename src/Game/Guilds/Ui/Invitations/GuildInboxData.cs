/*
 * Turns the raw invitations of a guild into entries for the inbox list. The factory sorts them by
 * creation time, and for each one picks a status text by state and the buttons by state and the
 * player's rights. The resulting record holds only decisions already made, so a cell needs no
 * rules of its own.
 */
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Ui.Invitations;

/// <summary>An application or an invitation, with what the player's role may do about it.</summary>
sealed record GuildInboxData(GuildInvitationParam Invitation, LocalizerParams StatusLocalizerParams)
{
    /// <summary>And the one to decline.</summary>
    public bool ShowAcceptButton { get; init; }

    public bool ShowRevokeButton { get; init; }
    public bool ShowChatButton { get; init; }
}

sealed class GuildInboxDataFactory(IGuildMemberManagement members)
{
    /// <summary>The newest first.</summary>
    public List<GuildInboxData> GetGuildInboxDataList(IEnumerable<GuildInvitationParam> invitations) =>
        [.. invitations.OrderByDescending(invitation => invitation.CreationTime).Select(GetGuildInboxData)];

    /// <summary>
    /// Rights are asked for anew with each entry, so a list built after a change of role follows
    /// the new role.
    /// </summary>
    GuildInboxData GetGuildInboxData(GuildInvitationParam invitation)
    {
        var mayAnswer = members.CanPlayerPerformAction(GuildAction.PromoteApplicant);
        var mayInvite = members.CanPlayerPerformAction(GuildAction.InvitePlayer);
        switch (invitation.GuildInvitationState)
        {
            // The only state in which the guild can accept or decline; in the other known states
            // it can at most revoke.
            case GuildInvitationState.GuildApplication:
                return new(invitation, CreateText("guildInbox.applicationPending")) { ShowAcceptButton = mayAnswer };
            // The chat button needs no right, so a member who may not invite still gets it,
            // without the revoke button.
            case GuildInvitationState.GuildJoinChat:
                return new(invitation, CreateText("guildInbox.unableToJoin"))
                {
                    ShowRevokeButton = mayInvite, ShowChatButton = true,
                };
            // Revoking goes by the right to answer applications here, while the states above and
            // below go by the right to invite.
            case GuildInvitationState.GuildJoinApplication:
                return new(invitation, CreateText("guildInbox.waitingForApplicant")) { ShowRevokeButton = mayAnswer };
            case GuildInvitationState.GuildJoin:
                return new(invitation, CreateText("guildInbox.invitationPending")) { ShowRevokeButton = mayInvite };
            // An unknown state is logged but stays in the list without buttons, so one odd entry
            // doesn't cost the player the whole inbox. A value without a name, say 99, reads
            // "Status: 99".
            case var other:
                Log.Error<GuildInboxDataFactory>($"Received unhandled guild invitation state {other}");
                return new(invitation, CreateUnlocalizedPlainText($"Status: {other}"));
        }
    }
}
