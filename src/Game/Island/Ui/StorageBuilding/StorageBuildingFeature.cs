/*
 * Offers the storage dialog from the storage building's HUD, and supplies the header that shows
 * the building. One instance is both feature and header service: AddTo registers it under
 * IStorageBuildingHeader, and CreateHeader makes a new header for each call. The HUD button drops
 * the selection before it opens the dialog.
 */
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Stores;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Ui.Selected;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Island.Ui.StorageBuilding;

/// <summary>Joins the storage building and the storage dialog.</summary>
sealed class StorageBuildingFeature : IFeature, IStorageBuildingHeader
{
    public void AddTo(GameSetup game)
    {
        game.Service<IStorageBuildingHeader>(this);
        // Hidden until a new storage building is unveiled; an upgrade does not hide it.
        game.BuildingButton(
            BuildingHudSide.Right, 15,
            building => StorageBuildingHeader.IsStorage(building, game.Options.Design)
                && !building.IsIn(BuildingState.Construction | BuildingState.ConstructionFinished),
            _ => new OpenStorageDialogButton());
    }

    public UiNode CreateHeader() => new StorageBuildingHeader();
}

/// <summary>On the selected storage building: lets go of it, and opens the dialog.</summary>
sealed class OpenStorageDialogButton : HudButton
{
    public OpenStorageDialogButton() : base("basket", "storage.open") => ActionAsync = ExecuteAsync;

    Task ExecuteAsync()
    {
        // Fetched before the selection is dropped, since that makes the HUD around this button
        // leave.
        var views = Get<IUiStackingService>();
        Get<IBuildingSelection>().UnselectBuildings();
        return views.AskAsync(new StorageDialog());
    }
}
