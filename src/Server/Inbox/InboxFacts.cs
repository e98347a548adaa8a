/*
 * Reported when a player claims the attachments of a guild project's completion letter.
 */
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Inbox;

sealed record GuildProjectRewardClaimed : Fact;
