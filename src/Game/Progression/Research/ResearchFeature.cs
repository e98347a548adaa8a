/*
 * Registers research with the game: a service that is filled at login and by level-up answers, the
 * library's model, and the dialog of the research building. It also adds scenes that open the
 * dialog, a chosen book or the overview directly.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.Research;

/// <summary>The library's books make the island better for good.</summary>
sealed class ResearchFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var research = game.Service(new ResearchService());
        game.AtLogin("loading.research", research.RequestResearchInfoAsync);
        // The answer's categories replace the whole held list and aren't merged into it.
        game.Received<PlayerLevelUpResponse>(answer => research.SetResearchCategoryParams(answer.Category));

        game.Model("library", LibraryModel.Build);
        game.BuildingDialog("research", _ => game.Get<IUiStackingService>().AskAsync(new ResearchDialog()));

        var design = game.Options.Design;
        game.Scene("research/shelves", () => new ResearchDialog());
        game.Scene("research/book", () => OpenAt("furrows-1"));
        game.Scene("research/locked-book", () => OpenAt("saws-1"));
        // Each research counts as level 2 here, so the scene doesn't depend on the player's
        // progress.
        game.Scene("research/overview", () => new ResearchOverviewPopUp([.. ResearchOverview.Lines(design, _ => 2)]));
        game.Scene("research/overview empty", () => new ResearchOverviewPopUp([]));

        ResearchDialog OpenAt(string name)
        {
            var dialog = new ResearchDialog();
            Guard.InBackground(async () =>
            {
                // The dialog is returned before its books exist, so the press waits in the
                // background until the named book has been found.
                await game.Stage.Loop.Until(() => Find() is not null);
                await Find()!.PressAsync();
            });
            return dialog;

            ResearchBookView? Find() =>
                dialog.All<ResearchBookView>().FirstOrDefault(book => book.Research?.Name == name);
        }
    }
}
