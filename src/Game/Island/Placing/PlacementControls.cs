using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Ui.Input;

namespace Kestrel.Tidewood.Game.Island.Placing;

/// <summary>What can be done with the building in the hand, right above it.</summary>
sealed class PlacementControls : Row
{
    const float Diameter = 84;

    protected override void OnCreated()
    {
        var placement = Get<IBuildingPlacement>();
        Spacing = 15;
        Add(new SignButton(SignShape.Cross, Palette.Red, Diameter) { Action = placement.Cancel });
        Add(new SignButton(SignShape.Turn, Palette.Blue, Diameter)
        {
            Action = placement.Rotate, Components = [new Shortcut(BuildingInput.Turn)],
        });
        var confirm = Add(new SignButton(SignShape.Tick, Palette.Green, Diameter)
        {
            ActionAsync = placement.ConfirmAsync, Components = [new Shortcut(BuildingInput.SetDown)],
        });
        UntilOff(placement.Fits.Watch(fits => confirm.Tint = fits ? Tint.None : Tint.Grey));
    }
}
