using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Island.Population;

/// <summary>How many people live on each island, and how many of them are free to work.</summary>
sealed class PopulationFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Hud(HudPlace.TopRight, 20, () => new PopulationHudDisplay());
        game.Scene("population/overview", () => new PopulationOverviewDialog());
        game.Scene("population/info", PopulationOverviewDialog.CreateInfoDialog);
    }
}
