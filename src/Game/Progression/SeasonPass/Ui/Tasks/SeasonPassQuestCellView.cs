/*
 * Draws one row of the season pass's task list: a quest, or a locked slot with a countdown. The
 * constructor builds both faces once; Fill chooses between them by the row's data, and Show sets
 * the quest's face from its state. Update runs beside this and times how long a new quest has been
 * on the screen, then reports it as seen. The handlers of presses and tooltips read Item only when
 * they are used, so they follow whatever row the cell holds at that moment.
 */
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Quests;
using Kestrel.Tidewood.Game.Quests.Daily;
using Kestrel.Tidewood.Game.Services.Tracking;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression.SeasonPass.Ui.Tasks;

/// <summary>One task, or a slot that is still locked. A press takes the points of a completed task.</summary>
sealed class SeasonPassQuestCellView : ListCell<SeasonPassQuestCellViewData>, IUpdated
{
    /// <summary>Seconds from when a new task comes on the screen.</summary>
    const float MarkQuestAsSeenDelay = 1;

    readonly Panel plate = new() { Padding = new(24, 6, 24, 6), BlocksPointer = false };
    readonly IconView titleIcon = new(size: 84);
    readonly Panel titleIconPlate = new() { Style = Plates.Stage, Width = 114, Height = 114, AlignY = Align.Center };
    readonly Localizer description = new() { Style = TextStyles.Heading with { Align = TextAlign.Left }, MaxLines = 1 };
    readonly TimerDisplayHolder questTimer = new() { AlignY = Align.Center }, slotTimer = new() { WarnsFrom = 0 };
    readonly IconView info = new("info", 51), progressIcon = new("list", 54);
    readonly SignButton guidance = new(SignShape.Right, Palette.Blue, 63) { Align = Align.Center };
    /// <summary>
    /// The two ticks follow different data: titleCheckmark the TitleSideButtonType,
    /// progressCheckmark the Finished state.
    /// </summary>
    readonly TickBadge titleCheckmark = new(57) { Align = Align.Center }, progressCheckmark = new(33);
    readonly ProgressBar bar = new() { Height = 45, Seconds = 0 };
    /// <summary>
    /// Takes the bar's place behind the progress text once the quest is Completed or Finished.
    /// </summary>
    readonly Panel finishedPlate = new() { BlocksPointer = false };
    readonly Localizer progress = new() { MaxLines = 1, Margin = new(12, 0, 12, 3) };
    readonly ItemDisplay reward = new(size: 90) { Width = 126 };
    readonly AlertBadge notification = new(42) { AlignX = Align.Start, Margin = -9 };
    /// <summary>
    /// The quest's face. Fill shows either this or lockedSlot, so its handlers may count on
    /// QuestData as long as a row without SlotData has a quest.
    /// </summary>
    readonly PressArea task;
    readonly UiNode lockedSlot;

    /// <summary>The new quest that has come on the screen, and how long ago.</summary>
    (int QuestId, float Seconds) seen;

    public SeasonPassQuestCellView()
    {
        Height = 162;
        titleIconPlate.Add(titleIcon);
        // The text is made by a function and not here, because the cell has no Item yet while it
        // is being built.
        titleIconPlate.Add(new TooltipController(() => new TooltipWithDescription(Item.QuestData!.TitleParams)));
        info.Add(new TooltipController(() => new TooltipWithDescription(Item.QuestData!.InfoButtonParams)));
        guidance.Add(new DialogButtonTrackingHandler(TrackingDialogSpecialCaseActionType.ShowMe));
        guidance.Add(
            new TooltipController(() => new TooltipWithDescription(LocalizerParams.CreateText("questBook.showMe"))));
        guidance.ActionAsync = OnGuidanceButtonClickedAsync;
        var way = new Row
        {
            Spacing = 12, Height = 57,
            Children =
            [
                new UiNode { Width = 60, Children = [progressIcon, progressCheckmark] },
                new UiNode { Grow = 1, Children = [bar, finishedPlate, progress] },
                questTimer,
            ],
        };
        plate.Add(new Row
        {
            Spacing = 24,
            Children =
            [
                titleIconPlate,
                new Column { Grow = 1, Spacing = 12, Gather = Align.Center, Children = [description, way] },
                new UiNode { Width = 63, Children = [info, guidance, titleCheckmark] },
                reward,
            ],
        });
        // The badge sits beside the plate and not in it, so the grey tint and the plate's padding
        // are not set on it, yet it is hidden together with the task.
        task = Add(new PressArea { ActionAsync = OnCellViewButtonClickedAsync, Children = [plate, notification] });
        lockedSlot = Add(new Panel
        {
            Style = Plates.LockedCard,
            Children =
            [
                new Row
                {
                    Spacing = 18, Gather = Align.Center, Height = 72, AlignY = Align.Center,
                    Children =
                    [
                        new IconView("lock", 72), new Localizer("season.task.opensIn") { Style = TextStyles.Heading },
                        slotTimer,
                    ],
                },
            ],
        });
    }

    ISeasonPassQuestsImpl SeasonPass => Get<IQuestService>().SeasonalQuests;

