using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Guilds;

/// <summary>A feature that keeps something of a guild, such as its projects or leagues, tells new members.</summary>
interface IGuildContent
{
    /// <summary>The founder gets this answer as well.</summary>
    void AddToJoinAnswer(Guild guild, JoinGuildResponse answer);
}
