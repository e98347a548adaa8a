/*
 * Picks one building per call that is ready to be unveiled or collected from, and taps it. IsReady
 * serves twice: it finds the building, and after the tap it tells whether that worked. If it
 * didn't, Act asks the building or production service directly.
 */
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Unveils what is built, and picks up what is made.</summary>
sealed class Harvesting : IHabit
{
    /// <summary>Rent piles up until then, unless the day ends.</summary>
    const float FullEnough = .4f;

    public bool Act(Islander player)
    {
        // The cast lets FirstOrDefault answer null if nothing is ready.
        var ready = player.Buildings.Where(building => IsReady(player, building)).Cast<Entity?>()
            .FirstOrDefault();
        if (ready is not { } building) return false;
        if (player.TryByHand("harvest", () => TryTap(player, building))) return true;
        // The tap went to something that stands in front of it.
        return building.IsBuildingReadyToUnveil
            ? player.Do(() => player.Get<IBuildingService>().FinishBuildingAsync(building))
            : player.Do(() => player.Get<IProductionService>().TryCollectProductAsync(building)).CanCollect;
    }

    static bool TryTap(Islander player, Entity building)
    {
        player.Island.FlyToAndTap(building);
        player.Hand.RunFor(.3);
        player.LookUp();
        return !IsReady(player, building);
    }

    static bool IsReady(Islander player, Entity building)
    {
        if (!building.IsIn(BuildingState.Collectable | BuildingState.ConstructionOrUpgradeFinished)) return false;
        var (state, _, production) = BuildingActivity.Of(building.Get<BuildingParam>(), building.Get<Building>().Type,
            building.TryGet<ProductionData>(out var made) ? made.Recipe : null, player.Timestamp);
        // A finished state is enough by itself. Constant production has to reach a share of the
        // stack: of 50, that is 20 on a normal turn, but 5 once the player is leaving.
        return (state & BuildingState.AnyFinishedState) != 0 || (state == BuildingState.ConstantProductionPartial
            && production is var (recipe, _, ready)
            && ready >= recipe.MaxStackSize * (player.IsLeaving ? .1f : FullEnough));
    }
}
