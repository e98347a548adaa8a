/*
 * Shows how far a cruise ship quest or a seasonal task has moved, and opens the matching dialog on
 * a click. Each handler passes its data to its display, which sets the title and icon and then
 * calls SetupProgressBar in the shared base class. That method puts bar and counter at the old
 * value, runs both to the new one in the background, and calls OnBarFilled at the end, where the
 * seasonal toast adds its flash.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Behaviours;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Events.CruiseShip;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Inbox.Toasts;

sealed class CruiseShipQuestFailedOrCompletedNotificationHandler(
    Toolbox tools, CruiseShipMissionInGameNotificationData data)
    : AInGameNotificationHandler<CruiseShipQuestFailedOrCompletedNotificationDisplay>(
        tools, InGameNotificationData.CruiseShip)
{
    /// <summary>
    /// Kept for the handler's whole life, so that a second click while the dialog is still being
    /// opened does not start another opening.
    /// </summary>
    readonly BackgroundTask opening = new();

    public override void OnNotificationClicked() =>
        opening.StartUnlessRunning(Get<ICruiseShipService>().OpenCruiseShipMissionDialogAsync);

    protected override void SetUpNotificationDisplay(CruiseShipQuestFailedOrCompletedNotificationDisplay display) =>
        display.SetData(data);
}

sealed class FinishedSeasonFestivalTaskInGameNotificationHandler(
    Toolbox tools, SeasonFestivalQuestNotificationData data)
    : AInGameNotificationHandler<FinishedSeasonFestivalTaskInGameNotificationDisplay>(
        tools, InGameNotificationData.SeasonTask)
{
    public override void OnNotificationClicked() =>
        Guard.InBackground(() => Get<IQuestService>().SeasonalQuests.OpenSeasonPassDialogAsync(data));

    protected override void SetUpNotificationDisplay(FinishedSeasonFestivalTaskInGameNotificationDisplay display) =>
        display.Setup(data);
}

sealed class CruiseShipQuestFailedOrCompletedNotificationDisplay : ATaskProgressNotificationDisplay
{
    public void SetData(CruiseShipMissionInGameNotificationData data)
    {
        // Completed alone counts as success; a quest in any other state gets the failure title,
        // the locked plate and the "no" icon.
        var isSuccess = data.QuestParam.State == QuestStateType.Completed;
        Title.Shows = LocalizerParams.CreateText(isSuccess ? "toasts.cruise.completed" : "toasts.cruise.failed");
        Icon.Icon = data.IconRef;
        PicturePlate.Style = isSuccess ? Plates.Stage : Plates.LockedStage;
        PicturePlate.Add(new IconView(isSuccess ? "yes" : "no", 39) { Align = Align.End });
        SetupProgressBar(data.StartingValue, data.EndValue, data.MaxValue);
    }
}

sealed class FinishedSeasonFestivalTaskInGameNotificationDisplay : ATaskProgressNotificationDisplay
{
    public void Setup(SeasonFestivalQuestNotificationData data)
    {
        Title.Shows = LocalizerParams.CreateText("toasts.seasonTask");
        Icon.Icon = data.IconRef;
        SetupProgressBar(data.StartingValue, data.EndValue, data.MaxValue);
    }

    /// <summary>
    /// The flash is created only now, so nothing of it is among the lines while the bar is still
    /// moving.
    /// </summary>
    protected override void OnBarFilled() => Lines.Add(new FlashTrigger()).StartFlashAnimation();
}

/// <summary>A toast whose bar and counter run from a task's old value to its new one.</summary>
abstract class ATaskProgressNotificationDisplay : AInGameNotificationDisplay
{
    /// <summary>
    /// With start 3, end 5 and max 10 the bar goes from 0.3 to 0.5 while the counter goes from 3 to
    /// 5, both against 10.
    /// </summary>
    protected void SetupProgressBar(long start, long end, long max)
    {
        var counter = new LocalizerNumberAnimator { Style = TextStyles.On(Palette.Orange, 24) };
        var bar = Lines.Add(new AnimatedLevelProgressBar { Margin = new(0, 6, 0, 0), Children = [counter] });
        // Bar and counter must stand at the old value before the background task starts, or they
        // would have nothing to run from.
        bar.SetValueWithoutAnimation(ShareOf(start));
        counter.SetTwoValuesWithoutAnimation(start, max);
        InBackground(async () =>
        {
            // Given its target before the bar is awaited, so that both move at the same time;
            // after the await the counter would start only when the bar had stopped.
            counter.SetProportionalValue(end, max);
            try
            {
                await bar.AnimateProgressAsync(new(1, 1, ShareOf(start), ShareOf(end)));
            }
            finally
            {
                // Being in the finally block, this also runs when the animation throws. A toast
                // that has been disabled by then is left alone.
                if (IsEnabled) OnBarFilled();
            }
        });

        // The cast comes before the division, since 3 / 10 in whole numbers would be 0. A max of
        // zero or less gives an empty bar instead of a division by zero.
        float ShareOf(long value) => max > 0 ? (float)value / max : 0;
    }

    /// <summary>
    /// Called when the animation ends, not only when the bar is full: a run from 3 to 5 of 10 calls
    /// it too.
    /// </summary>
    protected virtual void OnBarFilled() { }
}
