using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Guilds;

/// <summary>The player has become a member, by founding the guild or by joining it.</summary>
sealed record GuildJoined(long GuildId, bool IsFounder) : Fact;

/// <summary>The player is out, in whichever way. The guild is gone if this was its last member.</summary>
sealed record GuildLeft(long GuildId) : Fact;

sealed record GuildApplied(long GuildId) : Fact;

sealed record GuildInvitationSent(long Invitee) : Fact;
