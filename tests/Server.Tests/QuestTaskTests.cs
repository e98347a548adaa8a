/*
 * Checks what each kind of quest task counts and when. The large test makes one quest from each
 * row of Table, reports all Deeds to the player and compares the counters with the values in the
 * rows. The smaller tests go through real requests and cover production that is cancelled, deeds
 * done before a quest is open, and a building limit that is already reached. Any and Of build the
 * goals for the rows.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Events;
using Kestrel.Tidewood.Server.Fishing;
using Kestrel.Tidewood.Server.Inbox;
using Kestrel.Tidewood.Server.Island;
using Kestrel.Tidewood.Server.Profile;
using Kestrel.Tidewood.Server.Progression;
using Kestrel.Tidewood.Server.Quests;
using Kestrel.Tidewood.Server.Quests.Tasks;
using Kestrel.Tidewood.Server.Shop;
using static Kestrel.Tidewood.Design.Quests.QuestTaskKind;
using static Kestrel.Tidewood.Server.Tests.QuestDesign;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests;

public class QuestTaskTests
{
    /// <summary>
    /// The amount that goals from Any and Of ask for. It lies above every count that Deeds can
    /// produce, so no counter is cut off at its goal; only AutoComplete shows 99, because it is
    /// fulfilled at once.
    /// </summary>
    const int Far = 99;

    /// <summary>
    /// These must stand above Deeds, since static fields are initialised in the order of the text
    /// and Deeds would otherwise pick up nulls.
    /// </summary>
    static readonly OrderboardSlotType
        Stall = new() { Id = new(1) },
        Ship = new() { Id = new(2), OrderBoardType = OrderBoardKind.Ship },
        Plane = new() { Id = new(3), OrderBoardType = OrderBoardKind.Plane };

    /// <summary>All that the player does, once.</summary>
    static readonly Fact[] Deeds =
    [
        new ProductionStarted(Game.Buildings[2], Game.Recipes[1], Portions: 3),
        new ProductsCollected(Game.Buildings[2], Game.Recipes[1], [new(Loaf, 3), new(Wheat, 2), new(Experience, 9)]),
        new ItemEarned(Coins, 7), new ItemSpent(Coins, 4), new ItemAdjusted(Coins, 50),
        new BuildingFinished(Game.Buildings[2], new(Home)), new BuildingFinished(Game.Buildings[1], new(Home)),
        new OrderFulfilled(Stall), new OrderFulfilled(Ship), new CustomerServed(Stall), new OrderHelpGiven(),
        new CrateFulfilled(Ship), new CrateFulfilled(Ship), new CrateFulfilled(Plane),
        new VehicleSent(Ship, IsFull: false), new VehicleSent(Ship, IsFull: true), new VehicleSent(Plane, IsFull: true),
        new ResearchLevelReached(new(1), 1), new RuneActivated(new(1)), new NpcGreeted(new(1)),
        new FishCaught(new() { Id = new(1) }, 10), new FishSold(new() { FishGroupId = new(1) }, 10),
        new PlayerRenamed(), new IslandRenamed(new(Home)), new GuildProjectRewardClaimed(),
        new OfferBought(new(1)), new DealBought(Gems), new QuestFinished(QuestType.DailyQuest, 1),
        new TournamentPointsEarned(12),
        new SpawnItemCollected(new(1), ZoneId: 0), new SpawnItemCollected(new(1), ZoneId: 2), new SurveyTaken(new(1)),
    ];

    /// <summary>
    /// Each row pairs a goal with the count expected after Deeds, and many kinds appear twice, with
    /// a subject that matches and one that does not. CollectResource without an item gives 5, from
    /// 3 loaves and 2 wheat, leaving out the 9 experience. EarnResource gives 7 coins, because the
    /// adjustment by 50 is not earned. StartProduction gives 1 although three portions were
    /// started. CompleteQuests stays at 0, since the only QuestFinished fact is about a daily
    /// quest.
    /// </summary>
    static readonly (QuestGoal Goal, int Value)[] Table =
    [
        (Any(ReachPlayerLevel), 1), (Of(HaveExpansions, Home), 1), (Of(HaveAnyBuilding, Home), 2),
        (Of(HaveBuildingOfGroup, 2), 1), (Of(HaveBuildingLevelOfGroup, 1), 1), (Of(HaveHappiness, People), 3),
        (Of(HaveBuildingGround, Home), 1), (Of(HaveBuildingGround, 2), 0), (Any(JoinGuild), 0),
        (Any(CompleteQuests), 0), (Any(AutoComplete), Far), (Of(ReachThreshold, 1), 8), (Of(ReachThreshold, 2), 0),
        (Any(StartProduction), 1), (Of(StartProduction, Rent), 0), (Of(StartProductionInBuildingGroup, 2), 1),
        (Of(CollectProductionFromBuildingGroup, 2), 1), (Of(CollectProductionFromBuildingGroup, 1), 0),
        (Of(CollectResource, Loaf), 3), (Any(CollectResource), 5),
        (Of(EarnResource, Coins), 7), (Of(SpendResource, Coins), 4), (Of(GiveResource, Wheat), 0),
        (Of(ConstructBuildingOfGroup, 2), 1), (Of(ConstructBuildingOfGroup, 1), 0),
        (Any(FulfillOrder), 2), (Of(FulfillOrder, 1), 1), (Any(FulfillCustomer), 1), (Any(HelpFulfillOrder), 1),
        (Any(FulfillShipCrate), 2), (Any(FulfillPlaneCrate), 1),
        (Any(SendShips), 2), (Any(SendFullShips), 1), (Any(SendPlanes), 1),
        (Any(UnlockResearch), 1), (Any(ActivateRune), 1), (Of(GreetNpcs, 1), 1), (Of(GreetNpcs, 2), 0),
        (Of(CatchFish, 1), 1), (Of(CatchFish, 2), 0), (Of(SellFishGroup, 1), 1), (Of(SellFishGroup, 2), 0),
        (Any(ChangePlayerName), 1), (Any(ChangeIslandName), 1), (Any(ClaimGuildProjectReward), 1),
        (Any(BuyOffer), 1), (Of(BuyDealsForResource, Gems), 1), (Of(BuyDealsForResource, Coins), 0),
        (Any(CompleteDailyQuests), 1), (Of(CompleteDailyQuestId, 2), 0), (Any(EarnPlayerTournamentPoints), 12),
        (Of(CollectSpawnItemFromSystem, 1), 2), (Of(CollectSpawnItemFromSystemZone, 1), 1), (Any(TakeSurvey), 1),
        (Any(JoinSocial), 0),
    ];

    [Fact]
    public async Task Each_kind_of_task_counts_its_own_deeds_even_before_its_quest_is_started()
    {
        // Quest ids are the row's index plus one, so that the assertion can find the goal again at
        // QuestId - 1. A new row needs no other change unless its subject must exist in the
        // design.
        await using var server = await TestServer.Start(With(new()
        {
            Quests = [.. Table.Select((row, index) => Quest(index + 1, row.Goal))],
            Events = [new() { Id = new(1), ThresholdEventId = new(1) }],
            Researches = [new() { Id = new(1), ResearchLevel = [new(), new()] }],
        }));
        await using var client = await server.Join();

        // The event must be running before its points can be set, because Running is empty without
        // it. The 8 points are what the first ReachThreshold row expects.
        await client.Ask(new CreateEventCheatRequest { BalancingId = 1, StartTime = server.Now, Duration = 600 });
        await server.Inside(game => game.Get<Players>()[1].Get<EventState>().Running[0].Points = 8);

        // The deeds are reported before any quest is started, so counters that began only at the
        // start would stay at 0 here.
        await server.Inside(game => Array.ForEach(Deeds, game.Get<Players>()[1].Report));
        for (var id = 1; id <= Table.Length; id++) await client.Ask(Start(id));

        var quests = (await client.Ask(new QuestInfoRequest())).Quest;
        // Comparing the goals along with the values makes a failure name the kind of task. The
        // quests must also come back in the order of the table.
        Assert.Equal(Table, quests.Select(quest => (Table[quest.QuestId - 1].Goal, quest.Task[0].CurrentValue)));
    }

    [Fact]
    public async Task Starting_and_cancelling_production_gets_nowhere()
    {
        // Both goals are two bakes away: one bake counts as 1 start and spends 2 wheat. If
        // cancelling did not take the progress back, the second round would already reach 2 and 4.
        await using var server = await TestServer.Start(With(new()
        {
            Quests = [Quest(1, new(StartProduction, 2)), Quest(2, new(SpendResource, 4, Item: Wheat))],
        }));
        await using var client = await server.Join();
        await client.Ask(Start(1));
        await client.Ask(Start(2));

        for (var round = 0; round < 3; round++)
        {
            await client.Ask(Bake(1));
            await client.Ask(new CancelProductionRequest { BuildingId = FirstBakery });
        }
        // Only this bake is kept, which leaves the counters at 1 and 2.
        await client.Ask(Bake(1));

        Assert.Equal(
            [1, 2], (await client.Ask(new QuestInfoRequest())).Quest.Select(quest => quest.Task[0].CurrentValue));
    }

    [Fact]
    public async Task Names_and_answers_count_even_if_they_were_given_before_anybody_asked()
    {
        // Quests 2 to 4 wait for quest 1, so none of them is open while the player takes a name
        // and answers the survey.
        await using var server = await TestServer.Start(With(new()
        {
            Quests =
            [
                Quest(1, new(AutoComplete)),
                Quest(2, new(ChangePlayerName)) with { ActivationConditions = [new(1)] },
                Quest(3, new(ChangeIslandName)) with { ActivationConditions = [new(1)] },
                Quest(4, new(TakeSurvey)) with { ActivationConditions = [new(1)] },
            ],
            Events = [new() { Id = new(1), Kind = EventKind.TakeSurvey }],
        }));
        await using var client = await server.Join();
        await client.Ask(new ChangePlayerNameRequest { PlayerName = "Ada" });
        await client.Ask(new CreateEventCheatRequest { BalancingId = 1, StartTime = server.Now, Duration = 600 });
        var survey = (await client.Ask(new EventStateRequest())).Event.Single();
        await client.Ask(new MarkSurveyAsCompletedRequest { EventId = survey.EventId, BalancingId = 1 });
        await client.Ask(Start(1));
        await client.Ask(Finish(1));

        // The island was never renamed, so quest 3 stays in progress and shows that the other two
        // are not completed just by starting. The quest id is in both tuples only to name the
        // quest in a failure.
        foreach (var (quest, state) in new[]
        {
            (2, QuestStateType.Completed), (3, QuestStateType.InProgress), (4, QuestStateType.Completed),
        })
            Assert.Equal((quest, state), (quest, (await client.Ask(Start(quest))).Quest.State));
    }

    [Fact]
    public async Task Who_has_as_many_as_are_allowed_need_not_build_one_more()
    {
        // The group allows 1 building and the quest asks for 99 more, so building could never
        // fulfil it. The new player already owns the one allowed, and the quest is complete as
        // soon as it starts.
        await using var server = await TestServer.Start(With(new()
        {
            BuildingGroups = [new() { Id = new(1), MaxAmount = [new() { Amount = 1 }] }],
            Quests = [Quest(1, Of(ConstructBuildingOfGroup, 1))],
        }));
        await using var client = await server.Join();

        Assert.Equal(QuestStateType.Completed, (await client.Ask(Start(1))).Quest.State);
    }

    static QuestGoal Any(QuestTaskKind kind) => new(kind, Far);

    /// <summary>
    /// Use this only for kinds that have a SubjectList, as the null check is suppressed here. The
    /// subject is an id in that list.
    /// </summary>
    static QuestGoal Of(QuestTaskKind kind, int subject) => new(kind, Far, new(kind.SubjectList!, subject));

    static QuestGoal Of(QuestTaskKind kind, InventoryItemData item) => new(kind, Far, Item: item);
}
