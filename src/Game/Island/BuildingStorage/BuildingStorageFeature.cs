/*
 * Registers the two storage services, offers the store button on storable buildings in the normal
 * and the edit mode, and adds gallery scenes for the storage list and its dialogs. Both buttons
 * share one condition. The scenes make their dialogs straight from design data, without the checks
 * that BuildingStorageService runs first.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Buildings.Conditions;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.Island.Ui.Selected;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Island.BuildingStorage;

/// <summary>Buildings are put away in a shed with limited room, which can be enlarged.</summary>
sealed class BuildingStorageFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new BuildingStorageService());
        game.Service(new BuildingStorageEntries());
        game.BuildingButton(BuildingHudSide.Left, order: 30, IsStorable, building => new StoreBuildingButton(building));
        game.EditModeButton(order: 20, IsStorable, building => new StoreBuildingButton(building));
        AddScenes(game);

        // Looks the conditions up at each call, so they need not be registered yet when this
        // feature is added.
        bool IsStorable(Entity building) => game.Get<BuildingConditions>().IsStorable(building.Get<Building>().Type);
    }

    static void AddScenes(GameSetup game)
    {
        var design = game.Options.Design;
        var group = design.InventoryGroups[InventoryGroupType.StoredBuildings];
        var home = design.BuildingGrounds[0].Id;
        var windmill = design.Buildings["windmill-1"];
        game.Scene("shed/empty", () => new ConstructionTabsContent { FirstTab = int.MaxValue });
        game.Scene("shed/list", async () =>
        {
            // The statue goes in as a plain item, the other two in their stored form, so the scene
            // has both kinds of stock.
            ItemTransaction[] stored =
            [
                new(design.Buildings["statue-1"].Item, 1), new(windmill.StoredItem, 1),
                new(design.Buildings["boardwalk-1"].StoredItem, 1),
            ];
            // The list is composed from the inventory, so the items are asked for before the
            // content is made.
            await game.Get<INetworkService>()
                .SendNetworkMessageAsync(new AddItemsCheatRequest { Item = { stored.ToRepeatedItemParams() } });
            return new ConstructionTabsContent { FirstTab = int.MaxValue };
        });
        game.Scene("shed/confirm", () => new BuildingStorageConfirmationDialog(new(0, windmill, home)));
        game.Scene("shed/full", () => new BuildingStorageFullDialog(group, home, Slot().Cost));
        game.Scene("shed/slot", () =>
            new BuyExtraSlotDialog(new(group.BuildingStorage, home, Research().Id, Slot().Cost)));
        game.Scene("shed/slot-for-gems", () =>
        {
            var dialog = new SingleCostRewardConfirmationDialog();
            // The task ends only with the player's answer, so it isn't awaited: the scene would
            // otherwise wait for a dialog that it hasn't returned yet.
            _ = dialog.GetConfirmationResultAsync(
                new(design.Constants.HardCurrency, 10), 1, group.BuildingStorage.Icon,
                LocalizerParams.CreateText("shed.slot.title"));
            return dialog;
        });

        // Needs a storage that names a research to expand it. It is called only inside the scenes,
        // so adding the feature doesn't look it up.
        ResearchType Research() => design.Researches[group.BuildingStorage.ResearchToExpandStorage!.Value];

        // The first level, whatever the player has researched already.
        ResearchLevel Slot() => Research().ResearchLevel[0];
    }
}
