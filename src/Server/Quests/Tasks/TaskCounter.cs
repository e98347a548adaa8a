/*
 * Turns a fact into the amount by which it moves a task, chosen by the pair of task kind and fact.
 * A pair without an arm gives 0, so a new kind stands still until it gets an arm here or in
 * TaskReader. QuestProgress.Advance adds the result to the saved value and keeps it between 0 and
 * the task's amount. A value from TaskReader takes precedence over the count: CompleteDailyQuests
 * is read for a daily quest, but counted here for a quest of another type.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Events;
using Kestrel.Tidewood.Server.Fishing;
using Kestrel.Tidewood.Server.Inbox;
using Kestrel.Tidewood.Server.Island;
using Kestrel.Tidewood.Server.Profile;
using Kestrel.Tidewood.Server.Progression;
using Kestrel.Tidewood.Server.Shop;
using static Kestrel.Tidewood.Design.Quests.QuestTaskKind;

namespace Kestrel.Tidewood.Server.Quests.Tasks;

/// <summary>What a fact adds to a task that counts from the start of its quest.</summary>
sealed class TaskCounter(DesignData design)
{
    /// <summary>Negative for a cancelled production: starting and cancelling again and again gets nowhere.</summary>
    public long Count(QuestTask task, Fact fact) => (task.Kind, fact) switch
    {
        (StartProduction, ProductionStarted started) => One(task, started.Recipe.Id),
        (StartProduction, ProductionCancelled cancelled) => -One(task, cancelled.Recipe),
        (StartProductionInBuildingGroup, ProductionStarted started) => One(task, started.Building.BuildingGroupId),
        (StartProductionInBuildingGroup, ProductionCancelled cancelled) =>
            -One(task, cancelled.Building.BuildingGroupId),
        (CollectProductionFromBuildingGroup, ProductsCollected collected) =>
            One(task, collected.Building.BuildingGroupId),
        (CollectResource, ProductsCollected collected) => Sum(task, collected.Products),
        (EarnResource, ItemEarned earned) => Sum(task, [new(earned.Item, earned.Amount)]),
        (SpendResource, ItemSpent spent) => Sum(task, [new(spent.Item, spent.Amount)]),
        (SpendResource, ProductionCancelled cancelled) => -Sum(task, cancelled.Refund),
        (ConstructBuildingOfGroup, BuildingFinished { Building: { BuildingLevel: 1 } building }) =>
            One(task, building.BuildingGroupId),

        (FulfillOrder, OrderFulfilled order) => One(task, order.Board.Id),
        (FulfillCustomer, CustomerServed served) => One(task, served.Board.Id),
        (FulfillShipCrate, CrateFulfilled { Board.OrderBoardType: OrderBoardKind.Ship })
            or (FulfillPlaneCrate, CrateFulfilled { Board.OrderBoardType: OrderBoardKind.Plane })
            or (SendShips, VehicleSent { Board.OrderBoardType: OrderBoardKind.Ship })
            or (SendFullShips, VehicleSent { Board.OrderBoardType: OrderBoardKind.Ship, IsFull: true })
            or (SendPlanes, VehicleSent { Board.OrderBoardType: OrderBoardKind.Plane })
            or (HelpFulfillOrder, OrderHelpGiven) => 1,

        (UnlockResearch, ResearchLevelReached research) => One(task, research.Research),
        (ActivateRune, RuneActivated rune) => One(task, rune.Rune),
        (CatchFish, FishCaught caught) => One(task, caught.Fish.Id),
        (SellFishGroup, FishSold sold) => One(task, sold.Fish.FishGroupId ?? default),
        (GreetNpcs, NpcGreeted greeted) => One(task, greeted.Npc),
        (CollectSpawnItemFromSystem, SpawnItemCollected collected) => One(task, collected.System),
        (CollectSpawnItemFromSystemZone, SpawnItemCollected collected) when collected.ZoneId == task.Zone =>
            One(task, collected.System),
        (EarnPlayerTournamentPoints, TournamentPointsEarned earned) => earned.Points,
        (BuyOffer, OfferBought bought) => One(task, bought.Offer),
        (BuyDealsForResource, DealBought deal) when deal.PaidWith == (task.Item ?? deal.PaidWith) => 1,
        (CompleteDailyQuests or CompleteDailyQuestId, QuestFinished { Type: QuestType.DailyQuest } finished) =>
            One(task, new Id<DailyQuestType>(finished.Id)),
        (ChangePlayerName, PlayerRenamed) or (ChangeIslandName, IslandRenamed) or (TakeSurvey, SurveyTaken)
            or (ClaimGuildProjectReward, GuildProjectRewardClaimed)
            or (CompleteCruiseMissions, QuestFinished { Type: QuestType.CruiseShipQuest }) => 1,
        _ => 0,
    };

    /// <summary>
    /// A task that names no record accepts every subject. Otherwise only the numbers are compared,
    /// not what they number, so an arm must pass an id of the sort that the task's kind names: a
    /// task for 12 gets 1 from a subject 12 and 0 from 13. Cancelling negates this, so a value of 2
    /// falls to 1, while a value of 0 stays 0 through the clamp in Advance.
    /// </summary>
    static int One<T>(QuestTask task, Id<T> subject) =>
        task.BalancingId is not { } wanted || wanted.Id == subject.Value ? 1 : 0;

    /// <summary>
    /// Adds up only the items that concern the task: 3 of the wanted item and 5 of another give 3,
    /// and no match gives 0. A resource group on the task is tested before its item, so the item is
    /// ignored if both are set. For a cancelled production the refund is negated, which takes back
    /// what the spending had counted: a refund of 5 lowers a value of 8 to 3.
    /// </summary>
    long Sum(QuestTask task, IEnumerable<ItemTransaction> amounts) =>
        amounts.Where(amount => Concerns(task, amount.Item)).Sum(amount => amount.Amount);

    /// <summary>A task that names nothing counts all goods.</summary>
    bool Concerns(QuestTask task, InventoryItemData item) =>
        task.QuestTaskResourceGroupId is { } group
            ? design.Items.Find(item) is ResourceType resource && resource.ResourceGroup == group
            : task.Item is { } wanted ? item == wanted : item.Group == InventoryGroupType.Goods;
}
