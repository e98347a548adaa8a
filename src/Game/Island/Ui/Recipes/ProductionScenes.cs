/*
 * Registers gallery scenes that show the production panels in their different states. Each scene
 * is a function, so its nodes and its building are made only when it is called. The local
 * functions build on one another: For makes the building and hands it to a callback, while Recipes
 * and Running add the state that their panels need.
 */
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Ui.Work;
using Kestrel.Tidewood.Game.Ui.Dialogs;

namespace Kestrel.Tidewood.Game.Island.Ui.Recipes;

/// <summary>The panels, on made-up buildings, so that the gallery's world stays as it is.</summary>
static class ProductionScenes
{
    public static void AddTo(GameSetup game)
    {
        var design = game.Options.Design;
        game.Scene("production/field", () => Recipes("field-1"));
        game.Scene("production/bakery", () => Recipes("bakery-1"));
        game.Scene("production/kitchen", () => Recipes("kitchen-3"));
        // The view data is made by hand, without the factory, so the recipe keeps the design's own
        // production time.
        game.Scene("production/tooltip", () => For("field-1", building =>
            new RecipeTooltip(new(building, design.Recipes["wheat"], IsEnabled: true, IdleBuildingCount: 1))));
        game.Scene("production/running", () => Running("bakery-1", "bread"));
        game.Scene("production/rent", () => Running("house-1", "rent"));
        game.Scene("production/site", () => For("bakery-1", building =>
            new ConstructionProgressView(building.Set(BuildingState.Construction).Set(Timer()))));
        game.Scene("production/cancel", () => new ConfirmDialog("work.cancel"));

        // The factory gives no rows for a building that isn't idle, so the state is set before the
        // panel is made.
        UiNode Recipes(string type) =>
            For(type, building => new ProductionItemScrollerController(building.Set(BuildingState.Idle)));

        UiNode Running(string type, string recipe) => For(type, building => new RunningProductionContextMenu(
            building.Set(Timer()).Set(new ProductionData(design.Recipes[recipe], StackSize: 3, Ready: 0))));

        // Worked out from the current time on each call, so a scene opened later starts equally
        // far ahead.
        TimerData Timer() => new(600, game.Get<ITimeService>().CurrentUtcTimestampInt + 400);

        UiNode For(string type, Func<Entity, UiNode> create)
        {
            // The entity is tagged before it becomes a building, so it is never an untagged one in
            // the game's world.
            var building = game.Get<Engine.Entities.World>().Create().Set<Disabled>()
                .Set(new Building(0, design.Buildings[type], design.BuildingGrounds["home"].Id));
            return create(building);
        }
    }
}
