/*
 * Answers as a guild service for a player without a guild: queries give null or false, and actions
 * return a task that is already complete.
 */
using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds;

/// <summary>The player is in no guild.</summary>
sealed class NoGuild : IGuildService
{
    public GuildParam? CurrentGuild => null;

    public bool IsPlayerInGuild => false;

    public bool TryGetMemberInfoById(long memberPlayerId, [NotNullWhen(true)] out GuildMemberParam? member)
    {
        // Null goes with the false result, since the attribute promises a member only when the
        // result is true.
        member = null;
        return false;
    }

    public bool IsMemberInProbation(long memberPlayerId) => false;

    public bool TryGetRunningProject([NotNullWhen(true)] out GuildProjectParam? project)
    {
        project = null;
        return false;
    }

    /// <summary>
    /// Callers that await this go on at once.
    /// </summary>
    public Task AcceptInvitationAsync(long guildId, string guildName, long invitationMessageId) => Task.CompletedTask;

    public Task DeclineInvitationAsync(long guildId, string guildName, long invitationMessageId) => Task.CompletedTask;

    public Task OpenGuildProfileAsync(long guildId) => Task.CompletedTask;
}
