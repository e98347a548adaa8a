using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Tests.Island;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Unveils what is built, and picks up what is made.</summary>
sealed class Harvesting : IHabit
{
    /// <summary>Rent piles up until then, unless the day ends.</summary>
    const float FullEnough = .4f;

    public bool Act(Islander player)
    {
        var ready = player.Buildings.Where(building => IsReady(building, player.IsLeaving)).Cast<Entity?>()
            .FirstOrDefault();
        if (ready is not { } building) return false;
        if (player.ByHand("harvest")) player.Island.FlyToAndTap(building);
        player.Hand.RunFor(.3);
        player.LookUp();
        if (!IsReady(building, player.IsLeaving)) return true;
        // The tap went to something that stands in front of it.
        return building.IsBuildingReadyToUnveil
            ? player.Do(() => player.Get<IBuildingService>().FinishBuildingAsync(building))
            : player.Do(() => player.Get<IProductionService>().TryCollectProductAsync(building)).CanCollect;
    }

    static bool IsReady(Entity building, bool isLeaving) => building.Exists
        && (building.IsBuildingReadyToUnveil || building.IsBuildingReadyToCollect
            || (building.IsIn(BuildingState.ConstantProductionPartial)
                && building.Get<ProductionData>() is var (recipe, _, ready)
                && ready >= recipe.MaxStackSize * (isLeaving ? .1f : FullEnough)));
}
