using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Events;

namespace Kestrel.Tidewood.Server.Island;

/// <summary>What stands on the island, and what it does for the player: homes, workers, happiness, bonuses.</summary>
sealed class BuildingFeature(DesignData design, Clock clock, ProductionFeature productions) : Feature, IEventBuildings
{
    public override HookOrder Order => HookOrder.Island;

    public override IEnumerable<Id<BuffType>> Buffs(Player player) =>
        player.Island.Buildings.SelectMany(building => EffectsOf(building).EffectBuffs);

    public override void AddToGameState(Player player, PlayerGameStateResponse state) =>
        state.Building.Add(player.Island.Buildings.Select(building => building.ToParam(clock.Now)));

    public override void AddToVisitedState(Player player, OtherPlayerGameStateResponse state) =>
        state.Building.Add(player.Island.Buildings.Select(building => building.ToParam(clock.Now)));

    public IEnumerable<BuildingParam> EventBuildingsOf(Player player) => player.Island.Buildings
        .Where(building => design.Buildings[building.Type].RelatedEvent is not null)
        .Select(building => building.ToParam(clock.Now));

    public void AddStartBuildings(Player player, StartGround ground)
    {
        var added = ground.Buildings
            .Select(start => (Start: start, Building: Add(player, start.Building, ground.Ground))).ToList();

        // Homes come first, or the workshops would find nobody to employ.
        foreach (var (start, building) in added.OrderBy(each => TakesResources(each.Building)))
        {
            (building.X, building.Y, building.IsRotated) = (start.X, start.Y, start.Rotated);
            Activate(player, building, mayRefuse: false);
            if (start.Ready is { } recipe)
                productions.Finish(building, recipe);
        }

        bool TakesResources(Building building) => EffectsOf(building).EffectResources.Any(effect => effect.Amount < 0);
    }

    public Building Add(Player player, Id<BuildingType> type, Id<BuildingGroundType> ground)
    {
        var building = new Building { Id = ++player.Island.LastBuildingId, Type = type, Ground = ground };
        player.Island.Buildings.Add(building);
        return building;
    }

    /// <summary>Refuses to build one more than the player's level allows. Stored ones count.</summary>
    public void RequireRoomInGroup(Player player, BuildingType type)
    {
        var levels = design.Levels.Of(type.BuildingGroupId).ToDictionary(level => level.Id);
        long owned = player.Island.Buildings.Count(building => levels.ContainsKey(building.Type));
        foreach (var level in levels.Values)
            owned += player.Inventory.GetAmount(level.Item) + player.Inventory.GetAmount(level.StoredItem);
        if (owned >= design.BuildingGroups.Find(type.BuildingGroupId)?.GetMaxAmount(player.Profile.Level))
            throw new Refused(StatusCode.BuildingGroupLimitReached);
    }

    /// <summary>Applies the effects of a building that is placed finished, and starts its production.</summary>
    public BuffChange Activate(Player player, Building building, bool mayRefuse = true)
    {
        var change = ChangeEffects(player, new(), EffectsOf(building), mayRefuse);
        productions.StartConstant(player, building);
        return change;
    }

    /// <summary>Removes a building. Refuses if it is at work or its population is needed.</summary>
    public BuffChange Remove(Player player, Building building)
    {
        productions.Release(player, building);
        player.Island.Buildings.Remove(building);
        player.Report(new BuildingRemoved(design.Buildings[building.Type], building.Ground));
        return ChangeEffects(player, EffectsOf(building), new());
    }

    /// <summary>Pays what a demolition returns, and notes that its levels have paid their rewards.</summary>
    public void Demolish(Player player, BuildingType type)
    {
        if (!type.IsDestructible)
            throw new Refused(StatusCode.BuildingNotDestructible);
        player.Inventory.Adjust(type.DemolitionStates.Rewards);
        var demolished = player.Island.Demolished;
        for (var level = type; level != null; level = design.Levels.Before(level))
            demolished[level.Id] = demolished.GetValueOrDefault(level.Id) + 1;
    }

    /// <summary>Building again what was demolished earns nothing, or that could be done for ever.</summary>
    public void PayConstructionRewards(Player player, BuildingType type)
    {
        if (!player.Island.Demolished.ContainsKey(type.Id))
            player.Inventory.Earn(type.ConstructionStates.Rewards);
    }

    /// <summary>Nothing for a building that replaces a demolished one, which is then struck off.</summary>
    public void PayFinishRewards(Player player, BuildingType type)
    {
        var demolished = player.Island.Demolished;
        if (!demolished.Remove(type.Id, out var count))
            player.Inventory.Earn(type.FinishStates.Rewards);
        else if (count > 1)
            demolished[type.Id] = count - 1;
    }

    public BuildingEffects EffectsOf(Building building)
    {
        var type = design.Buildings[building.Type];
        return (building.Construction is null ? type.FinishStates : type.ConstructionStates).Effects;
    }

    /// <summary>Applies the difference in effect items, and returns the difference in buffs.</summary>
    /// <param name="mayRefuse">Whether to refuse taking items that aren't held, such as workers in use.</param>
    public BuffChange ChangeEffects(
        Player player, BuildingEffects before, BuildingEffects after, bool mayRefuse = true)
    {
        var changes = after.ResourcesBeyond(before);
        var taken = changes.Where(change => change.Amount < 0).Select(change => -change);
        if (mayRefuse && taken.MissingToPay(design, player.Inventory).Count > 0)
            throw new Refused(StatusCode.NotEnoughResources);
        player.Inventory.Adjust(changes);
        return BuffChange.Between(before, after);
    }
}

/// <summary>The bonuses that come and go with a change of a building.</summary>
readonly record struct BuffChange(IReadOnlyList<int> Removed, IReadOnlyList<int> Added)
{
    public static BuffChange Between(BuildingEffects before, BuildingEffects after) =>
        new(Beyond(before, after), Beyond(after, before));

    static List<int> Beyond(BuildingEffects some, BuildingEffects others)
    {
        var left = some.EffectBuffs.Select(buff => buff.Value).ToList();
        foreach (var buff in others.EffectBuffs)
            left.Remove(buff.Value);
        return left;
    }
}
