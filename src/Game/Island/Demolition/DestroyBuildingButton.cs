/*
 * Serves both a selected building and edit mode, so it ends both before it asks with the
 * DemolitionDialog.
 */
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Island.Demolition;

/// <summary>Opens the demolition dialog for the selected or moved building, and leaves that mode.</summary>
sealed class DestroyBuildingButton(Entity building) : HudButton("pick", "building.demolish")
{
    protected override async Task RunAsync()
    {
        // The entity was handed over when the button was made and may be gone by the time it is
        // pressed.
        if (!building.Exists) return;
        var views = Get<IUiStackingService>();
        Get<IBuildingSelection>().UnselectBuildings();
        Get<IBuildingPlacement>().CancelEditMode();
        await views.AskAsync(new DemolitionDialog(new(building)));
    }
}
