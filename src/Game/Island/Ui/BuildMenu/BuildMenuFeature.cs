/*
 * Registers the services behind the build menu, its button in the HUD, and two scenes that show
 * the menu, one of them opened on the production tab.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

/// <summary>The menu from which buildings are constructed or taken out of storage.</summary>
sealed class BuildMenuFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new BuildingEntries());
        game.Service(new BuildingSeries());
        game.Service(new OpenTabs());
        var seen = game.Service(new BuildingSeenStatusService());
        // The seen buildings are fetched at the End step of the game state, through the same
        // instance that was registered above.
        game.GameState(GameStateStep.End, _ => seen.RetrieveSeenBuildingsFromServerStorage());
        game.Hud(HudPlace.BottomRight, 30, () => new BuildButton());
        game.Scene("build/menu", () => new ConstructionTabsContent());
        game.Scene("build/menu-work", () =>
            new ConstructionTabsContent { FirstTab = (int)BuildingCategory.Production });
    }
}
