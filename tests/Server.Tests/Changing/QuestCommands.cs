/*
 * Supplies the requests that start, advance and finish quests and daily quests. Before brings
 * quests into the needed state through ordinary requests, while the event quest is written
 * straight into the player's data. Talk can be finished as soon as it has been started, whereas
 * Give still has an open task, and several refusals rest on that contrast.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Quests.Tasks;
using static Kestrel.Tidewood.Protocol.StatusCode;
using static Kestrel.Tidewood.Server.Tests.QuestDesign;
using static Kestrel.Tidewood.Server.Tests.TestDesign;

namespace Kestrel.Tidewood.Server.Tests.Changing;

sealed class QuestCommands : ChangingCommands
{
    protected override DesignData Design => QuestDesign.Quests;

    protected override ChangingCommand[] Cases =>
    [
        new(Start(Talk)) { Refused = { { Start(Later), InvalidQuestId } } },
        new(Finish(Talk))
        {
            Before = [Start(Talk), Start(Give)],
            Refused =
            {
                { Finish(Give), QuestNotCompleted },
                { Finish(Talk, QuestType.DailyQuest), InvalidQuestId },
                { new FinishQuestRequest { QuestId = Give, Remove = true }, InvalidQuestType },
            },
        },
        new(new CompleteQuestTaskRequest { QuestId = Give, TaskId = { 1, 1 }, MissingItem = { Item(Wheat, 2) } })
        {
            // Without MissingItem the player lacks the wheat, so the same task gives
            // NotEnoughResources. Give has no task 2, and the task of Search is of a kind that
            // this request cannot finish.
            Refused =
            {
                { new CompleteQuestTaskRequest { QuestId = Give, TaskId = { 1 } }, NotEnoughResources },
                { new CompleteQuestTaskRequest { QuestId = Give, TaskId = { 2 } }, InvalidQuestTask },
                { new CompleteQuestTaskRequest { QuestId = Search, TaskId = { 1 } }, QuestTaskNotFinishable },
            },
        },
        new(Find(Search, 31))
        {
            Refused = { { Find(Search, 32), InvalidBitPosition }, { Find(Give, 0), QuestTaskNotFinishable } },
        },
        new(new StartDailyQuestsRequest()),
        new(new ProgressQuestTasksCheatRequest { QuestId = Give, TaskId = 1, RemainingProgress = 2 }),
        new(new SkipQuestTimesCheatRequest { QuestId = Give, RemainingTime = 0 }),
        Arranged(async scenario =>
        {
            // Plants a quest that is already completed, so that the reset has something to act on
            // without playing through the event.
            await scenario.Server.Inside(game =>
                game.Get<Players>()[1].Quests.Quests.Add(new() { Id = OfEvent, State = QuestStateType.Completed }));
            return new ResetEventQuestsCheatRequest { EventId = 1 };
        }),
        new(new RefreshDailyQuestsCheatRequest()) { Before = [new StartDailyQuestsRequest()] },
    ];

    /// <summary>
    /// Position is a bit index: 31 is the last bit of a 32-bit number and accepted, 32 is refused.
    /// </summary>
    static FindQuestItemRequest Find(int quest, int place) => new() { QuestId = quest, TaskId = 1, Position = place };
}
