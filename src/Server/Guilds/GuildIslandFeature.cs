using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Island;

namespace Kestrel.Tidewood.Server.Guilds;

/// <summary>
/// Lets members and their visitors see the guild's island. The commands for a player's own land and buildings don't
/// find it, so nobody moves, stores or demolishes anything there.
/// </summary>
sealed class GuildIslandFeature(DesignData design, Clock clock, GuildStore guilds, BuildingFeature buildings)
    : Feature, IGuildContent
{
    public override HookOrder Order => HookOrder.Island;

    public override IEnumerable<Id<BuffType>> Buffs(Player player) =>
        IslandOf(player).Buildings.SelectMany(building => buildings.EffectsOf(building).EffectBuffs);

    public override void AddToGameState(Player player, PlayerGameStateResponse state)
    {
        var island = IslandOf(player);
        state.BuildingGround.Add(island.Grounds.Select(ground => ground.ToParam()));
        state.GuildBuilding.Add(island.Buildings.Select(building => building.ToParam(clock.Now)));
    }

    public override void AddToVisitedState(Player player, OtherPlayerGameStateResponse state)
    {
        var island = IslandOf(player);
        state.BuildingGround.Add(island.Grounds.Select(ground => ground.ToParam()));
        state.GuildBuilding.Add(island.Buildings.Select(building => building.ToParam(clock.Now)));
    }

    public void AddToJoinAnswer(Guild guild, JoinGuildResponse answer) =>
        answer.GuildBuilding.Add(
            guild.Get<GuildIslandState>().Buildings.Select(building => building.ToParam(clock.Now)));

    /// <summary>Gives a new guild its ground, with the buildings and items that come with it.</summary>
    public void Open(Guild guild)
    {
        var island = guild.Get<GuildIslandState>();
        foreach (var type in design.BuildingGrounds.Where(type => type.IsGuildOwned))
        {
            island.Grounds.Add(new() { Type = type.Id, Expansions = [.. type.Opening.Expansions] });
            guild.Inventory.Adjust(type.Opening.Items);
            foreach (var start in type.Opening.Buildings)
            {
                var building = new Building
                {
                    Id = island.NextBuildingId++, Type = start.Building, Ground = type.Id,
                    X = start.X, Y = start.Y, IsRotated = start.Rotated,
                };
                island.Buildings.Add(building);
                guild.Inventory.Adjust(buildings.EffectsOf(building).EffectResources);
            }
        }
    }

    /// <summary>Empty outside a guild.</summary>
    GuildIslandState IslandOf(Player player) => guilds.Of(player)?.Get<GuildIslandState>() ?? new();
}
