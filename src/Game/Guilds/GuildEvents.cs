using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Guilds;

/// <summary>The player's guild has changed, or is another one, or none.</summary>
public sealed record GuildUpdatedEvent : IGameEvent;

/// <summary>Follows the <see cref="GuildUpdatedEvent"/> of founding or joining.</summary>
public sealed record GuildJoinedEvent(bool DidCreateGuild) : IGameEvent;

/// <summary>The player has left, was expelled, or changes guilds: whoever keeps something of it forgets that.</summary>
public sealed record GuildLostEvent(long GuildId) : IGameEvent;

/// <summary>A member was added, changed or removed.</summary>
public sealed record GuildMemberUpdatedEvent(long MemberPlayerId) : IGameEvent
{
    /// <summary>In place of a player's id: the list has changed as a whole.</summary>
    public const long GlobalUpdateId = 0;
}

public sealed record GuildProjectsUpdatedEvent : IGameEvent;

/// <summary>The player has seen the running project for the first time.</summary>
public sealed record GuildProjectSeenStatusUpdatedEvent : IGameEvent;

/// <summary>The player's own probation has begun or ended.</summary>
public sealed record PlayerProbationStatusUpdatedEvent : IGameEvent;

/// <summary>Asks the open guild dialog for another tab.</summary>
public sealed record GuildDialogTabSwitchRequestedEvent(GuildDialogTabType TabToOpen) : IGameEvent;

/// <summary>The guild's league was told anew; it needn't differ.</summary>
public sealed record GuildLeagueUpdatedEvent : IGameEvent;

/// <summary>The guild's applications and invitations have changed.</summary>
public sealed record GuildInboxUpdatedEvent : IGameEvent;

public enum GuildDialogTabType { Automatic = 0, Create = 1, Search = 2, Info = 3, Inbox = 4 }
