/*
 * Offers one more slot when a building finds no room in its storage group. BuildingStorageService
 * opens it with the cost of the next research level, and the purchase unlocks that level. The
 * answer is whether the unlock succeeded.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Research;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.BuildingStorage;

/// <summary>A building doesn't fit: sells one more slot. Answers whether it was bought.</summary>
sealed class BuildingStorageFullDialog(
    InventoryGroupType group, Id<BuildingGroundType> island, IReadOnlyList<ItemTransaction> slotCosts) : View<bool>
{
    protected override void OnCreated()
    {
        var storage = group.BuildingStorage;
        // Counts the whole group, whichever island the buildings belong to.
        var stored = Get<IPlayerInventoryService>().GetAmount(group.Id);
        var description = storage.DescriptionKey == "" ? "shed.full.text" : storage.DescriptionKey;
        var text = new Localizer(description, Get<IPlayerService>().IslandPlace(island));
        var buy = new CostButton
        {
            Text = LocalizerParams.CreateText("shed.buy"), Costs = slotCosts,
            ActionAsync = PurchaseSlotAsync,
        };
        var icon = new IconView(storage.Icon, 168) { Align = Align.Center };
        var frame = Add(new StorageDialogFrame(storage.Icon, "shed.full.title", icon, text, buy));
        frame.Picture.Add(new Badge(new Localizer("build.owned", stored, stored)));
    }

    async Task PurchaseSlotAsync()
    {
        // Has a value here, because ShowBuildingStorageFullAsync returns before it opens the
        // dialog if the storage names no research.
        var research = group.BuildingStorage.ResearchToExpandStorage!.Value;
        // An unlock that isn't met completes with false, so the dialog doesn't stay for a second
        // try.
        Complete((await Get<IResearchService>().TryToUnlockResearchAsync(research)).IsMet());
    }
}
