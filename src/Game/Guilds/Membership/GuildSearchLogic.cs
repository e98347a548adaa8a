/*
 * Sends the two requests that find guilds, one by name and language and one for recommendations,
 * and returns the server's answer untouched. Both first ask whether guilds are unlocked, and
 * nothing is kept between calls.
 */
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Guilds.Membership;

/// <summary>Finds guilds to join. There is no answer while guilds are locked.</summary>
interface IGuildSearch
{
    /// <summary>The request has no place for the level, so that isn't sent.</summary>
    Task<SearchForGuildResponse?> SearchForGuildAsync(string namePattern, string languagePattern, int minJoinLevel);

    /// <summary>
    /// Limit and offset select a page and go to the server unchecked.
    /// </summary>
    Task<RecommendedGuildResponse?> RequestRecommendedGuildAsync(string languagePattern, int limit, int offset);
}

sealed class GuildSearchLogic : GameService, IGuildSearch
{
    public async Task<SearchForGuildResponse?> SearchForGuildAsync(
        string namePattern, string languagePattern, int minJoinLevel)
    {
        // Null therefore means locked, and not that nothing was found; a failed request throws
        // instead.
        if (Get<IFeatureUnlockService>().StopsGuildAction("Could not search for guilds!")) return null;
        return await Get<INetworkService>().SendNetworkMessageAsync(
            new SearchForGuildRequest { NamePattern = namePattern, Language = languagePattern }, isShared: true);
    }

    public async Task<RecommendedGuildResponse?> RequestRecommendedGuildAsync(
        string languagePattern, int limit, int offset)
    {
        // The same lock as for the search, so callers must expect null here too.
        if (Get<IFeatureUnlockService>().StopsGuildAction("Could not get recommended guilds!")) return null;
        return await Get<INetworkService>().SendNetworkMessageAsync(
            new RecommendedGuildRequest { Language = languagePattern, Limit = limit, Offset = offset });
    }
}
