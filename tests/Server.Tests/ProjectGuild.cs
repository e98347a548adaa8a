using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Guilds;
using Kestrel.Tidewood.Server.Guilds.Membership;

namespace Kestrel.Tidewood.Server.Tests;

/// <summary>A guild of level 2 in the shipped game, led by player 1.</summary>
static class ProjectGuild
{
    public static readonly DesignData Design = DesignData.Load(Path.Combine(Sources.Root, "content")).StartingAt(10);

    public static readonly GuildProjectType Breakfast = Design.GuildProjects["harbourBreakfast"];
    public static readonly GuildProjectType Jetty = Design.GuildProjects["newJetty"];

    /// <summary>The first of the guild's buildings that can be upgraded at its level.</summary>
    public const int Depot = Island.IGuildBuildings.FirstId + 1;

    /// <summary>Players 1 to <paramref name="members"/> must have joined the server.</summary>
    public static async Task Found(TestServer server, int members = 1)
    {
        var guild = await server.FoundGuild([.. Enumerable.Range(1, members)]);
        await server.Inside(game => game.Get<GuildLevelFeature>()
            .Grant(game.Get<GuildStore>()[guild], [Some("guildExperience", 200), Some("guildFunds", 400)]));
    }

    public static ItemTransaction Some(string resource, long amount) => new(Design.Resources[resource].Item, amount);

    public static StartGuildProjectRequest Start(GuildProjectType project, int difficulty = 1) =>
        new() { BalancingId = project.Id.Value, DifficultyLevel = difficulty };

    public static WatchAdForGuildProjectRequest Video(string good) => new()
    {
        BalancingId = Some(good, 0).Item.Id, InventoryGroupId = Some(good, 0).Item.Group.Value,
    };
}
