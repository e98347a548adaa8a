/*
 * Registers the gallery scenes for the quest book, quest details, daily quests, the quiet view and
 * the quest models. The story scenes build their quests in memory from the design and let
 * DefaultQuestDataHandler turn them into view data, without passing them to QuestService. The
 * daily scene works on the sample world instead: it sends requests that progress real errands
 * before it opens the dialog.
 */
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Quests.Book;
using Kestrel.Tidewood.Game.Quests.Daily;
using Kestrel.Tidewood.Game.Quests.Details;
using Kestrel.Tidewood.Game.Quests.Scenery;
using Kestrel.Tidewood.Game.Quests.Story;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests;

/// <summary>
/// The gallery's scenes of quests. Those of the story show made-up progress, whatever the sample world has.
/// </summary>
static class QuestScenes
{
    public static void AddTo(GameSetup game)
    {
        game.Scene("quests/book", () => new QuestBookDialog(Cards));
        game.Scene("quests/book-empty", () => new QuestBookDialog(() => []));
        game.Scene("quests/details", () => Details("aProperQueue", "gustOfWind", "somethingThatTurns"));
        game.Scene("quests/details-give", () => Details("breakfast"));
        game.Scene("quests/daily", DailyAsync);
        game.Scene("quests/quiet", () => new QuietView());
        game.Scene("quests/models", () => new Grid
        {
            Width = 1500, Columns = 6,
            Children = [.. QuestModels.All.Keys.Select(key => new ModelView(key) { Width = 250, Height = 250 })],
        });

        // New quests get a copy of their card with LastLevel 2; the other cards stay as the
        // handler made them.
        List<QuestCellViewData> Cards() => game.Get<DefaultQuestDataHandler>().GetQuestCellViewData(
        [
            Sample("theLastFerry", QuestStateType.Completed),
            Sample("gustOfWind", QuestStateType.InProgressNew),
            Sample("theFirstLoaf", QuestStateType.InProgressNew, seconds: 8000),
            Sample("breakfast", QuestStateType.InProgress),
        ]).ConvertAll(card => card.QuestState == QuestStateType.InProgressNew ? card with { LastLevel = 2 } : card);

        // Only the first page is in progress and has an end time; those after it are new. A quest
        // for which the handler has no details comes back as null and is dropped by OfType, so
        // there can be fewer pages than names.
        QuestDetailsScrollerDialog Details(params string[] names) => new(
        [
            .. names.Select((name, page) => page == 0
                    ? Sample(name, QuestStateType.InProgress, seconds: 8000)
                    : Sample(name, QuestStateType.InProgressNew))
                .Select(game.Get<DefaultQuestDataHandler>().TryGetQuestDetailsViewData).OfType<QuestDetailsViewData>(),
        ]);

        // Zero seconds leaves EndTime at 0 instead of setting it to the present moment, while 8000
        // puts it 8000 seconds from now. Each task gets its place in the design, counted from 1,
        // as its id, and stands at 1 of its target.
        QuestParam Sample(string name, QuestStateType state, int seconds = 0)
        {
            var design = game.Options.Design;
            var quest = design.Quests[name];
            return new()
            {
                QuestId = quest.Id.Value,
                State = state,
                EndTime = seconds == 0 ? 0 : game.Get<ITimeService>().CurrentUtcTimestampInt + seconds,
                Task =
                {
                    quest.Task.Select((task, index) => new QuestTaskParam
                    {
                        TaskId = index + 1, CurrentValue = 1, TargetValue = task.TargetValue(design),
                    }),
                },
            };
        }

        async Task<UiNode> DailyAsync()
        {
            var daily = game.Get<IDailyQuestImpl>();
            var network = game.Get<INetworkService>();
            // The list is made before the requests go out, because they change the very states
            // that the filter looks at. Of five open errands the first is left alone, the next
            // three are taken and the last is left alone, too.
            var errands = daily.GetActiveDailyQuests().Where(quest => quest.State < QuestStateType.Completed)
                .Select(quest => quest.QuestId).Skip(1).Take(3).ToList();
            // The first two errands are left with nothing to do and the third with one step.
            foreach (var (index, id) in errands.Index())
                await network.SendNetworkMessageAsync(new ProgressQuestTasksCheatRequest
                {
                    QuestId = id, QuestType = QuestType.DailyQuest, RemainingProgress = index == 2 ? 1 : 0,
                });
            // Finishing one takes at least two, so that another with full progress remains to be
            // shown beside it.
            if (errands.Count > 1) await daily.FinishDailyQuestAsync(errands[0]);
            return new DailyQuestDialog();
        }
    }
}
