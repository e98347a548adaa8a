/*
 * Adds a button to the building HUD that starts moving the building, or says why it can't while
 * edit mode is locked.
 */
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Ui.Input;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Island.Ui.Selected;

sealed class BuildingHudEnterEditModeButton(Entity building) : HudButton("move", "building.move")
{
    protected override void OnCreated()
    {
        base.OnCreated();
        var editMode = Get<EditModeLock>();
        // Read once here, so an unlock shows only when the HUD makes a new button.
        IsAvailable = editMode.IsUnlocked;
        Refused = () => Get<IFloatingTextService>().ShowText(this, editMode.LockedText);
        Action = () => Get<IBuildingPlacement>().StartMovementOfBuilding(building);
        Add(new Shortcut(BuildingInput.Move));
        Add(new UiElementRegisterer(UiElementType.MoveBuildingButton));
    }
}
