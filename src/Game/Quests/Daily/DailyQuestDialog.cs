/*
 * Lists the daily quests beside a character and a countdown to the next reset. The constructor
 * lays out the nodes; OnEnabled subscribes to events, shows what is already known and then starts
 * new quests in the background. Each update event rebuilds all entries through
 * ShowDailyQuestEntries, and the expiry event empties the list and closes the view.
 */
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Quests.Characters;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.Daily;

/// <summary>The day's quests. Opening it starts them, and it closes when the day is over.</summary>
sealed class DailyQuestDialog : View<bool>
{
    readonly RecyclingList<DailyQuestCellViewData, DailyQuestCellView> list = new() { Spacing = 9, Padding = 15 };
    readonly ListRewardIndicatorHandler<DailyQuestCellViewData> rewardIndicator;
    readonly TimerDisplayHolder timer = new() { AlignX = Align.Center };
    readonly Localizer timerCaption = new("dailyQuest.newIn") { Style = TextStyles.Soft };

    public DailyQuestDialog()
    {
        rewardIndicator = new(list);
        // Tells the indicator which rows have a reward to collect. The list is read when the
        // function runs, so it has to hold the new items by then.
        rewardIndicator.Setup(indices => indices.AddRange(list.Items.Index()
            .Where(entry => entry.Item.QuestState == QuestStateType.Completed).Select(entry => entry.Index)));
        var carrier = new CharacterInstance(new CharacterAppearance(DailyQuestView.Carrier, CharacterEmotion.Happy))
        {
            Width = 300, Height = 450, Align = Align.Center,
        };
        Add(new DialogFrame
        {
            Icon = "calendar", Title = new Localizer("dailyQuest.title"), Width = 1620,
            Children =
            [
                new Row
                {
                    Spacing = 24, Height = 723,
                    Children =
                    [
                        new Column
                        {
                            // Without a height of its own, the stage grows into what the caption
                            // and the timer leave of the column.
                            Width = 330, Spacing = 12,
                            Children = [new CardStage(carrier) { Height = null, Grow = 1 }, timerCaption, timer],
                        },
                        new Panel { Style = Plates.Tray, Grow = 1, Children = [rewardIndicator] },
                    ],
                },
            ],
        });
    }

    /// <summary>The entry that is brought into sight once it is there.</summary>
    public int JumpToQuestId { get; set; }

    IDailyQuestImpl Quests => Get<IDailyQuestImpl>();

    /// <summary>
    /// The listeners are added before the quests are started, so that an update following from the
    /// start is not missed.
    /// </summary>
    protected override void OnEnabled()
    {
        Listen<DailyQuestsUpdatedEvent>(_ => ShowDailyQuestEntries());
        Listen<DailyQuestsExpiredEvent>(_ =>
        {
            // Leaves no quest of the old day to press while the view closes.
            list.Items = [];
            CompleteWithDefault();
        });
        var remaining = Quests.GetRemainingTimeUntilDailyQuestReset();
        // int.MaxValue means that no reset is ahead. Adding it to the current time would overflow,
        // so the sum is made only for a real remainder: at time 1000 with 600 left, the timer ends
        // at 1600.
        timerCaption.Active = remaining != int.MaxValue;
        timer.UpdateTimerDisplay(timerCaption.Active ? Get<ITimeService>().CurrentUtcTimestampInt + remaining : 0);
        ShowDailyQuestEntries();
        InBackground(Quests.StartDailyQuestsAsync);
    }

    void ShowDailyQuestEntries()
    {
        // An event can still arrive after the dialog has been completed.
        if (Ended.IsCompleted) return;
        var design = Get<IBalancingDataService>().Current;
        var entries = new DailyQuestCellViewDataFactory(design, Get<IQuestTaskConfigUtils>())
            .Create(Quests.GetActiveDailyQuests());
        list.Items = entries;
        // Comes after the new items are set, because the function given to Setup reads them.
        rewardIndicator.UpdateRewardCollectableIndicator();
        // FindIndex gives -1 for a quest that isn't there. The id is then kept, and the next
        // update tries again.
        if (entries.FindIndex(entry => entry.QuestId == JumpToQuestId) is not (>= 0 and var index)) return;
        // Cleared after the match, so later updates don't pull the list back while the player
        // scrolls.
        JumpToQuestId = 0;
        _ = list.JumpToAsync(index);
    }
}
