using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Guilds;

sealed record GuildProjectRewardClaimed : Fact;
