/*
 * Runs the tasks tab: it shows the rows of the selected category and keeps the sums on all
 * category tabs up to date. Enabling it, choosing a category and a SeasonQuestsUpdatedEvent all
 * end in UpdateQuestDisplay, which reads the quests anew. The rows of each category are kept in
 * cachedListData until the tab is disabled, so that later updates start from the order already
 * shown. Independently of this, CheckForFinalMilestone switches between the tasks and the closing
 * picture.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass.Ui.Tasks;

/// <summary>The tab with the tasks, by category. Past the last threshold it says that all is done.</summary>
sealed class SeasonPassTasksContent : UiNode
{
    readonly RunningSeason season;
    readonly RecyclingList<SeasonPassQuestCellViewData, SeasonPassQuestCellView> list =
        new() { Spacing = 12, Padding = 18 };

    /// <summary>
    /// The first one is selected at the start. Within a category the first quest type is the main
    /// one.
    /// </summary>
    readonly SeasonPassTaskCategoryItem[] categories =
    [
        new("sunrise", "season.daily", QuestType.DailySeasonQuest),
        new("calendar", "season.weekly", QuestType.WeeklySeasonQuest),
        new("trophy", "season.seasonal", QuestType.SeasonQuest, QuestType.EventSeasonQuest),
    ];

    /// <summary>The rows as they were last shown, so that none jumps while the tab is open.</summary>
    readonly Dictionary<SeasonPassTaskCategoryItem, List<SeasonPassQuestCellViewData>> cachedListData = [];

    readonly UiNode tasks, milestonesDone;
    SeasonPassTaskCategoryItem selected;

    public SeasonPassTasksContent(RunningSeason season)
    {
        this.season = season;
        var group = new ToggleGroup();
        foreach (var category in categories)
        {
            category.Group = group;
            // The category that is switched off reports too; ignoring it avoids filling the list
            // twice for one change.
            category.Changed = isOn =>
            {
                if (isOn) OnCategorySelected(category);
            };
        }

        // Set by hand because the toggle is switched on silently. The list itself is first filled
        // in OnEnabled.
        selected = categories[0];
        selected.SetSilently(true);
        tasks = Add(new Row
        {
            Spacing = 24,
            Children =
            [
                new Column { Width = 390, Spacing = 18, Children = categories },
                new Panel { Style = Plates.Tray, Grow = 1, Children = [list] },
            ],
        });
        milestonesDone = Add(new SeasonBackdrop(season.Type.Look.FreeBackground)
        {
            Children =
            [
                new Column
                {
                    Spacing = 18, Gather = Align.Center,
                    Children =
                    [
                        new IconView("trophy", 240),
                        new Localizer("season.allReached") { Style = TextStyles.On(Palette.Ink, 48) },
                        new Localizer("season.allReached.text") { Style = TextStyles.Heading },
                    ],
                },
            ],
        });
    }

    ISeasonPassQuestsImpl SeasonPass => Get<IQuestService>().SeasonalQuests;

    /// <summary>
    /// UpdateQuestDisplay must come before ShowTaskOfToast, which looks up the selected category's
    /// cached rows and would throw if there were none. The request comes last and isn't awaited, so
    /// the known tasks are on the screen at once.
    /// </summary>
    protected override void OnEnabled()
    {
        Listen<SeasonQuestsUpdatedEvent>(_ => UpdateQuestDisplay());
        Listen<SeasonFestivalQuestInfoNeededEvent>(_ => InBackground(RequestQuestInfoIfNeededAsync));
        Watch(Get<IPlayerInventoryService>().Held(season.Type.PointsType), _ => CheckForFinalMilestone());
        list.Scroll = 0;
        UpdateQuestDisplay();
        ShowTaskOfToast();
        InBackground(RequestQuestInfoIfNeededAsync);
    }

    /// <summary>
    /// The next opening then builds the rows from nothing, in a fresh order.
    /// </summary>
    protected override void OnDisabled() => cachedListData.Clear();

    async Task RequestQuestInfoIfNeededAsync()
    {
        try
        {
            await SeasonPass.RequestQuestInfoIfNeededAsync();
        }
        catch (Exception trouble) when (trouble.IsRequestFailure())
        {
            // Only a failed request ends here, and the rows already shown stay. Other exceptions
            // go on to the caller.
            Log.Warning<SeasonPassTasksContent>($"The season's tasks couldn't be refreshed: {trouble.Message}");
        }
    }

    void OnCategorySelected(SeasonPassTaskCategoryItem category)
    {
        selected = category;
        list.Scroll = 0;
        UpdateQuestDisplay();
    }

    /// <summary>
    /// A new factory each time, because it works with the quests and the clock as they are at this
    /// moment.
    /// </summary>
    void UpdateQuestDisplay()
    {
        var quests = SeasonPass.GetAllSeasonQuests();
        var factory = new SeasonFestivalQuestCellViewDataFactory(Get<IBalancingDataService>().Current,
            Get<IQuestTaskConfigUtils>(), season, quests, Get<ITimeService>().CurrentUtcTimestampInt);
        var types = selected.QuestTypes;
        // A copy, because the cached list is also the one the view holds as its Items; changing it
        // in place would alter rows that are still being shown.
        List<SeasonPassQuestCellViewData> rows = [.. cachedListData.GetValueOrDefault(selected, [])];
        // Asks for the key and not for rows: a category that was shown empty is also updated, not
        // filled for the first time.
        if (cachedListData.ContainsKey(selected))
            factory.UpdateExistingSeasonFestivalQuestCellViewData(rows, types[0], [.. types.Skip(1)]);
        else
            foreach (var type in types) factory.FillListWithSeasonFestivalQuestCellViewData(rows, type);
        list.Items = cachedListData[selected] = rows;
        // Every tab and not just the selected one, as the sums and badges of the others can change
        // as well.
        foreach (var category in categories) category.Show(quests);
    }

    void CheckForFinalMilestone()
    {
        milestonesDone.Active = SeasonPass.HasReachedLastThreshold();
        tasks.Active = !milestonesDone.Active;
    }

    void ShowTaskOfToast()
    {
        if (SeasonPass.NotificationData?.QuestParam is not { } quest) return;
        // Cleared at once, so the same toast doesn't move the list again at the next opening.
        SeasonPass.NotificationData = null;
        // Switching a category on runs OnCategorySelected, which caches its rows before the next
        // line reads them. If it was on already, OnEnabled has filled them.
        Array.Find(categories, category => category.QuestTypes.Contains(quest.Type))?.IsOn = true;
        // FindIndex gives -1 for a quest that has no row, and then the list stays where it is.
        if (cachedListData[selected].FindIndex(row => row.QuestData?.QuestId == quest.QuestId) is >= 0 and var index)
            _ = list.JumpToAsync(index);
    }
}
