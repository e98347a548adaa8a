/*
 * Leads a building into the storage in a fixed order: no reason to stay, room for it, the player's
 * consent, then the server call that the caller passes in. The first refusal ends the way with
 * false. ShowBuildingStorageFullAsync is the side path for a full storage and answers whether
 * another slot was bought. The service keeps no state of its own between calls.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Ui;
using Kestrel.Tidewood.Game.Progression.Research;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.BuildingStorage;

/// <summary>The questions on the way into the storage: whether the building may go, has room, and shall go.</summary>
sealed class BuildingStorageService : GameService, IBuildingStorageFullPrompt
{
    /// <summary>
    /// Why it can't leave the island now; null if it can. Nobody shall empty it first, only to hear that it is needed.
    /// </summary>
    public LocalizerParams? ReasonToStay(Entity building) =>
        building.IsIn(BuildingState.ConstructionOrUpgradeFinishedOrNot)
            ? building.BusyReason()
            : ReasonToKeep(building) ?? building.BusyReason();

    /// <param name="sendAsync">Asks the server, while the confirmation is still open.</param>
    public async Task<bool> StoreAsync(Entity building, Func<Task<bool>> sendAsync)
    {
        if (!building.TryGet<Building>(out var stored)) return false;
        if (ReasonToStay(building) is { } reason)
        {
            Get<IFloatingTextService>().ShowText(Get<IInputService>().PointerPosition, reason);
            return false;
        }
        // Asks about one unit in its stored form, since that is the item that takes up a place.
        var room = Get<IRequirementService>().PlayerInventory
            .InventoryItemsStorageSpaceAvailableCheck(new ItemTransaction(stored.Type.StoredItem, 1))
            .WithLimitReachedUnresolvableFloatingText("shed.limit");
        if (!await room.IsMetAsync()) return false;

        // Disposed only on leaving the method, which keeps the dialog open until sendAsync has
        // answered.
        await using var dialog = Get<IUiStackingService>().Open(new BuildingStorageConfirmationDialog(stored));
        // The building can vanish while the question is open, so it is checked after the answer
        // and before the server is asked.
        return await dialog.Instance.Result && building.Exists && await sendAsync();
    }

    public async Task<bool> ShowBuildingStorageFullAsync(ItemTransaction excessItem, BuildingStorageSettings storage)
    {
        if (storage.ResearchToExpandStorage is not { } research) return false;
        // With every level unlocked there is no slot left to sell, just as without a research.
        if (!Get<IResearchService>().TryGetNextResearchLevel(research, out var level)) return false;
        // The storage's own island comes first, then the building's, then the first ground. A
        // stored item carries the id of its building, hence the lookup among the buildings.
        var island = storage.IslandId ?? Design.Buildings[new Id<BuildingType>(excessItem.Item.Id)].IslandTypeId
            ?? Design.BuildingGrounds[0].Id;
        var dialog = new BuildingStorageFullDialog(Design.InventoryGroups[excessItem.Item.Group], island, level.Cost);
        return await Get<IUiStackingService>().AskAsync(dialog);
    }

    /// <summary>
    /// Storing takes away what the building provides, so the player must have that much to spare:
    /// if it provides 50 of a resource and only 30 are left, it has to stay.
    /// </summary>
    LocalizerParams? ReasonToKeep(Entity building)
    {
        var provided = building.Get<Building>().Type.FinishStates.Effects.EffectResources
            .Where(item => item.Amount > 0);
        // Only the first lacking resource is named. If none is lacking, nothing keeps the building
        // here.
        if (provided.MissingToPay(Design, Get<IPlayerInventoryService>()) is not [var needed, ..]) return null;
        return UnavailableReason.ReasonToKeep(Design, needed);
    }
}
