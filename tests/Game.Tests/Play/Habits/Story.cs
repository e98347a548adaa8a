/*
 * Plays the story quests. Act walks them in the service's order and deals with the first that is
 * new, completed or payable in full; if there is none, it taps a thing lying in the world. Opening
 * a quest goes by mouse first and falls back on the quest service. Wants works apart from Act: it
 * turns player.Tasks, which covers daily, seasonal and ship quests as well, into amounts that the
 * storage should hold. The class keeps no state, so progress is read anew from the services on
 * each call.
 */
using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Signs;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Quests.Book;
using Kestrel.Tidewood.Game.Quests.Scenery;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Listens to new quests, hands over goods, finds things, and takes the rewards.</summary>
sealed class Story : IHabit
{
    public bool Act(Islander player)
    {
        var quests = player.Get<IQuestService>().DefaultQuests;
        foreach (var quest in quests.GetAllQuests())
        {
            // Both states need the quest to be opened, to accept it or to take its reward. Either
            // way this ends the turn, even if the quest is still in the same state afterwards.
            if (quest.State is QuestStateType.InProgressNew or QuestStateType.Completed)
            {
                if (player.TryByHand("quest", () => TryOpenByHand(player, quest))) return true;
                // Reached when the mouse attempt failed, and also when TimesByHand is used up, as
                // TryByHand then answers false without trying.
                player.Do(() => quests.InteractWithQuestAsync(quest.QuestId, false, Vector2.Zero));
                return true;
            }
            var type = player.Design.Quests[new Id<StoryQuestType>(quest.QuestId)];
            // Payment looks at the whole stock, not at what lies beyond the savings: the savings
            // already contain these gifts, so CanPay would count them twice. A quest that can't be
            // paid yet doesn't block those after it.
            if (!type.IsGiveResourceQuest || !player.CanPayAtOnce(Goods(type, quest))) continue;
            player.Do(() => quests.TryCompleteTasksAndFinishQuestAsync(
                quest.QuestId, Vector2.Zero, () => Task.CompletedTask));
            return true;
        }
        return TryFindSomething(player);
    }

    /// <summary>
    /// A wish is a stock level, not an amount to add. Gifts need just what is left, since goods in
    /// the storage can be handed over. Collecting and earning count what comes in from now on, so
    /// the present stock is added: with 4 in store and 3 to go the wish is 7, and after one more
    /// arrives it is 5 + 2, still 7. For production, each run left counts with the portion of the
    /// recipe's first reward: 10 in store, 2 runs of 5, gives 20.
    /// </summary>
    public IEnumerable<ItemTransaction> Wants(Islander player)
    {
        foreach (var (task, left) in player.Tasks)
            if (task is { Kind: QuestTaskKind.GiveResource, Item: { } given }) yield return new(given, left);
            else if (task is { Kind: QuestTaskKind.CollectResource or QuestTaskKind.EarnResource, Item: { } made })
                yield return new(made, player.Has(made) + left);
            else if (task.Kind == QuestTaskKind.ReachThreshold)
                yield return new(Points(player, task), player.Has(Points(player, task)) + left);
            else if (Recipe(player, task)?.Reward is [var (good, portion), ..])
                yield return new(good, player.Has(good) + left * portion);
            else
                foreach (var crate in Shipping.CratesFor(player, task)) yield return crate;
    }

    static InventoryItemData Points(Islander player, QuestTask task) =>
        task.Subject(player.Design.ThresholdEvents)!.PointsType;

    /// <summary>
    /// A task may name its recipe or merely a building group. For a group the first recipe in the
    /// design that the player can make is taken, so the answer may change as the player gets on.
    /// Null sends Wants on to the shipping crates.
    /// </summary>
    static RecipeType? Recipe(Islander player, QuestTask task) => task.Kind switch
    {
        QuestTaskKind.StartProduction => task.Subject(player.Design.Recipes),
        QuestTaskKind.CollectProductionFromBuildingGroup or QuestTaskKind.StartProductionInBuildingGroup =>
            player.Design.Recipes.FirstOrDefault(recipe =>
                recipe.BuildingGroupId.Value == task.BalancingId!.Value.Id && player.CanMake(recipe)),
        _ => null,
    };

    /// <summary>
    /// What each task still lacks: a target of 10 with 4 given leaves 6. Tasks without an item drop
    /// out, and an empty result counts as payable.
    /// </summary>
    static IEnumerable<ItemTransaction> Goods(StoryQuestType type, QuestParam quest) =>
        from task in quest.Task
        let item = type.TryGetQuestTask(task.TaskId)?.Item
        where item is not null
        select new ItemTransaction(item.Value, task.TargetValue - task.CurrentValue);

    /// <summary>With whoever gives it, or else in the book.</summary>
    static bool TryOpenByHand(Islander player, QuestParam quest)
    {
        // Kept before the first click, because success is judged by comparing the state
        // afterwards.
        var before = quest.State;
        var givers = player.Get<Engine.Entities.World>().With<QuestGiverCharacter>().ToList();
        var giver = givers.FindIndex(figure => figure.Get<QuestGiverCharacter>().QuestId == quest.QuestId);
        if (giver >= 0)
        {
            // The sign can be clicked once it is on the screen, so the camera goes there first and
            // gets a second before the bounds of the sign are read.
            player.Get<IGameCamera>().Place(givers[giver].Get<WorldPosition>().Value);
            player.Hand.RunFor(1);
            player.Hand.ClickAt(givers[giver].Get<WorldSign>().Node.WindowBounds.Center);
            player.Hand.RunFor(2);
        }
        else if (player.Press(player.Hand.Find<QuestBookButton>()) && player.See<QuestBookDialog>() is not null)
        {
            player.Press(player.SeeRow<QuestCellView>(card => card.Item?.QuestId == quest.QuestId)?.Button);
            player.Hand.RunFor(1);
        }
        // Closes the dialog that the click has opened, so that the next deed starts from the bare
        // island.
        player.LookUp();
        // A quest that has left the list was finished, which counts as a success just like a
        // changed state.
        return !player.Get<IQuestService>().DefaultQuests.TryGetQuestParam(quest.QuestId, out var now)
            || now.State != before;
    }

    static bool TryFindSomething(Islander player)
    {
        // The query is read twice, and the tap has worked if it holds fewer things than before.
        // Otherwise Act answers false, and the habits after this one get their turn.
        var things = player.Get<Engine.Entities.World>().With<QuestTaskVisual>();
        if (things.First is not { } thing) return false;
        var before = things.Count;
        player.Island.FlyToAndTap(thing);
        player.Hand.RunFor(1);
        player.LookUp();
        return things.Count < before;
    }
}
