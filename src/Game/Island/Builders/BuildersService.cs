using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Buildings;

namespace Kestrel.Tidewood.Game.Island.Builders;

/// <summary>Each building site keeps one builder of its island busy.</summary>
sealed class BuildersService : GameService
{
    public long Count(Id<BuildingGroundType> ground) =>
        Get<IPlayerInventoryService>().Amount(Design.BuildingGrounds[ground].BuildingSlots);

    /// <summary>The soonest done first.</summary>
    public IEnumerable<Entity> SitesOn(Id<BuildingGroundType> ground) =>
        from building in Get<Engine.Entities.World>().With<Building>().With<TimerData>().Without<OtherPlayerOwnedTag>()
        where building.Get<Building>().Ground == ground && building.IsIn(BuildingState.ConstructionOrUpgrade)
        orderby building.Get<TimerData>().EndTimestamp
        select building;

    public bool IsAnyFree(Id<BuildingGroundType> ground) => SitesOn(ground).Count() < Count(ground);

    /// <summary>
    /// Whether somebody can build this. If all are busy, the player may wait for one, or help. What takes no time needs
    /// no builder.
    /// </summary>
    public async Task<bool> FindFreeAsync(BuildingType? building, Id<BuildingGroundType> ground) =>
        building is not { ConstructionTime: > 0 } || IsAnyFree(ground)
        || await Get<IUiStackingService>().AskAsync(new BuildersBusyDialog(ground));
}
