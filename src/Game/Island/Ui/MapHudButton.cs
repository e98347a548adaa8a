using Kestrel.Tidewood.Game.Island.Overview;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Island.Ui;

/// <summary>Lets go of the selected building and zooms out to the map, with all islands in sight.</summary>
sealed class MapHudButton : HudButton
{
    public MapHudButton() : base("map", "hud.map")
    {
        Components = [new UiElementRegisterer(UiElementType.MapHudButton)];
        Action = () =>
        {
            Get<IBuildingSelection>().UnselectBuildings();
            Get<MapLand>().ShowAll();
        };
    }
}
