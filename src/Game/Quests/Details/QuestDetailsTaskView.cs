/*
 * Shows one task as an icon, its text, its progress and a "Show me" button. The parts are made
 * once, and SetTaskView decides which of them are active, so a row can be filled again with newer
 * data or another task. Pressing the button first closes the quest book and the details, then
 * starts the guidance for the task.
 */
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Quests.Book;
using Kestrel.Tidewood.Game.Quests.Story;
using Kestrel.Tidewood.Game.Services.Tracking;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Quests.Details;

/// <summary>Tells the "Show me" buttons of a page apart, for the tutorial.</summary>
public sealed record QuestTaskDisplayIndexData(int Index);

/// <summary>The row of one task.</summary>
sealed class QuestDetailsTaskView : Panel
{
    readonly IconView icon = new(size: 75);
    readonly Localizer description = new()
    {
        Grow = 1, Style = TextStyles.Body with { Size = 30, Align = TextAlign.Left },
    };
    readonly Localizer progress = new() { MaxLines = 1 };
    readonly Panel progressPlate;
    readonly QuestMark checkMark = QuestMark.Tick(60);

    /// <summary>Where the tick will be: an empty plate would look like a missing number.</summary>
    readonly Panel noProgressPlate = new()
    {
        Style = Plates.Groove, Width = 54, Height = 54, AlignY = Align.Center,
        Children = [new SignView(SignShape.Tick, Palette.Green, 33) { Opacity = .35f }],
    };

    readonly Button guidance;

    /// <summary>
    /// The index is the row's place on the page. It stays the same whichever task the row shows.
    /// </summary>
    public QuestDetailsTaskView(int index)
    {
        Style = Plates.Tab;
        Height = 108;
        Padding = new(18, 6);
        progressPlate = new()
        {
            MinWidth = 120, Height = 54, Padding = new(18, 0), AlignY = Align.Center, Children = [progress],
        };
        guidance = new()
        {
            Label = new Localizer("questBook.showMe"), Height = 66, AlignY = Align.Center, Padding = new(21, 6, 21, 12),
            Components =
            [
                new UiElementRegisterer(UiElementType.QuestGuidanceButton)
                {
                    Data = new QuestTaskDisplayIndexData(index),
                },
                new DialogButtonTrackingHandler(TrackingDialogSpecialCaseActionType.ShowMe),
            ],
        };
        Add(new Row
        {
            Spacing = 15, Children = [icon, description, progressPlate, noProgressPlate, checkMark, guidance],
        });
    }

    /// <summary>
    /// Sets each changeable part anew, so nothing of an earlier task is left in the row. Numbers
    /// and tick are independent: a finished task may show both, and its plate then turns green with
    /// a text style to match.
    /// </summary>
    public void SetTaskView(QuestDetailsViewData.TaskViewData task, int questId)
    {
        var isDone = task.ShouldShowCheckmark;
        icon.Icon = task.TaskIcon;
        description.Shows = task.Description;
        checkMark.Active = isDone;
        progressPlate.Active = task.ShouldShowProgressNumbers;
        progressPlate.Style = isDone ? Plates.Filling(Palette.Green) : Plates.Groove;
        progress.Style = isDone ? TextStyles.On(Palette.Green, 31) : TextStyles.Number;
        progress.Shows = LocalizerParams.CreateText(
            isDone ? "questBook.progressDone" : "questBook.progress", task.CurrentAmount, task.TargetAmount);
        // Stands in when there is neither number nor tick but the button is shown. An unfinished
        // task without numbers and without a button thus has just its icon and text.
        noProgressPlate.Active = !task.ShouldShowProgressNumbers && !isDone && task.ShowGuidanceButton;
        guidance.Active = task.ShowGuidanceButton;
        // Replaced at every update, so a press passes on the amount from the latest data.
        guidance.ActionAsync = () => OnGuidanceButtonPressedAsync(task, questId);
    }

    Task OnGuidanceButtonPressedAsync(QuestDetailsViewData.TaskViewData task, int questId)
    {
        // The service and the config are fetched before the dialog around this row is completed,
        // so nothing has to be looked up from a row that is on its way out.
        var utils = Get<IQuestTaskConfigUtils>();
        // A task that offers the button needs a config. The exclamation mark doesn't check for
        // one.
        var config = Get<IBalancingDataService>().Current.TryGetQuestTaskConfigData(task.QuestTaskBalancing)!;
        // The quest book is out of sight behind the details, so no identifier finds it.
        Get<IUiStackingService>().Views.OfType<QuestBookDialog>().FirstOrDefault()?.CompleteWithDefault();
        // The Guidance result lets whoever opened the details tell this from plain closing. If the
        // row isn't inside a scroller, this step is skipped and the guidance still plays.
        FindAbove<QuestDetailsScrollerDialog>()?.Complete(QuestDetailsDialogResult.Guidance);
        return utils.PlayTaskGuidanceAsync(questId, task.QuestTaskBalancing, config, task.CurrentAmount);
    }
}
