using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Profile;

interface IPlayerLeagues
{
    /// <summary>The player's own, and those of their guild.</summary>
    IEnumerable<LeagueParam> LeaguesOf(Player player);
}
