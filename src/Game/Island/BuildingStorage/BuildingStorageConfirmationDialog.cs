/*
 * Shows the building in its own skin and asks whether to put it away; the button only completes
 * with true, and BuildingStorageService does the storing while the dialog is still open.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.BuildingStorage;

/// <summary>Asks whether a building shall be put away.</summary>
sealed class BuildingStorageConfirmationDialog(Building building) : View<bool>
{
    protected override void OnCreated()
    {
        // Icon and wording belong to the storage the building would go into: a decoration storage
        // asks with shed.decoration.confirm, another with shed.production.confirm.
        var groups = Get<IBalancingDataService>().Current.InventoryGroups;
        var storage = groups[building.Type.StorageInventoryGroupId].BuildingStorage;
        var model = new BuildingModelLoader();
        model.LoadBuildingModel(building.Type, building.Skin);
        var text = new Localizer(storage.TextKey("confirm"), Get<IPlayerService>().IslandPlace(building.Ground));
        var confirm = new Button
        {
            Colors = Palette.Orange, Label = new Localizer("building.store"), Action = () => Complete(true),
            Components = [Shortcut.MainButton()],
        };
        Add(new StorageDialogFrame(storage.Icon, "shed.confirm.title", model, text, confirm));
    }
}
