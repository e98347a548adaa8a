/*
 * Hooks the population numbers into the UI: a HUD display at the top right that is shown only
 * while the Visiting flag isn't set, a bonus panel button that opens the overview, and two named
 * scenes that build the dialogs.
 */
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Ui.Bonuses;
using Kestrel.Tidewood.Game.Ui.Hud;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Population;

/// <summary>How many people live on each island, and how many of them are free to work.</summary>
sealed class PopulationFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Hud(HudPlace.TopRight, 20, () => new PopulationHudDisplay(),
            () => new TidewoodFlagCondition(game.Stage, FlagEquality.NotSet, TidewoodFlag.Visiting));
        // The dialog is made anew on each press, because it reads its numbers just once, when it
        // is created.
        game.BonusPanelButton("population", () => new Button
        {
            Icon = "farmer", Label = new Localizer("population.title"), Height = 72,
            ActionAsync = () => game.Get<IUiStackingService>().AskAsync(new PopulationOverviewDialog()),
        });
        game.Scene("population/overview", () => new PopulationOverviewDialog());
        game.Scene("population/info", PopulationOverviewDialog.CreateInfoDialog);
    }
}
