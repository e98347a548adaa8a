/*
 * Announces a finished daily quest by describing its task, and opens the daily quest dialog at
 * that quest when tapped. The handler fetches the design data and task texts at the moment of
 * showing and hands them to the display, which fills itself in Show.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Ui.Localization;
using SkiaSharp;

namespace Kestrel.Tidewood.Game.Inbox.Toasts;

sealed class DailyQuestFinishedNotificationHandler(Toolbox tools, DailyQuestType quest)
    : AInGameNotificationHandler<DailyQuestInGameNotificationDisplay>(tools, InGameNotificationData.DailyQuest)
{
    public override void OnNotificationClicked() =>
        Guard.InBackground(() => Get<IQuestService>().DailyQuests.OpenDailyQuestDialogAsync(quest.Id.Value));

    protected override void SetUpNotificationDisplay(DailyQuestInGameNotificationDisplay display) =>
        display.Show(Get<IBalancingDataService>().Current, Get<IQuestTaskConfigUtils>(), quest);
}

sealed class DailyQuestInGameNotificationDisplay : AInGameNotificationDisplay
{
    public DailyQuestInGameNotificationDisplay()
    {
        Title.Shows = LocalizerParams.CreateText("toasts.dailyQuest");
        Icon.Icon = "quests";
    }

    protected override string Sound => "complete";

    public void Show(DesignData design, IQuestTaskConfigUtils tasks, DailyQuestType quest)
    {
        // Only the first task is described. With no task or no config for it, the toast keeps the
        // general title and icon from the constructor.
        if (quest.Task is not [var task, ..] || design.TryGetQuestTaskConfigData(task) is not { } config) return;

        Text.Shows = tasks.GetTaskDescription(config, task);
        // The with expression copies the shared style, so other plates keep their colours.
        // SKColor.Parse throws on a malformed colour; the service then logs it and goes on to the
        // next toast.
        PicturePlate.Style = Plates.Stage with { Colors = SKColor.Parse(config.IconColor) };
        Icon.Icon = design.GetTaskIcon(task);
    }
}
