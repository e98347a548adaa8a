/*
 * Compares the player's running building sites with the amount of a build slot item in the
 * inventory, which is the number of builders. Sites are picked by the slot item of their ground,
 * so islands with different items don't share builders. The limit dialog calls back here to count
 * again while it is open.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Buildings;

namespace Kestrel.Tidewood.Game.Island.Builders;

/// <summary>Each building site keeps one builder busy. Every island has its own.</summary>
sealed class BuildersService : GameService, IConstructionLimitPrompt
{
    /// <summary>The soonest done first.</summary>
    public IEnumerable<Entity> Sites(InventoryItemData buildSlotItem) =>
        from building in Get<Engine.Entities.World>().With<Building>().With<TimerData>().Without<OtherPlayerOwnedTag>()
        where building.IsBuildingUnderConstruction && !building.Has<GuildBuildingTag>()
            && Design.BuildingGrounds[building.Get<Building>().Ground].BuildingSlots == buildSlotItem
        orderby building.Get<TimerData>().EndTimestamp
        select building;

    public long Count(InventoryItemData buildSlotItem) => Get<IPlayerInventoryService>().GetAmount(buildSlotItem);

    /// <summary>
    /// Needs strictly fewer sites than builders: 2 sites with 3 builders leave one free, 3 with 3
    /// none.
    /// </summary>
    public bool IsAnyFree(InventoryItemData buildSlotItem) => Sites(buildSlotItem).Count() < Count(buildSlotItem);

    /// <summary>
    /// The sites are copied into a list here, so the dialog shows those of this moment.
    /// </summary>
    public Task<bool> ShowConstructionLimitReachedAsync(InventoryItemData buildSlotItem) =>
        Get<IUiStackingService>()
            .AskAsync(new ConstructionLimitReachedDialog(buildSlotItem, [.. Sites(buildSlotItem)]));
}
