/*
 * Registers the recipe factory as a service and then three panels, each with an order, a condition
 * and a function that makes it for the building. The recipe panel's condition asks the same
 * factory that later fills the panel, so both follow the same rules.
 */
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Ui.Selected;
using Kestrel.Tidewood.Game.Island.Ui.Work;

namespace Kestrel.Tidewood.Game.Island.Ui.Recipes;

/// <summary>The panels of a selected building that is being built, is at work, or could be.</summary>
sealed class ProductionUiFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var recipes = game.Service(new ProductionItemDataFactory());
        game.BuildingPanel(
            order: 10,
            building => building.IsIn(BuildingState.ConstructionOrUpgrade),
            building => new ConstructionProgressView(building));
        game.BuildingPanel(
            order: 15,
            building => building.IsBuildingProducing,
            building => new RunningProductionContextMenu(building));
        game.BuildingPanel(
            order: 20,
            OffersRecipes,
            building => new ProductionItemScrollerController(building));
        ProductionScenes.AddTo(game);

        // The rows are thrown away and only their number counts. An idle building whose first
        // recipe is locked still gives one row, so it gets the panel.
        bool OffersRecipes(Entity building)
        {
            List<ProductionItemViewData> rows = [];
            recipes.FillRegularProductionItemDataForSelectedBuilding(building, rows);
            return rows.Count > 0;
        }
    }
}
