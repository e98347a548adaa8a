/*
 * Draws one quest as a card that can be pressed, highlighted and animated. The constructor builds
 * the tree of views once, and Fill then sets each part from the quest's data, switching things off
 * as well as on, so that nothing of a former quest stays. Scale and opacity are not part of Fill:
 * they belong to the animation methods, which share targetScale, and ResetScale brings them back
 * to rest.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Quests.Characters;
using Kestrel.Tidewood.Game.Quests.Story;
using Kestrel.Tidewood.Game.Ui.Displays;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.Book;

/// <summary>A card of the quest book: who asks, and how far each task is.</summary>
sealed class QuestCellView : ListCell<QuestCellViewData>
{
    /// <summary>
    /// The highlighted card still fits its cell: 306 * 1.16 is about 355 of 372 in width, and 408 *
    /// 1.16 about 473 of 520 in height.
    /// </summary>
    public const float HighlightScale = 1.16f, CellWidth = 372, GrowSeconds = .35f;

    const int PelletStarts = 3;

    /// <summary>The smaller one leaves room for two labels below the chin.</summary>
    const float FaceSize = 246, SmallFaceSize = 207;

    static readonly PlateStyle Completed = Plates.Card with { Colors = Palette.Green };

    readonly UiNode card;
    readonly Panel plate = new() { Padding = 15, BlocksPointer = false };
    readonly CharacterInstance character = new() { AlignX = Align.Center, AlignY = Align.Start };
    readonly Panel taskArea = new() { Grow = 1, BlocksPointer = false };
    readonly QuestCellTaskView[] tasks = [new(), new(), new()];
    readonly Localizer collect = new() { Style = TextStyles.On(Palette.Green, 42), MaxLines = 1 };
    readonly IconView giverIcon = new(size: 45);
    readonly Panel giverBubble, newBadge;

    /// <summary>
    /// Shown until the quest is opened: no harvest counts for it before, but what the player has or finds does.
    /// </summary>
    readonly Badge notStarted;

    readonly Localizer notStartedText = new();

    /// <summary>On the card's lower edge: with the others on the stage, it would cover a face.</summary>
    readonly TimerDisplayHolder timer = new() { AlignX = Align.Center, AlignY = Align.End, Margin = new(0, 0, 0, -30) };
    readonly QuestRemovalLevelWarning removalWarning = new();
    readonly UiElementRegisterer registerer = new(UiElementType.QuestScrollerItem) { NeedsData = true };
    /// <summary>
    /// The scale at which the card rests or to which it is moving, not the one it has at this
    /// moment. GrowIn and PlayCompleteAnimationAsync take it as their measure but leave it as it
    /// is.
    /// </summary>
    float targetScale = 1;

    public QuestCellView()
    {
        Width = CellWidth;
        Height = 520;
        notStarted = new(notStartedText) { Align = Align.Center };
        giverBubble = new()
        {
            Width = 72, Height = 72, Align = Align.Start, Margin = new(-15, -15, 0, 0), BlocksPointer = false,
            Children = [giverIcon],
        };
        newBadge = new()
        {
            Style = Plates.Alert, Height = 48, Padding = new(18, 0), AlignX = Align.End, AlignY = Align.Start,
            Margin = new(0, -15, -15, 0), BlocksPointer = false,
            Children = [new Localizer("questBook.new") { Style = TextStyles.On(Palette.Red, 27) }],
        };
        // The row and the collect text share this area. Fill hides the tasks whenever the text is
        // shown.
        taskArea.Add(new Row { Spacing = 6, Gather = Align.Center, Children = tasks });
        taskArea.Add(collect);
        // Below the chin, and half off the stage.
        var limits = new Column
        {
            AlignY = Align.End, Spacing = 3, Margin = new(0, 0, 0, -27), Children = [notStarted, removalWarning],
        };
        plate.Add(new Column
        {
            Spacing = 12, Children = [new CardStage(character) { Height = 264, Children = [limits] }, taskArea],
        });
        Button = new() { Children = [plate, giverBubble, newBadge, timer] };
        card = Add(new UiNode { Width = 306, Height = 408, Align = Align.Center, Children = [Button] });
        Add(registerer);
    }

    /// <summary>
    /// It has no action of its own here; whoever uses the cell has to set one.
    /// </summary>
    public PressArea Button { get; }

    /// <summary>One for each reward, side by side on the card.</summary>
    public IReadOnlyList<Vector2> PelletStartPositions()
    {
        // At least one start, even without a reward, and at most three. On a card 300 wide, one
        // starts in the centre, two at -50 and 50 from it, three at -100, 0 and 100.
        var count = Math.Clamp(Item.RewardCount, 1, PelletStarts);
        var bounds = card.WindowBounds;
        return [.. Enumerable.Range(0, count).Select(index =>
            bounds.Center + new Vector2((index - (count - 1) / 2f) * bounds.Width / PelletStarts, 0))];
    }

    public void Highlight(bool isSelected) => Animate(isSelected ? HighlightScale : 1, .18f, Ease.OutQuad);

    public void ResetScale(bool isSelected)
    {
        targetScale = isSelected ? HighlightScale : 1;
        // A tween of no length, completed at once, sets the scale without visible motion.
        Tween.Scale(card, targetScale, 0).Complete();
        card.Opacity = 1;
    }

    /// <summary>
    /// Ends at targetScale, so ResetScale has to choose that size first. Opacity is left alone: a
    /// card that was faded out would grow unseen.
    /// </summary>
    public void GrowIn() => Tween.Scale(card, targetScale, GrowSeconds, Ease.OutBack, from: 0);

    /// <summary>
    /// Swells for .12 s, then shrinks for .25 s; the fade from .22 to .37 ends with it. The card is
    /// left tiny and transparent while targetScale still holds the old value, so Highlight alone
    /// may do nothing and ResetScale is needed before it is shown again.
    /// </summary>
    public Task PlayCompleteAnimationAsync() => new Sequence(this)
        .Append(Tween.Scale(card, targetScale * 1.1f, .12f))
        .Append(Tween.Scale(card, .1f, .25f, Ease.InBack))
        .Insert(.22f, Tween.Fade(card, 0, .15f)).Ended;

    protected override object IdentityOf(QuestCellViewData quest) => quest.QuestId;

    protected override void Fill(QuestCellViewData quest)
    {
        var looksCompleted = quest.ShowCompletedCellBackground;
        plate.Style = looksCompleted ? Completed : Plates.Card;
        taskArea.Style = looksCompleted ? Plates.Tray with { Colors = Palette.White.WithAlpha(110) } : Plates.Tray;
        // A completed quest that asks for resources keeps its task icons instead of this text. The
        // loop below reads the flag, so it has to be set first.
        collect.Active = quest is { QuestState: QuestStateType.Completed, IsGiveResourceQuest: false };
        // Of a quest with a giver, the card only shows the way: the reward is with the giver.
        collect.Shows = LocalizerParams.CreateText(quest.IsQuestGiverQuest ? "questBook.visit" : "questBook.collect");
        // Further tasks are only logged and not shown, since the loop runs over the three views.
        // With two tasks, the third view gets none and hides.
        if (quest.TaskData.Count > tasks.Length)
            Log.Error<QuestCellView>($"Quest Task View Data Length: {quest.TaskData.Count} "
                + $"is larger than Task Icon View Length: {tasks.Length}");
        for (var i = 0; i < tasks.Length; i++)
            tasks[i].SetTaskViewData(collect.Active ? null : quest.TaskData.ElementAtOrDefault(i));
        giverBubble.Active = quest.IsQuestGiverQuest;
        giverBubble.Style = Plates.Pill with { Colors = looksCompleted ? Palette.Green : Palette.Blue };
        giverIcon.Icon = looksCompleted ? "shining-star" : "chat";
        character.Appearance = quest.CharacterReference;
        newBadge.Active = quest.QuestState == QuestStateType.InProgressNew;
        notStarted.Active = newBadge.Active;
        // Goes by LastLevel and not by whether the warning is visible now: the player's level may
        // rise while the card is shown, and the face then already leaves room.
        character.Width = character.Height = notStarted.Active && quest.LastLevel > 0 ? SmallFaceSize : FaceSize;
        // Matters only while the quest is new. If what the player has already fulfils all tasks,
        // or there are none, the text invites to visit the giver or to open the quest.
        notStartedText.Shows = LocalizerParams.CreateText(
            quest.TaskData.Any(task => !task.ShouldShowCheckmark) ? "questBook.notStarted"
            : quest.IsQuestGiverQuest ? "questBook.visit"
            : "questBook.open");
        timer.UpdateTimerDisplay(quest.EndTimestamp);
        removalWarning.UpdateRemovalBadge(quest.LastLevel);
        registerer.Data = quest;
    }

    /// <summary>
    /// Lets go of the quest, so that the registered element doesn't go on standing for one that the
    /// cell no longer shows.
    /// </summary>
    protected override void Empty() => registerer.Data = null;

    void Animate(float scale, float seconds, Ease ease)
    {
        // Repeated calls with the same choice don't restart a running tween. Comparing floats
        // exactly works, because both sides come from the same two constants.
        if (scale == targetScale) return;
        targetScale = scale;
        Tween.Scale(card, scale, seconds, ease);
    }

    sealed class QuestCellTaskView : UiNode
    {
        readonly IconView icon = new(size: 75);
        readonly QuestMark checkMark = QuestMark.Tick(36).AtCorner(0);

        public QuestCellTaskView()
        {
            Width = 84;
            Height = 84;
            AlignY = Align.Center;
            Children = [icon, checkMark];
        }

        /// <summary>
        /// Null hides the whole view, so the row centres only the tasks that are there.
        /// </summary>
        public void SetTaskViewData(QuestCellViewData.TaskViewData? task)
        {
            Active = task is not null;
            icon.Icon = task?.TaskIcon ?? "";
            checkMark.Active = task is { ShouldShowCheckmark: true };
        }
    }
}
