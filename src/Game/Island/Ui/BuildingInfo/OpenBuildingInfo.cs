/*
 * Adds a HUD button, with a key for it, that looks up a building when pressed and asks the info
 * dialog about it. If neither the selection nor the fallback yields a building, the press does
 * nothing. The dialog's data is made anew on each press.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Ui.Input;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;

/// <summary>Opens the info dialog for the selected building; without one, for the only building of a group.</summary>
sealed class OpenBuildingInfo(Id<BuildingGroupType>? fallback = null) : HudButton("book", "building.info")
{
    protected override void OnCreated()
    {
        ActionAsync = ExecuteAsync;
        Add(new Shortcut(BuildingInput.Info));
    }

    async Task ExecuteAsync()
    {
        if (Stage.Tools.TryGetSelectedBuildingEntity(fallback, out var building))
            await Get<IUiStackingService>().AskAsync(new BuildingInfoDialog(BuildingInfoData.Of(building)));
    }
}
