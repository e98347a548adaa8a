/*
 * Supplies the quest tests with a small game design and with short ways to build quests and
 * requests. Quests is built once and shared, so a test that needs other quests passes its own list
 * to With and uses Quest for the entries. Start, Finish and QuestOf then drive and read those
 * quests through a client.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Protocol;
using static Kestrel.Tidewood.Design.Quests.QuestTaskKind;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests;

static class QuestDesign
{
    public const int Talk = 1, Give = 2, Search = 3, Later = 4, OfEvent = 5, Main = 11, Errand = 12;

    /// <summary>
    /// Three quests that are open, one that follows the talk, and a day with a main quest and an errand.
    /// </summary>
    public static DesignData Quests { get; } = With(
        new()
        {
            Quests =
            [
                Quest(Talk, new(AutoComplete)),
                Quest(Give, new(GiveResource, 12, Item: Wheat)),
                Quest(Search, new(FindItem, BalancingId: new("questTaskConfigs", 1))),
                Quest(Later, new(EarnResource, 5, Item: Coins)) with { ActivationConditions = [new(Talk)] },
                Quest(OfEvent, new(AutoComplete)) with { EventId = new(1) },
            ],
            Events = [new() { Id = new(1) }],
            QuestTaskConfigs =
                [new() { Id = new(1), QuestTaskVisual = [.. Enumerable.Repeat(new QuestTaskVisualItem(), 32)] }],
            DailyQuests = [Daily(Main, new(CompleteDailyQuests)), Daily(Errand, new(StartProduction))],
        },
        start: Game.Start with { Features = [FeatureUnlockType.DailyQuests] });

    /// <summary>
    /// The quest has a single task and pays one gem, so a payout shows as a rise of exactly 1.
    /// </summary>
    public static StoryQuestType Quest(int id, QuestGoal goal) =>
        new() { Id = new(id), Task = [new() { Goal = goal }], Reward = [new(Gems, 1)] };

    public static StartQuestRequest Start(int id) => new() { QuestId = id };

    public static FinishQuestRequest Finish(int id, QuestType type = default) => new()
    {
        QuestId = id, QuestType = type,
    };

    /// <summary>
    /// Gives null if the player's list lacks the quest, and throws if the list holds the id twice.
    /// </summary>
    public static async Task<QuestParam?> QuestOf(this TestClient client, int id) =>
        (await client.Ask(new QuestInfoRequest())).Quest.SingleOrDefault(quest => quest.QuestId == id);

    /// <summary>
    /// The id doubles as the task type, which keeps the main quest and the errand of different
    /// types.
    /// </summary>
    static DailyQuestType Daily(int id, QuestGoal goal) =>
        new() { Id = new(id), TaskType = id, Task = [new() { Goal = goal }], Reward = [new(Gems, 1)] };
}
