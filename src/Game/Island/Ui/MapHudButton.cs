using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.Island.Ui;

/// <summary>Lets go of the selected building and zooms out to the map.</summary>
sealed class MapHudButton : HudButton
{
    public MapHudButton() : base("map", "hud.map")
    {
        Components = [new UiElementRegisterer(UiElementType.MapHudButton)];
        Action = () =>
        {
            Get<IBuildingSelection>().UnselectBuildings();
            Get<IGameCamera>().SetZoom(float.MaxValue, ZoomMode.ZoomOutOnly);
        };
    }
}
