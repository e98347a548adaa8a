/*
 * Leads the player through production: choosing a building and a recipe, fetching what is missing,
 * starting the work and collecting the goods. `ShowWorkAsync` picks the building and hands it to
 * `ShowRecipeAsync`, which shows the way to the start button or turns to `ShowMissingAsync` in
 * `ResourceHints` for an ingredient. That search can come back to `ShowRecipeAsync` for the
 * ingredient's own recipe, so the two classes call each other until the goods are there. They pass
 * the wanted item and amount along in the hint's `QuestGuidanceInput`.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Island.Ui.Recipes;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Lessons;
using Kestrel.Tidewood.Game.Tutorial.Steps;
using Kestrel.Tidewood.Game.Ui.Elements;

namespace Kestrel.Tidewood.Game.Tutorial.Hints;

/// <summary>Lead to a building's work, from the first press to the finished goods.</summary>
static class ProductionHints
{
    /// <summary>
    /// Both states together: work that runs and work that is done. Reaching either ends the way in
    /// `ShowRecipeAsync`, so a very short production that is already finished counts as started.
    /// </summary>
    const BuildingState AtWork = BuildingState.Production | BuildingState.Collectable;

    public static void AddTo(GameSetup game)
    {
        // An unknown recipe id, such as 0, leaves both group and recipe open, and whatever the
        // player can produce will do.
        game.QuestGuidance(Hint.Called("produce", hint => hint.Design.Recipes.Find(new(hint.TargetId)) is { } recipe
            ? hint.ShowWorkAsync(recipe.BuildingGroupId, recipe, portions: 1)
            : hint.ShowWorkAsync(null, null, portions: 1)));
        game.QuestGuidance(Hint.Called("work", hint => hint.ShowWorkAsync(new(hint.TargetId), null, portions: 1)));
        game.QuestGuidance(Hint.Called("collect", hint => hint.ShowCollectableAsync(
            hint.TargetId == 0 ? null : new Id<BuildingGroupType>(hint.TargetId))));
    }

    extension(GuidanceController hint)
    {
        /// <summary>From the building to the button that starts a recipe there. Its goods come first.</summary>
        /// <param name="portions">0 for as many as the player needs of its product.</param>
        public Task<bool> ShowRecipeAsync(Entity building, RecipeType recipe, int portions = 0)
        {
            var asked = hint.GetOrAddComponent<QuestGuidanceInput>();
            var production = hint.Get<IProductionService>();
            // Sizes the stack to the shortage, but only when the caller left it open and this
            // recipe makes the wanted item. With a `MaxStackSize` of 5, a need of 7 portions gives
            // 5, and a need of 0 gives 1. `Math.Clamp` throws if the maximum is below 1.
            if (portions == 0 && recipe.Reward.Any(made => made.Item == asked.Target))
                portions = Math.Clamp(
                    recipe.CountPortions(new(asked.Target, asked.TargetAmount)), 1, recipe.MaxStackSize);
            // What is missing is judged by the costs without an amount, while the cost passed on
            // covers all portions. Whoever can pay those costs but not the whole stack goes on,
            // and `StartButton` lowers the amount.
            if (hint.FindMissing(building, recipe) is { } missing)
                return hint.ShowMissingAsync(production.GetRecipeCosts(building, recipe, Math.Max(1, portions))
                    .First(cost => cost.Item == missing));
            var isPrepared = false;
            var group = recipe.BuildingGroupId;
            // The panel's selection is set before the way begins. `IsChosen` reads the recipe
            // back, so a player who picks another one is led to the right row again.
            production.SetLastSelectedRecipeGroupId(group, recipe.Group);
            production.SetLastSelectedRecipeId(group, recipe.Id);
            // A building that is gone also ends the way, or it would point at nothing.
            return hint.ShowWayAsync(
                until: () => !building.Exists || building.IsIn(AtWork),
                () => IsChosen() ? StartButton() : default,
                () => hint.Control<ProductionItemViewData>(
                    UiElementType.RecipeScrollerItem, row => row.Entity == building && row.Recipe.Id == recipe.Id),
                () => building);

            // It opens with the amount that is asked for. What the player chooses then is theirs.
            Signpost StartButton()
            {
                var start = hint.Control(UiElementType.StartProductionButton);
                // `isPrepared` lets the amount be set a single time, and not before the button is
                // there. Setting it on later calls would overwrite the player's own choice.
                if (!start.IsThere || isPrepared) return start;
                isPrepared = true;
                var affordable = ProductionStackSizeHelper.GetProducibleAmount(
                    portions, production.GetRecipeCosts(building, recipe), hint.Get<IPlayerInventoryService>());
                // 5 portions with goods for 3 sets 3; goods for none still sets 1. With 0 portions
                // the panel's own amount stays.
                if (portions > 0) hint.SetStackSizeAction(Math.Max(1, affordable));
                return start;
            }

            bool IsChosen() => hint.IsSelected(building)
                && production.TryGetLastSelectedRecipeId(group, out var chosen) && chosen == recipe.Id;
        }

        // Names just the first missing item, or null if nothing is missing. Further ones turn up
        // when the search runs again.
        InventoryItemData? FindMissing(Entity building, RecipeType recipe) =>
            hint.Get<IProductionService>().GetRecipeCosts(building, recipe)
                .MissingFrom(hint.Get<IPlayerInventoryService>()) is [var missing, ..] ? missing.Item : null;

        /// <summary>
        /// An idle building first, then one that only has to be emptied, and at last one to build. Nobody waits for a
        /// busy one while the goods for it are missing.
        /// </summary>
        /// <param name="portions">0 for as many as the panel proposes.</param>
        async Task<bool> ShowWorkAsync(Id<BuildingGroupType>? group, RecipeType? recipe, int portions = 0)
        {
            var levels = hint.Design.Levels;
            // Sorts by state first and by goods second. False comes before true, so of two idle
            // buildings the one with its ingredients at hand wins. The filter drops buildings
            // without a fitting recipe, which is why `RecipeIn(...)!` holds below.
            var makers = hint.Buildings.Where(building => (group is not { } wanted || building.IsOf(wanted))
                && RecipeIn(building) is not null).OrderBy(building => building.IsIn(BuildingState.Idle) ? 0
                    : building.IsIn(BuildingState.Collectable) ? 1 : 2)
                .ThenBy(building => Lacks(building, RecipeIn(building)!)).ToList();
            // With a known group the player is led to build one. The call repeats itself only if
            // such a building is then under construction, so a player who turns away isn't asked
            // again.
            if (makers is [])
                return group is { } missing
                    ? await hint.ShowBuildingSiteAsync(missing)
                        && hint.IsAnyBuildingOfGroupConstructingCondition(missing, out _)
                        && await hint.ShowWorkAsync(group, recipe, portions)
                    : hint.Tell("hints.notNow");
            var maker = makers[0];
            // An idle building may start, and so may a busy one that lacks goods, since fetching
            // them fills the wait. For the others `ShowBusyAsync` must succeed first.
            var mayStart = maker.IsIn(BuildingState.Idle)
                || (!maker.IsIn(BuildingState.Collectable) && Lacks(maker, RecipeIn(maker)!))
                || await hint.ShowBusyAsync(maker, BuildingState.Busy);
            // The building may have vanished during the wait. `RecipeIn` is asked anew, because
            // the stock may have changed and another recipe may fit better by now.
            return mayStart && maker.Exists && await hint.ShowRecipeAsync(maker, RecipeIn(maker)!, portions);

            // Prefers a recipe whose ingredients are at hand, otherwise takes the first one
            // offered. Null means that the building has nothing the player may start.
            RecipeType? RecipeIn(Entity building) => levels.Recipes(building.Get<Building>().Type.Id)
                .Where(offered => !offered.HasConstantProduction && (recipe is null || offered.Id == recipe.Id)
                    && offered.Requirements.AreMet(hint.Get<IPlayerFacts>()))
                .MinBy(offered => Lacks(building, offered));

            bool Lacks(Entity building, RecipeType offered) => hint.FindMissing(building, offered) is not null;
        }

        async Task<bool> ShowCollectableAsync(Id<BuildingGroupType>? group)
        {
            // Finished work comes before running work, since true sorts first in descending order.
            // Without a group only buildings that make goods count.
            var next = hint.Buildings.Where(building => building.IsIn(AtWork)
                    && (group is { } wanted ? building.IsOf(wanted) : MakesGoods(building)))
                .OrderByDescending(building => building.IsIn(BuildingState.Collectable)).FirstOrDefault();
            // Where a building counts, all that it has made counts once.
            return next.Exists
                ? await hint.ShowThingAsync(next)
                : await hint.ShowWorkAsync(group, null, portions: group is null ? 0 : 1);

            // Rent is no good.
            static bool MakesGoods(Entity building) => building.TryGet<ProductionData>(out var work)
                && work.Recipe.Reward.Any(made => made.Item.Group == InventoryGroupType.Goods);
        }
    }
}
