using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Guilds.Membership;

static class NamedGuild
{
    /// <summary>Refuses a request for another guild: it may have waited while its sender moved.</summary>
    public static Guild Named(this Guild guild, long id) =>
        guild.Id == id ? guild : throw new Refused(StatusCode.InvalidGuildId);
}
