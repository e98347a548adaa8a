using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Island;

namespace Kestrel.Tidewood.Server.Guilds;

/// <summary>The guild's buildings grow with its funds. What one member does to them, all others are told.</summary>
sealed class GuildUpgradeFeature(
    DesignData design, Clock clock, Cashier cashier, RequirementChecker requirements, BuildingFeature buildings,
    GuildRoster roster, GuildLevelFeature levels) : Feature, IGuildBuildings
{
    /// <summary>Needs no builder, and nothing that is missing can be bought.</summary>
    [Command(CommandCode.UpgradeGuildBuilding)]
    public UpgradeGuildBuildingResponse Upgrade(Player player, UpgradeGuildBuildingRequest request)
    {
        var guild = roster.Require(player, GuildAction.UpgradeGuildBuilding);
        var building = Find(guild, request.BuildingId);
        if (building.Construction is not null)
            throw new Refused(StatusCode.ConstructionNotFinished);

        var next = design.Levels.After(design.Buildings[building.Type])
            ?? throw new Refused(StatusCode.MaxLevelReached);
        var work = next.ConstructionStates;
        requirements.Require(player, work.Requirements);
        if (work.Costs.MissingToPay(design, guild.Inventory).Count > 0)
            throw new Refused(StatusCode.NotEnoughResources);

        guild.Inventory.Spend(work.Costs);
        var before = buildings.EffectsOf(building);
        building.Type = next.Id;
        building.Construction = new(next.ConstructionTime, clock.Now + next.ConstructionTime);
        levels.Grant(guild, work.Rewards);
        return Announce(guild, player, building, before, work.Costs).Clone(); // The answer's items are filled anew.
    }

    /// <summary>Any member may unveil an upgrade. Its effects and rewards are the guild's.</summary>
    public FinishBuildingResponse Finish(Player player, int buildingId)
    {
        var guild = roster.Require(player);
        var building = Find(guild, buildingId);
        if (building.Construction is not { } construction || !clock.IsOver(construction.EndTime))
            throw new Refused(StatusCode.ConstructionNotFinished);

        var before = buildings.EffectsOf(building);
        building.Construction = null;
        levels.Grant(guild, design.Buildings[building.Type].FinishStates.Rewards);
        var news = Announce(guild, player, building, before, []);
        return new()
        {
            Building = news.Building, RemovedBuffId = { news.RemovedBuffId }, AddedBuffId = { news.AddedBuffId },
        };
    }

    /// <summary>Any member may, with gems of their own.</summary>
    public SkipBuildingTimeResponse Skip(Player player, int buildingId)
    {
        var guild = roster.Require(player);
        var building = Find(guild, buildingId);
        var construction = building.Construction ?? throw new Refused(StatusCode.BuildingIsIdle);
        var price = Prices.Skip(design, construction.EndTime - clock.Now);
        cashier.Pay(player, [new(design.Constants.HardCurrency, price)]);
        building.Construction = construction with { EndTime = Math.Min(construction.EndTime, clock.Now) };
        return new() { Building = Announce(guild, player, building, buildings.EffectsOf(building), []).Building };
    }

    static Building Find(Guild guild, int buildingId) =>
        guild.Get<GuildIslandState>().Buildings.Find(building => building.Id == buildingId)
        ?? throw new Refused(StatusCode.InvalidBuildingId);

    /// <summary>Applies the change of the building's effects, and tells the other members.</summary>
    UpgradeGuildBuildingResponse Announce(
        Guild guild, Player player, Building building, BuildingEffects before, IEnumerable<ItemTransaction> paid)
    {
        var after = buildings.EffectsOf(building);
        var items = after.ResourcesBeyond(before);
        guild.Inventory.Adjust(items);
        var change = BuffChange.Between(before, after);
        var news = new UpgradeGuildBuildingResponse
        {
            Building = building.ToParam(clock.Now), Item = { guild.TotalsOf(paid.Concat(items)) },
            RemovedBuffId = { change.Removed }, AddedBuffId = { change.Added },
        };
        roster.Push(guild, news, except: player.Id);
        return news;
    }
}
