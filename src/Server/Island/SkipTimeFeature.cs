/*
 * Shortens waits by rewriting the end time of a construction or production. Each command finds the
 * building, checks whether the wait may be skipped, takes the price or counts a free skip, and
 * lets EndAt set the new time. Nothing is completed or paid out here: the work merely counts as
 * over, and the usual commands finish or collect it. Where a building has both, construction comes
 * before production.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;

namespace Kestrel.Tidewood.Server.Island;

/// <summary>Ends a construction or production at once, for gems or for free.</summary>
sealed class SkipTimeFeature(DesignData design, Clock clock, Cashier cashier, Features features) : Feature
{
    [Command(CommandCode.SkipBuildingTime)]
    SkipBuildingTimeResponse Skip(Player player, SkipBuildingTimeRequest request)
    {
        // Ids from FirstId up belong to guild buildings, which the player's own island doesn't
        // hold, so they are passed on before the lookup.
        if (request.BuildingId >= IGuildBuildings.FirstId)
            return features.Get<IGuildBuildings>().Skip(player, request.BuildingId);

        var building = player.Island.Building(request.BuildingId);
        // RecipeOf is null during construction, and null doesn't match the pattern, so this
        // restricts productions only.
        if (RecipeOf(building) is { CanSkipProduction: false })
            throw new Refused(StatusCode.RecipeNotUsable);
        // The price follows from the time left. An idle building is refused by TimeLeft before
        // anything is paid.
        cashier.Pay(player, [new(design.Constants.HardCurrency, Prices.Skip(design, TimeLeft(building)))]);
        End(building);
        return new() { Building = building.ToParam(clock.Now) };
    }

    /// <summary>
    /// A few times, and up to a level: the one that was earned, whether or not the player has asked for it.
    /// </summary>
    [Command(CommandCode.FreeSkipBuildingTime)]
    FreeSkipBuildingTimeResponse SkipFree(Player player, FreeSkipBuildingTimeRequest request)
    {
        var building = player.Island.Building(request.BuildingId);
        if (EarnedLevel(player) > design.Constants.MaxFreeSkipPlayerLevel)
            throw new Refused(StatusCode.PlayerLevelTooHigh);
        if (RecipeOf(building) is { CanSkipProduction: false } or { HasConstantProduction: true })
            throw new Refused(StatusCode.RecipeNotUsable);
        // A skip is counted only if there is time left, so asking for finished work uses none up.
        // With a limit of 3, the third passes and the fourth is refused.
        if (TimeLeft(building) > 0 && ++player.Island.FreeSkips > design.Constants.MaxFreeSkips)
            throw new Refused(StatusCode.PlayerActionCounterLimitReached);
        End(building);
        return new() { Building = building.ToParam(clock.Now) };
    }

    [Command(CommandCode.SkipBuildingTimesCheat)]
    SkipBuildingTimesCheatResponse SkipAny(Player player, SkipBuildingTimesCheatRequest request)
    {
        var endTime = clock.EndAfter(request.RemainingTime);
        // Id 0 means all buildings that are busy. A single one that is idle passes through
        // unchanged.
        var buildings = request.BuildingId == 0
            ? player.Island.Buildings.FindAll(building => building is not { Construction: null, Production: null })
            : [player.Island.Building(request.BuildingId)];
        // Sets the time without comparing, so a wait can become longer as well as shorter.
        buildings.ForEach(building => EndAt(building, endTime));
        return new() { Building = { buildings.Select(building => building.ToParam(clock.Now)) } };
    }

    /// <summary>
    /// The highest level whose needed experience the player holds, or the profile's level if that
    /// is higher. If levels 2 and 3 need 100 and 250, a player with 180 has earned 2. The appended
    /// level also keeps Max from failing on an empty list.
    /// </summary>
    int EarnedLevel(Player player)
    {
        var held = player.Inventory.GetAmount(design.Constants.Experience);
        return design.PlayerLevels
            .Where(level => level.Needs(design.Constants.Experience) is > 0 and var needed && needed <= held)
            .Select(level => level.Level).Append(player.Profile.Level).Max();
    }

    /// <summary>Null unless it is producing.</summary>
    RecipeType? RecipeOf(Building building) =>
        building is { Construction: null, Production: { } run } ? design.Recipes[run.Recipe] : null;

    /// <summary>
    /// Zero or negative once the end has passed: an end of 1000 at time 940 leaves 60, at 1010 it
    /// gives -10.
    /// </summary>
    int TimeLeft(Building building) => -clock.Now + (building.Construction?.EndTime ?? building.Production?.EndTime
        ?? throw new Refused(StatusCode.BuildingIsIdle));

    /// <summary>The building keeps its timer: the player still has to see the work finished.</summary>
    void End(Building building)
    {
        // A wait that is over keeps its end time; moving it to now would lose the time a constant
        // production has built up since.
        if (TimeLeft(building) > 0)
            EndAt(building, clock.Now);
    }

    static void EndAt(Building building, int endTime)
    {
        if (building.Construction is { } construction)
            building.Construction = construction with { EndTime = endTime };
        else if (building.Production is { } run)
            building.Production = run with { EndTime = endTime };
    }
}
