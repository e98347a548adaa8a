/*
 * Shows a daily quest as a row in a scrolling list and lets the player collect it or ask for
 * guidance. The constructor builds the nodes once, and Fill sets them for whichever quest the cell
 * is given. Fill therefore has to set each state-dependent property in both directions, or a
 * reused cell would keep traits of the quest before. Press and tooltip handlers read Item when
 * they run, so they act on the current quest.
 */
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Quests.Book;
using Kestrel.Tidewood.Game.Services.Tracking;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.Ui.Tooltips;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.Daily;

/// <summary>One daily quest: what to do, how far it is, and what it brings. A press collects a completed one.</summary>
sealed class DailyQuestCellView : ListCell<DailyQuestCellViewData>
{
    static readonly PlateStyle Special = Plates.Tab with
    {
        Colors = new Gradient(Palette.Cream.Top, Palette.Orange.Top),
    };

    /// <summary>
    /// Lets the pointer through, since the plate covers the press area that collects the quest.
    /// </summary>
    readonly Panel plate = new() { Padding = new(12, 6, 18, 6), BlocksPointer = false };
    readonly IconView titleIcon = new(size: 66), progressIcon = new(size: 54);
    readonly Panel titleIconPlate = new() { Width = 84, Height = 84, AlignY = Align.Center, BlocksPointer = false };
    readonly Localizer title = new() { Style = TextStyles.Heading with { Align = TextAlign.Left }, MaxLines = 1 };
    readonly Localizer description = new() { Style = TextStyles.Soft with { Align = TextAlign.Left }, MaxLines = 1 };
    readonly IconView info = new("info", 48);
    readonly SignButton guidance = new(SignShape.Right, Palette.Blue, 57) { Align = Align.Center };
    readonly QuestMark titleCheckmark = QuestMark.Tick(54), progressCheckmark = QuestMark.Tick(30).AtCorner(3);
    readonly ProgressBar bar = new() { Height = 45, Seconds = 0 };
    /// <summary>
    /// Shares its place with the ordinary bar. The colours are fixed at creation, so Fill switches
    /// between the two bars instead of recolouring one.
    /// </summary>
    readonly ProgressBar specialBar = new() { Height = 45, Seconds = 0, Colors = Palette.Violet };
    readonly Panel finishedPlate = new() { Height = 60, AlignY = Align.Center, BlocksPointer = false };
    readonly Localizer progress = new() { MaxLines = 1, Margin = new(12, 0, 12, 3) };
    readonly ItemDisplay reward = new(size: 72) { Width = 108 };
    readonly PressArea collect;

    public DailyQuestCellView()
    {
        Height = 108;
        titleIconPlate.Add(titleIcon);
        // The tooltip is built by a function, so its text comes from the quest shown at that
        // moment and not from the one at construction.
        info.Add(new TooltipController(() => new TooltipWithDescription(Item.InfoButtonParams)));
        guidance.Add(new DialogButtonTrackingHandler(TrackingDialogSpecialCaseActionType.ShowMe));
        guidance.Add(
            new TooltipController(() => new TooltipWithDescription(LocalizerParams.CreateText("questBook.showMe"))));
        guidance.ActionAsync = OnGuidanceButtonClickedAsync;
        // Signs that exclude each other are stacked in nodes of fixed width, so the columns line
        // up from row to row whichever is visible. The progress text comes last in its node to lie
        // above the bars and the plate.
        plate.Add(new Row
        {
            Spacing = 15,
            Children =
            [
                titleIconPlate,
                new Column { Grow = 1, Gather = Align.Center, Children = [title, description] },
                new UiNode { Width = 57, Children = [info, guidance, titleCheckmark] },
                new UiNode { Width = 222, Children = [bar, specialBar, finishedPlate, progress] },
                new UiNode
                {
                    Width = 60, Height = 60, AlignY = Align.Center, Children = [progressIcon, progressCheckmark],
                },
                reward,
            ],
        });
        // Wraps the whole plate, so a press anywhere on the row collects. Fill decides whether it
        // takes presses at all.
        collect = Add(new PressArea
        {
            ActionAsync = () => Get<IDailyQuestImpl>().FinishDailyQuestAsync(Item.QuestId), Children = [plate],
        });
    }

    /// <summary>
    /// The id stays the same when progress changes, whereas two records with different progress are
    /// not equal. This lets an updated entry count as the same quest.
    /// </summary>
    protected override object IdentityOf(DailyQuestCellViewData quest) => quest.QuestId;

    /// <summary>
    /// A completed quest gets a tick beside the title, a green plate instead of a bar, and can be
    /// pressed. A finished one is grey, has a grooved plate and a tick on the progress icon, and
    /// can't be pressed.
    /// </summary>
    protected override void Fill(DailyQuestCellViewData quest)
    {
        var isSpecial = quest.ShouldUseSpecialTaskBackgroundColor;
        var isFinished = quest.QuestState == QuestStateType.Finished;
        // A completed quest still has its reward to collect; in progress or finished there is
        // nothing to ask the server for.
        collect.TakesPointer = quest.QuestState == QuestStateType.Completed;
        plate.Style = isSpecial ? Special : Plates.Tab;
        plate.Tint = isFinished ? Tint.Grey : Tint.None;
        titleIcon.Icon = quest.TitleIcon;
        titleIconPlate.Style = Plates.Hollow with { Colors = quest.TitleIconBackgroundColor };
        title.Shows = quest.TitleParams;
        description.Shows = quest.DescriptionParams;
        // The three signs hang on one value, so at most one is visible. Empty and Unknown show
        // none.
        info.Active = quest.TitleSideButtonType == TitleSideButtonType.Info;
        guidance.Active = quest.TitleSideButtonType == TitleSideButtonType.Guidance;
        titleCheckmark.Active = quest.TitleSideButtonType == TitleSideButtonType.Checkmark;

        // Must be set before the bars and the text style below, which read it back.
        finishedPlate.Active = isFinished || quest.QuestState == QuestStateType.Completed;
        finishedPlate.Style = isFinished ? Plates.Groove : Plates.Button(Palette.Green);
        bar.Active = !finishedPlate.Active && !isSpecial;
        specialBar.Active = !finishedPlate.Active && isSpecial;
        // Both bars get the share, as the hidden one doesn't matter.
        bar.Share = specialBar.Share = quest.TaskProgressPercent;
        progress.Shows = quest.TaskProgressParams;
        progress.Style = TextStyles.On(finishedPlate.Active ? Palette.Green : Palette.Orange, 28);
        progressIcon.Icon = quest.TaskProgressIcon;
        progressCheckmark.Active = isFinished;
        reward.Shows = quest.QuestReward;
    }

    Task OnGuidanceButtonClickedAsync()
    {
        // Taken before the dialog is closed, since the cell goes away with it and may no longer
        // have an item or services to offer.
        var (quests, questId) = (Get<IDailyQuestImpl>(), Item.QuestId);
        // Closes the dialog first, so that the guidance isn't played underneath it.
        FindAbove<View>()?.CompleteWithDefault();
        return quests.PlayGuidanceForQuestAsync(questId);
    }
}
