using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds;

/// <summary>The player's guild has changed, or is another one, or none.</summary>
public sealed record GuildUpdatedEvent : IGameEvent;

public sealed record GuildJoinedEvent(bool DidCreateGuild) : IGameEvent;

/// <param name="MemberPlayerId">0 when any of them may have changed.</param>
public sealed record GuildMemberUpdatedEvent(long MemberPlayerId) : IGameEvent;

public sealed record GuildProjectsUpdatedEvent : IGameEvent;

public interface IGuildService
{
    GuildParam? CurrentGuild { get; }

    bool IsPlayerInGuild { get; }

    /// <summary>How many league levels share one trophy.</summary>
    int GuildSubLeagueAmount => 3;

    bool TryGetMemberInfoById(long memberPlayerId, [NotNullWhen(true)] out GuildMemberParam? member);

    /// <summary>Newcomers neither ask for help nor give it.</summary>
    bool IsMemberInProbation(long memberPlayerId);

    bool TryGetRunningProject([NotNullWhen(true)] out GuildProjectParam? project);

    /// <summary>Asks the player, joins, and deletes the invitation's message.</summary>
    Task AcceptInvitationAsync(long guildId, string guildName, long invitationMessageId);

    /// <summary>Asks the player, declines, and deletes the invitation's message.</summary>
    Task DeclineInvitationAsync(long guildId, string guildName, long invitationMessageId);

    Task OpenGuildProfileAsync(long guildId);
}