    /// <summary>
    /// Counts only for a quest in the state InProgressNew. The time belongs to a quest id, so a
    /// cell that gets another quest starts again from zero.
    /// </summary>
    public void Update(float delta)
    {
        if (Item?.QuestData is not { QuestState: QuestStateType.InProgressNew, QuestId: var id } quest)
        {
            // Locked slots and quests in other states forget the count, so a later new quest can't
            // inherit it.
            seen = default;
            return;
        }

        var before = seen.QuestId == id ? seen.Seconds : 0;
        // The badge has to be fully visible only to start the count. Once some time has been
        // counted, it runs on even if the badge is scrolled partly out.
        if (before == 0 && !notification.IsFullyInsideScreen()) return;
        seen = (id, before + delta);
        // True only in the one update that crosses the delay, so a count sends one request. With
        // steps of .4 the time goes .4, .8, 1.2: the third step has .8 before and 1.2 after, and
        // reports; the fourth starts at 1.2 and doesn't.
        if (before < MarkQuestAsSeenDelay && seen.Seconds >= MarkQuestAsSeenDelay) MarkSeasonTaskAsSeen(quest);
    }

    /// <summary>
    /// Both ids are needed: a slot that opens goes from (3, null) to (3, 41), and so becomes
    /// another row although its slot is the same.
    /// </summary>
    protected override object IdentityOf(SeasonPassQuestCellViewData row) => (row.SlotId, row.QuestData?.QuestId);

    /// <summary>
    /// SlotData decides which face is seen. The hidden face keeps its former contents, which is why
    /// each is filled only when its data is there.
    /// </summary>
    protected override void Fill(SeasonPassQuestCellViewData row)
    {
        lockedSlot.Active = row.SlotData is not null;
        task.Active = !lockedSlot.Active;
        if (row.SlotData is { } slot) slotTimer.UpdateTimerDisplay(slot.SlotUnlockTimestamp);
        if (row.QuestData is { } quest) Show(quest);
    }

    /// <summary>
    /// Sets each part for both outcomes, on as well as off, because the cell may have shown a quest
    /// in another state before.
    /// </summary>
    void Show(SeasonPassQuestData quest)
    {
        var isFinished = quest.QuestState == QuestStateType.Finished;
        var isCompleted = quest.QuestState == QuestStateType.Completed;
        // Only a completed quest can be pressed, which keeps OnCellViewButtonClickedAsync from
        // asking for the points of an unfinished or already finished one.
        task.TakesPointer = isCompleted;
        plate.Style = isCompleted ? Plates.ChosenCard : Plates.Card;
        plate.Tint = isFinished ? Tint.Grey : Tint.None;
        notification.Active = quest.QuestState == QuestStateType.InProgressNew;
        titleIcon.Icon = quest.TitleIcon;
        description.Shows = quest.DescriptionParams;
        info.Active = quest.TitleSideButtonType == TitleSideButtonType.Info;
        guidance.Active = quest.TitleSideButtonType == TitleSideButtonType.Guidance;
        titleCheckmark.Active = quest.TitleSideButtonType == TitleSideButtonType.Checkmark;
        reward.Shows = quest.QuestReward;

        // Completed and Finished share the look without a bar. They differ in the plate: green
        // while the points wait to be taken, a groove once they are taken.
        bar.Active = !isFinished && !isCompleted;
        bar.Share = quest.TaskProgressPercent;
        finishedPlate.Active = !bar.Active;
        finishedPlate.Style = isFinished ? Plates.Groove : Plates.Button(Palette.Green);
        progress.Shows = quest.TaskProgressParams;
        progress.Style = TextStyles.On(bar.Active ? Palette.Orange : Palette.Green, 28);
        progressCheckmark.Active = isFinished;
        // A quest that is done hides its timer even if the data asks for one, as the end no longer
        // matters to it.
        questTimer.Active = quest.ShowQuestTimer && bar.Active;
        questTimer.UpdateTimerDisplay(quest.QuestEndTimestamp);
    }

    /// <summary>
    /// Runs in the background because Update can't wait for it.
    /// </summary>
    void MarkSeasonTaskAsSeen(SeasonPassQuestData quest) =>
        InBackground(() => SeasonPass.StartSeasonFestivalQuestAsync(quest.QuestId, quest.QuestType));

    /// <summary>
    /// The function is handed to the service, which decides when it runs; the cell only supplies
    /// the sound, the bounce of the reward and a wait of .3 seconds, as long as the bounce.
    /// </summary>
    Task OnCellViewButtonClickedAsync() => SeasonPass.FinishSeasonQuestAsync(Item.QuestData!.QuestId, () =>
    {
        Get<IAudioService>().Play("success");
        Tween.PunchScale(reward, new(.4f), .3f);

        // Not the tween's end: the points are taken even if the dialog closes meanwhile.
        return Stage.Loop.Delay(.3);
    });

    Task OnGuidanceButtonClickedAsync()
    {
        // Both are read before the dialogs are closed, because this cell stands in one of them and
        // shouldn't be asked for its Item or a service afterwards.
        var (seasonPass, questId) = (SeasonPass, Item.QuestData!.QuestId);
        Get<IUiStackingService>().ForceClose(UiStackingCategory.Dialog);
        return seasonPass.PlayGuidanceForQuestAsync(questId);
    }
}
