using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Island.Placing;

/// <summary>Builds the preview building, or takes it out of the storage.</summary>
sealed class ConstructButton(BuildingType building, float diameter)
    : SignButton(SignShape.Tick, Palette.Green, diameter)
{
    bool ShouldEnableDoubleTap => building.IsPremium;

    protected override void OnCreated()
    {
        base.OnCreated();
        Add(new UiElementRegisterer(UiElementType.ConfirmPlacementButton));
        // Like land, a premium building always takes a second press, whatever the settings say.
        if (ShouldEnableDoubleTap) Add(new DoubleTapBehavior(DoubleTapButtonType.Expansion));
    }
}
