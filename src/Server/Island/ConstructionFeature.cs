/*
 * Runs the building work on a player's island, from the first level through upgrades to the
 * unveiling. Construct and Upgrade both go through Begin, which checks the conditions, takes the
 * payment and sets the building's Construction. That stays set after its time is over, until
 * Finish calls Complete to swap the effects of the work for those of the finished building.
 * BuildingFeature.EffectsOf picks between the two by whether Construction is null, so effects must
 * be read before and after that change.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Events;

namespace Kestrel.Tidewood.Server.Island;

/// <summary>Buildings are built, level by level.</summary>
sealed class ConstructionFeature(
    DesignData design, Clock clock, EventFeature events, BuildingFeature buildings, ProductionFeature productions,
    PlacementRules placement, Cashier cashier, RequirementChecker requirements, Features features) : Feature
{
    [Command(CommandCode.ConstructBuilding)]
    ConstructBuildingResponse Construct(Player player, ConstructBuildingRequest request)
    {
        if (design.Buildings.Find(new(request.BalancingId))
            is not { BuildingLevel: 1, IsGuildBuilding: false, IsPrize: false } type)
            throw new Refused(StatusCode.BuildingNotConstructible);
        // Must come before Add, since the new building would count itself: with a maximum of 3 and
        // 2 owned, it would find 3 and refuse.
        buildings.RequireRoomInGroup(player, type);

        var building = buildings.Add(player, type.Id, placement.GroundFor(player, type, request.BuildingGroundId));
        placement.Place(player, building, request.Grid);
        Begin(player, building, new(), type, request.MissingItem);
        // What takes no time, such as a path, stands at once and needs no unveiling.
        if (type.ConstructionTime == 0)
            Complete(player, building);
        // Compares nothing with what applies now, because Begin's own result would be out of date
        // once Complete has run for a building that takes no time.
        var change = BuffChange.Between(new(), buildings.EffectsOf(building));
        return new() { Building = building.ToParam(clock.Now), AddedBuffId = { change.Added } };
    }

    [Command(CommandCode.UpgradeBuilding)]
    UpgradeBuildingResponse Upgrade(Player player, UpgradeBuildingRequest request)
    {
        var building = player.Island.Building(request.BuildingId);
        var next = design.Levels.After(design.Buildings[building.Type])
            ?? throw new Refused(StatusCode.MaxLevelReached);
        productions.Release(player, building);
        // The present effects are read before Begin changes Type and Construction, on which they
        // depend.
        var change = Begin(player, building, buildings.EffectsOf(building), next, request.MissingItem);
        return new()
        {
            Building = building.ToParam(clock.Now),
            RemovedBuffId = { change.Removed },
            AddedBuffId = { change.Added },
        };
    }

    [Command(CommandCode.FinishBuilding)]
    FinishBuildingResponse Finish(Player player, FinishBuildingRequest request)
    {
        // Ids from FirstId upwards belong to guild buildings, which aren't looked up on the
        // player's island.
        if (request.BuildingId >= IGuildBuildings.FirstId)
            return features.Get<IGuildBuildings>().Finish(player, request.BuildingId);
        var building = player.Island.Building(request.BuildingId);
        if (building.Construction is not { } construction || !clock.IsOver(construction.EndTime))
            throw new Refused(StatusCode.ConstructionNotFinished);

        var change = Complete(player, building);
        return new()
        {
            Building = building.ToParam(clock.Now),
            RemovedBuffId = { change.Removed },
            AddedBuffId = { change.Added },
        };
    }

    /// <summary>Ends the work and gives what the finished building brings.</summary>
    BuffChange Complete(Player player, Building building)
    {
        var before = buildings.EffectsOf(building);
        building.Construction = null;
        // Never refuses, so a building whose time is over can be finished even if its effects take
        // items that the player lacks.
        var change = buildings.ChangeEffects(player, before, buildings.EffectsOf(building), mayRefuse: false);
        var type = design.Buildings[building.Type];
        buildings.PayFinishRewards(player, type);
        player.Report(new BuildingFinished(type, building.Ground));
        // Comes after Construction is cleared, when the building counts as finished.
        productions.StartConstant(player, building);
        return change;
    }

    /// <summary>Pays for the work and starts it.</summary>
    BuffChange Begin(
        Player player, Building building, BuildingEffects before, BuildingType type, IEnumerable<ItemParam> agreed)
    {
        var work = type.ConstructionStates;
        var ground = design.BuildingGrounds[building.Ground];
        // Work whose time is over holds no slot, even before it is unveiled, and neither does a
        // building without Construction, as a comparison with null is false. With 2 slots at time
        // 100, works ending at 90 and 500 count as 1, so another may start. Grounds that name the
        // same slot item share its slots.
        var underway = player.Island.Buildings.Count(other => other.Construction?.EndTime > clock.Now
            && design.BuildingGrounds[other.Ground].BuildingSlots == ground.BuildingSlots);
        if (underway >= player.Inventory.GetAmount(ground.BuildingSlots))
            throw new Refused(StatusCode.NoFreeBuildSlot);
        if (!events.IsRunning(type.RelatedEvent))
            throw new Refused(StatusCode.EventIsNotRunning);
        requirements.Require(player, work.Requirements);

        // Payment follows the checks for slots, event and requirements.
        cashier.Pay(player, work.Costs, agreed);
        // The building takes its new type when work starts, so EffectsOf reads the construction
        // effects of the level being built.
        building.Type = type.Id;
        building.Construction = new(type.ConstructionTime, clock.Now + type.ConstructionTime);
        buildings.PayConstructionRewards(player, type);
        return buildings.ChangeEffects(player, before, work.Effects);
    }
}
