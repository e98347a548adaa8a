using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Membership;

/// <param name="DidAcceptInvitation">The invitation still holds, and the player wants to join.</param>
public sealed record AcceptInvitationResult(bool DidAcceptInvitation, GuildInvitationParam? GuildInvitationParam);

/// <summary>
/// The applications and invitations of the player's guild, and the flows of both sides. A flow answers whether it was
/// done; a refusal that has no dialog of its own fails it.
/// </summary>
public interface IGuildInboxManagement
{
    void SetUpdatedGuildInboxContent(IReadOnlyList<GuildInvitationParam> updated);

    Task<IReadOnlyList<GuildInvitationParam>> GetUpdatedGuildInboxContentAsync();

    bool TryGetLastKnownGuildInboxContent([NotNullWhen(true)] out IReadOnlyList<GuildInvitationParam>? known);

    int GetMarkedInboxContentCount();

    /// <summary>As far as this game has sent the application itself. An invitation ends it.</summary>
    bool HasApplied(string guildName);

    bool IsInvited(long playerId);

    Task MarkInboxContentAsSeen(long playerId);

    Task<bool> InvitePlayerAsync(long inviteePlayerId, int inviteePlayerLevel, string inviteePlayerName);

    Task<bool> AnswerApplicationInvitationAsync(long playerId, int playerLevel, string playerName, GuildAnswer answer);

    /// <summary>Checks the invitation and asks the player. Joining is left to the caller.</summary>
    Task<AcceptInvitationResult> AcceptInvitationAsync(long guildId, string guildName, long invitationMessageId);

    /// <summary>Also deletes its letter.</summary>
    Task TellInvitationIsGoneAsync(long invitationMessageId);

    Task<bool> DeclineInvitationAsync(long guildId, string guildName);

    Task<bool> ApplyToGuildAsync(long guildId, string guildName);

    /// <summary>True once the server has taken it; a refusal fails it.</summary>
    Task<bool> NotifyGuildFullWhenAcceptingInvitationAsync(long guildId);

    /// <summary>Those of one guild, once the player has joined or declined.</summary>
    Task DeleteInvitationsAsync(string guildName);
}
