using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.Island.Ui.Input;
using Kestrel.Tidewood.Game.Island.Ui.Land;
using Kestrel.Tidewood.Game.Island.Ui.Selected;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Island.Ui;

/// <summary>All that the player sees and presses to build, produce and upgrade.</summary>
sealed class IslandUiFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.InputMap(BuildingInput.Map);
        game.Service(new BuildingOffers());
        game.Service(new BuildingSeries());
        var seen = game.Service(new SeenBuildings());
        game.GameState(GameStateStep.End, _ => seen.Load());
        game.Listen<PlayerLevelUpEvent>(_ => seen.Count());
        game.Hud(HudPlace.BottomRight, 30, () => new BuildButton());
        game.HudOverlay(() => new ModeBar());
        game.Scene("build/menu", () => new BuildDialog());
        game.Scene("build/land", () => new ExpansionDialog(game.Options.Design.BuildingGrounds["home"].Id, 42));
    }
}
