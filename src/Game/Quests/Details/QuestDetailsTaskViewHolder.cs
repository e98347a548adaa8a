/*
 * Keeps two sets of three places, task rows and goods, and shows one set depending on the kind of
 * quest. SetTaskViews fills the places and remembers the quest's id and the goods still wanted.
 * ShowWhatGivingDoes colours the give button from those goods and the inventory, and runs again on
 * each InventoryChangedEvent. A press on the button sends the remembered id and closes the dialog
 * once the quest is finished.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Quests.Conversations;
using Kestrel.Tidewood.Game.Quests.Story;
using Kestrel.Tidewood.Game.Ui.Buttons;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Quests.Details;

/// <summary>What a quest asks for: a row for each task, or its goods and the button that hands them over.</summary>
sealed class QuestDetailsTaskViewHolder : Panel
{
    const int Places = 3;

    readonly QuestDetailsTaskView[] rows =
        [.. Enumerable.Range(0, Places).Select(index => new QuestDetailsTaskView(index))];
    readonly QuestDetailsGoodsView[] goods =
        [.. Enumerable.Range(0, Places).Select(_ => new QuestDetailsGoodsView())];
    readonly Column taskList, giving;
    readonly Button give;
    /// <summary>
    /// Serves the colour of the button alone. The request itself names just the quest.
    /// </summary>
    IReadOnlyList<ItemTransaction> wanted = [];
    int questId;

    public QuestDetailsTaskViewHolder()
    {
        Style = Plates.Tray;
        Padding = 15;
        give = new()
        {
            Icon = "gift", Label = new Localizer("questBook.give"), MinWidth = 300,
            AlignX = Align.Center, ActionAsync = GiveResourcesAsync, Components = [Shortcut.MainButton()],
        };
        taskList = new() { Spacing = 12, Gather = Align.Center, Children = rows };
        giving = new()
        {
            Spacing = 24, Gather = Align.Center,
            Children = [new Row { Spacing = 36, Gather = Align.Center, Children = goods }, give],
        };
        Children = [taskList, giving];
    }

    public void SetTaskViews(
        int quest, IReadOnlyList<QuestDetailsViewData.TaskViewData> tasks, bool isGiveResourceQuest)
    {
        questId = quest;
        giving.Active = isGiveResourceQuest;
        taskList.Active = !isGiveResourceQuest;
        // More tasks than places are logged as an error, and the places keep their content instead
        // of showing a part of the quest.
        if (tasks.Count > Places)
        {
            Log.Error<QuestDetailsTaskViewHolder>(isGiveResourceQuest
                ? $"Quest Task View Data Length: {tasks.Count} is larger than Give Resource Task View Length: {Places}"
                : $"Quest Task View Data Length: {tasks.Count} is larger than Task View Length: {Places}");
            return;
        }
        // Runs over the places and not the tasks, so a refill with fewer tasks hides the rest:
        // with 2 tasks the third place goes inactive. Both sets are switched alike, as the column
        // around them decides which is seen.
        for (var i = 0; i < Places; i++)
        {
            var task = tasks.ElementAtOrDefault(i);
            rows[i].Active = goods[i].Active = task is not null;
            if (task is null) continue;
            if (!isGiveResourceQuest) rows[i].SetTaskView(task, quest);
            else if (task.QuestTaskBalancing.Item is { } item) goods[i].Setup(new(item, task.TargetAmount), task);
        }
        // Goods already handed over drop out: a task at 0 of 5 asks for 5, one at 5 of 5 for
        // nothing. For other kinds of quest the list is empty.
        wanted =
        [
            .. from task in tasks
               where isGiveResourceQuest && task.CurrentAmount < task.TargetAmount
               where task.QuestTaskBalancing.Item is not null
               select new ItemTransaction(task.QuestTaskBalancing.Item!.Value, task.TargetAmount),
        ];
        // A disabled panel leaves this to OnEnabled, which also catches up on the inventory.
        if (IsEnabled) ShowWhatGivingDoes();
    }

    protected override void OnEnabled()
    {
        Listen<InventoryChangedEvent>(_ => ShowWhatGivingDoes());
        ShowWhatGivingDoes();
    }

    /// <summary>What is missing can be bought first: that leads somewhere else.</summary>
    void ShowWhatGivingDoes()
    {
        var missing = wanted.MissingToPay(Get<IBalancingDataService>().Current, Get<IPlayerInventoryService>());
        // Green means that giving works at once, blue that something is missing.
        give.Colors = missing is [] ? Palette.Green : Palette.Blue;
    }

    Task GiveResourcesAsync()
    {
        var type = Get<IBalancingDataService>().Current.Quests[new Id<StoryQuestType>(questId)];
        var conversations = Get<IConversationService>();
        // Dialog, conversations and quest type are fetched before the request, because the local
        // function below uses them after it, when this panel may no longer be in place.
        var dialog = FindAbove<View>()!;
        var button = give.WindowBounds.Center;
        return Get<IPlayerRequests>().TryAsync(
            Get<IDefaultQuestImpl>().TryCompleteTasksAndFinishQuestAsync(
                questId, button, PlayOutroIfNeededAndCloseDialogAsync),
            button);

        // Handed to the quest service as a callback. The outro is played here only if neither the
        // conversation nor the finish is automatic.
        async Task PlayOutroIfNeededAndCloseDialogAsync()
        {
            // One that plays by itself, or with a finish that comes by itself, is over by now.
            if (type is { AutoTriggerOutroConversation: false, AutoCompleteQuestIfAllTasksAreFinished: false })
                await conversations.ShowConversationAsync(type.OutroConversation, dialog.CompleteWithDefault);
            // The conversation gets the same method as its callback, so this can be the second
            // call for one dialog.
            dialog.CompleteWithDefault();
        }
    }
}
