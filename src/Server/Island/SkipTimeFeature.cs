using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;

namespace Kestrel.Tidewood.Server.Island;

/// <summary>Ends a construction or production at once, for gems or for free.</summary>
sealed class SkipTimeFeature(DesignData design, Clock clock, Cashier cashier) : Feature
{
    [Command(CommandCode.SkipBuildingTime)]
    SkipBuildingTimeResponse Skip(Player player, SkipBuildingTimeRequest request)
    {
        var building = player.Island.Building(request.BuildingId);
        if (building is { Construction: null, Production: { } run } && !design.Recipes[run.Recipe].CanSkipProduction)
            throw new Refused(StatusCode.RecipeNotUsable);
        cashier.Pay(player, [new(design.Constants.HardCurrency, Prices.Skip(design, TimeLeft(building)))]);
        End(building);
        return new() { Building = building.ToParam() };
    }

    /// <summary>Free up to a player level.</summary>
    [Command(CommandCode.FreeSkipBuildingTime)]
    FreeSkipBuildingTimeResponse SkipFree(Player player, FreeSkipBuildingTimeRequest request)
    {
        var building = player.Island.Building(request.BuildingId);
        if (player.Profile.Level > design.Constants.MaxFreeSkipPlayerLevel)
            throw new Refused(StatusCode.PlayerLevelTooHigh);
        End(building);
        return new() { Building = building.ToParam() };
    }

    [Command(CommandCode.SkipBuildingTimesCheat)]
    SkipBuildingTimesCheatResponse SkipAny(Player player, SkipBuildingTimesCheatRequest request)
    {
        if (request.RemainingTime < 0)
            throw new Refused(StatusCode.InvalidTimeAmount);
        var buildings = request.BuildingId == 0
            ? player.Island.Buildings.FindAll(building => building is not { Construction: null, Production: null })
            : [player.Island.Building(request.BuildingId)];
        buildings.ForEach(building => EndIn(building, request.RemainingTime));
        return new() { Building = { buildings.Select(building => building.ToParam()) } };
    }

    int TimeLeft(Building building) => -clock.Now + (building.Construction?.EndTime ?? building.Production?.EndTime
        ?? throw new Refused(StatusCode.BuildingIsIdle));

    /// <summary>The building keeps its timer: the player still has to see the work finished.</summary>
    void End(Building building)
    {
        if (TimeLeft(building) > 0)
            EndIn(building, 0);
    }

    void EndIn(Building building, int seconds)
    {
        if (building.Construction is { } construction)
            building.Construction = construction with { EndTime = clock.Now + seconds };
        else if (building.Production is { } run)
            building.Production = run with { EndTime = clock.Now + seconds };
    }
}
