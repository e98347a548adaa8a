/*
 * Plans what the player saves for and does nothing else: it sets Ingredients and Goal on the
 * player. Act renews both when a visit begins or the story's tasks change. FindIngredients breaks
 * the story's goods down into what goes into them. FindGoal chooses a building and then steps back
 * to whatever has to be built before it.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>
/// Keeps what goes into the goods of the story, and the goods for the next building that a quest asks for. If that
/// takes more people than are free, a home comes first; if it takes something that nobody makes yet, whatever makes
/// that does. Without such a quest it wants more of what most buildings lack.
/// </summary>
sealed class Saving : IHabit
{
    /// <summary>
    /// Bounds the way back from a goal to what it needs first. A home can need a maker and that one
    /// a home again, so the search might otherwise go round in circles.
    /// </summary>
    const int MostSteps = 5;

    List<QuestTask> tasks = [];
    int visit;

    /// <summary>Thinks it over in each visit, and whenever the story goes on.</summary>
    public bool Act(Islander player)
    {
        var open = player.StoryTasks.Select(open => open.Task).ToList();
        if (visit == player.Visits && open.SequenceEqual(tasks)) return false;
        (visit, tasks) = (player.Visits, open);
        player.Ingredients = [.. FindIngredients(player)];
        player.Goal = FindGoal(player);
        // False even after new plans, as nothing has been done in the game.
        return false;
    }

    static IEnumerable<ItemTransaction> FindIngredients(Islander player)
    {
        var needs = new Needs(player);
        // Goods in store count only towards giving. With 10 left and 4 in store, a task to give
        // lacks 6, while one to collect still lacks all 10.
        return
            from open in player.StoryTasks
            where open.Task is { Kind: QuestTaskKind.GiveResource or QuestTaskKind.CollectResource, Item: not null }
            let good = open.Task.Item!.Value
            let missing = open.Left - (open.Task.Kind == QuestTaskKind.GiveResource ? player.Has(good) : 0)
            where missing > 0
            from cost in needs.Ingredients(new(good, missing))
            select cost;
    }

    static BuildingType? FindGoal(Islander player)
    {
        // New buildings come before upgrades, and Find takes the first match, so a new building
        // wins where both would do.
        var next =
            (from ground in player.Get<IBuildingGroundService>().Owned
             from entry in Constructing.Wanted(player, ground.Type)
             select entry.Building).Concat(Upgrading.Candidates(player).Select(each => each.Next)).ToList();
        var made = player.Buildings.SelectMany(building => Products(player, building.Get<Building>().Type)).ToHashSet();
        var scarcest = FindScarcest();
        // In order: a building that a task asks for, a maker of a task's item that no building
        // makes yet, and a maker of the scarcest good.
        var goal = next.Find(building =>
            Constructing.IsAsked(player, building) || Upgrading.IsAsked(player, building))
            ?? FindMaker(player.Tasks.Select(open => open.Task.Item).OfType<InventoryItemData>())
            ?? next.Find(building => Products(player, building).Contains(scarcest));
        for (var step = 0; step < MostSteps && goal is not null && FindFirst(goal) is { } first; step++) goal = first;
        return goal;

        BuildingType? FindFirst(BuildingType building) =>
            FindHome(building) ?? FindMaker(building.ConstructionStates.Costs.Select(cost => cost.Item));

        BuildingType? FindHome(BuildingType building)
        {
            // What a building takes up is a negative effect; turned round, -4 becomes a price of 4
            // that can be checked against what is free.
            var taken = building.ConstructionStates.Effects.EffectResources
                .Where(effect => effect.Amount < 0).Select(effect => -effect);
            // Only a first level is checked for this. Among the homes that give the missing
            // resource, the one with the smallest sum of amounts wins, whatever the goods are.
            return building.BuildingLevel == 1
                && taken.MissingToPay(player.Design, player.Get<IPlayerFacts>()) is [var people, ..]
                    ? next.Where(home => home.FinishStates.Effects.EffectResources
                            .Any(effect => effect.Item == people.Item && effect.Amount > 0))
                        .MinBy(home => home.ConstructionStates.Costs.Sum(cost => cost.Amount))
                    : null;
        }

        // Goods that are made already drop out. If none remain, nothing matches and the result is
        // null.
        BuildingType? FindMaker(IEnumerable<InventoryItemData> goods)
        {
            var missing = goods.Where(good => !made.Contains(good)).ToList();
            return next.Find(building => Products(player, building).Any(missing.Contains));
        }

        // Counts how many costs lack a good, not by how much: a good that three buildings lack a
        // little of goes before one that a single building lacks 50 of.
        InventoryItemData FindScarcest() =>
            (from building in next
             from cost in building.ConstructionStates.Costs
             where cost.Item.Group == InventoryGroupType.Goods && player.Has(cost.Item) < cost.Amount
             group cost by cost.Item into lacking
             orderby lacking.Count() descending
             select lacking.Key).FirstOrDefault();
    }

    /// <summary>
    /// Recipes the player can't make yet don't count, so a building may stand and still not be a
    /// maker.
    /// </summary>
    static IEnumerable<InventoryItemData> Products(Islander player, BuildingType building) =>
        from recipe in player.Design.Levels.Recipes(building.Id)
        where player.CanMake(recipe)
        from reward in recipe.Reward
        select reward.Item;
}
