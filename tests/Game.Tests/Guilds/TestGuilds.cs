/*
 * Puts a test island's player into a new guild: FoundGuild waits until the guild feature is
 * unlocked, grants coins by cheat, creates the guild and returns its id.
 */
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Guilds;

/// <summary>Quick ways into a guild, for islands of level 7 and above.</summary>
static class TestGuilds
{
    /// <summary>Returns the guild's id. The player leads it.</summary>
    public static long FoundGuild(
        this TestIsland island, string name = "Salty Gulls", GuildJoinPolicyType policy = GuildJoinPolicyType.Open)
    {
        island.WaitForGuilds();
        island.Ask(new AddItemsCheatRequest { Item = { TestIsland.Item("coins", 500) } });
        var guilds = island.Get<IGuildService>();
        island.Run(() => guilds.CreateGuildAsync(name, new() { Language = "en", JoinPolicy = policy }));
        // CurrentGuild is read after Run, because the id exists only once the creation has gone
        // through.
        return guilds.CurrentGuild!.GuildId;
    }

    /// <summary>
    /// Runs the player until the unlock service reports guilds as open.
    /// </summary>
    public static void WaitForGuilds(this TestIsland island) => island.Player.Until(
        () => island.Get<IFeatureUnlockService>().IsFeatureUnlocked(FeatureUnlockType.Guild), what: "guilds to open");
}
