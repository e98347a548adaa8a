/*
 * Keeps one page at rest and, during a drag, at most one neighbour beside it in the same holder.
 * Turn slides the old page out, makes the neighbour the new page and moves the selected index.
 * When the slide ends, OnScrollerSnapped notes the page as seen and interacts with its quest. A
 * QuestUpdatedEvent refills the page in place, or closes the dialog if its quest is no longer
 * active.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Audio;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Quests.Story;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.Details;

public enum QuestDetailsDialogResult { Closed, Guidance }

/// <summary>One page for each quest. Buttons, swipes and the arrow keys turn them, round and round.</summary>
sealed class QuestDetailsScrollerDialog : View<QuestDetailsDialogResult>, IDraggable, IKeyReader
{
    const float SlideWay = 1440, SlideSeconds = .3f;

    /// <summary>
    /// Fixes the order and number of the pages. The data in it can age, so Current asks the quest
    /// service first and falls back on it.
    /// </summary>
    readonly List<QuestDetailsViewData> pages;
    readonly UiNode holder = new();
    readonly PageDisplayWidget dots = new();
    QuestDetailsDialog page;

    /// <summary>The page that a drag pulls in, and on which side it lies.</summary>
    (QuestDetailsDialog Page, int Step)? neighbour;

    int selected;

    /// <summary>The page that came to rest last. Those that are only leafed past don't count as seen.</summary>
    int snapped;

    /// <param name="focusQuestId">The quest whose page comes first.</param>
    public QuestDetailsScrollerDialog(List<QuestDetailsViewData> pages, int focusQuestId = -1)
    {
        this.pages = pages;
        // FindIndex gives -1 for an unknown id, which Max turns into the first page; the list must
        // hold at least one quest. As snapped starts equal to selected, coming to rest on the
        // opening page doesn't interact with its quest.
        snapped = selected = Math.Max(0, pages.FindIndex(each => each.QuestId == focusQuestId));
        page = holder.Add(new QuestDetailsDialog(pages[selected]));
        var dotPlate = new Panel
        {
            Style = Plates.Pill, Padding = new(18, 9), Margin = new(0, -42, 0, 15), AlignX = Align.Center,
            Active = CanTurn, Children = [dots],
        };
        // The dots count from 1 and the pages from 0, hence the + 1 wherever an index goes to the
        // dots.
        dots.Setup(selected + 1, pages.Count, pages.Index()
            .Where(each => each.Item.QuestState == QuestStateType.InProgressNew).Select(each => each.Index + 1)
            .ToHashSet());
        var row = new Row
        {
            Spacing = -24,
            Children =
            [
                TurnButton(SignShape.Left, GoToPreviousQuest), holder, TurnButton(SignShape.Right, GoToNextQuest),
            ],
        };
        Add(new Column { Align = Align.Center, Margin = new(12, 0), Children = [row, dotPlate] });
    }

    bool CanTurn => pages.Count > 1;

    IDefaultQuestImpl Quests => Get<IDefaultQuestImpl>();

    public bool OnDragBegin(PointerEvent pointer) => CanTurn;

    /// <summary>
    /// Both pages move as one strip. Dragged 200 to the left, way is -200 and step 1: the page lies
    /// at -200 and the next one at -200 + 1440 = 1240. Crossing the start point flips the step and
    /// swaps the neighbour.
    /// </summary>
    public void OnDrag(PointerEvent pointer)
    {
        var way = FromWindow(pointer.Position).X - FromWindow(pointer.Start).X;
        var step = way < 0 ? 1 : -1;
        page.Position = new(way, 0, 0);
        Neighbour(step).Position = new(way + step * SlideWay, 0, 0);
    }

    public void OnDragEnd(PointerEvent pointer)
    {
        switch (pointer.GetSwipeDirection())
        {
            case SwipeDirection.Left: GoToNextQuest(); break;
            case SwipeDirection.Right: GoToPreviousQuest(); break;
            default:
                // Without a clear swipe the neighbour returns to its side and the page to the
                // middle. The neighbour is forgotten at once, since SlideOut destroys it when its
                // fade ends and a new drag must not pick it up.
                if (neighbour is var (other, step)) SlideOut(other, step);
                neighbour = null;
                SlideIn();
                break;
        }
    }

    public bool OnKeys(InputState input)
    {
        var step = input.Strokes.Contains(Key.Right) ? 1 : input.Strokes.Contains(Key.Left) ? -1 : 0;
        if (step == 0 || !CanTurn) return false;
        Turn(step);
        return true;
    }

    protected override void OnStarted() => page.TriggerSelectionAnimation();

    protected override void OnEnabled() => Listen<QuestUpdatedEvent>(_ => Refresh());

    /// <summary>The quest book behind it has come back by now.</summary>
    protected override void OnDestroyed() =>
        Stage.Events.SendEvent(new QuestSelectionRequestedEvent(pages[selected].QuestId));

    SignButton TurnButton(SignShape sign, Action turn) =>
        new(sign, Palette.Blue, 84) { AlignY = Align.Center, Active = CanTurn, Action = turn };

    void Refresh()
    {
        if (!Quests.IsActiveQuest(pages[selected].QuestId)) CompleteWithDefault();
        else page.SetQuestDetails(Current(selected));
    }

    QuestDetailsViewData Current(int index) =>
        Quests.TryGetQuestParam(pages[index].QuestId, out var quest)
        && Quests.TryGetQuestDetailsViewData(quest) is { } now
            ? now
            : pages[index];

    void GoToPreviousQuest() => Turn(-1);

    void GoToNextQuest() => Turn(1);

    /// <summary>
    /// Adding the count keeps the sum from falling below zero. With 4 pages, a step of -1 from 0
    /// gives 3 % 4 = 3, and a step of 1 from 3 gives 4 % 4 = 0.
    /// </summary>
    int IndexAt(int step) => (selected + step + pages.Count) % pages.Count;

    QuestDetailsDialog Neighbour(int step)
    {
        // Reused only for the same side. With two pages both sides lead to the same quest, yet
        // changing sides still builds a new page.
        if (neighbour is var (known, side) && side == step) return known;
        neighbour?.Page.Destroy();
        var added = holder.Add(new QuestDetailsDialog(Current(IndexAt(step))));
        added.Position = new(step * SlideWay, 0, 0);
        neighbour = (added, step);
        return added;
    }

    /// <summary>
    /// The order matters. The old page must leave before the field is overwritten, and Neighbour
    /// must run before selected moves, as it counts from there. Clearing neighbour hands the page
    /// over; otherwise the next drag could destroy the page on show.
    /// </summary>
    void Turn(int step)
    {
        SlideOut(page, -step);
        page = Neighbour(step);
        neighbour = null;
        selected = IndexAt(step);
        dots.SetSelectedPage(selected + 1);
        Get<IAudioService>().Play("swish");
        SlideIn();
    }

    void SlideIn() => Tween.Move(page, Vector3.Zero, SlideSeconds).OnEnd(OnScrollerSnapped);

    void OnScrollerSnapped()
    {
        page.TriggerSelectionAnimation();
        // A short drag that slid back ends here, for the page was seen already.
        if (snapped == selected) return;
        snapped = selected;
        InBackground(() => InteractAsync(snapped));
    }

    static void SlideOut(QuestDetailsDialog leaving, int side)
    {
        // The page stays in the holder until its fade ends, and mustn't take taps meant for the
        // new one.
        leaving.Interactable = false;
        Tween.Move(leaving, new(side * SlideWay, 0, 0), SlideSeconds);
        Tween.Fade(leaving, 0, SlideSeconds, Ease.InCubic).OnEnd(leaving.Destroy);
    }

    /// <summary>Looking at a new quest starts it.</summary>
    async Task InteractAsync(int index)
    {
        await Quests.InteractWithQuestAsync(pages[index].QuestId, shouldOpenQuestDetails: false, WindowBounds.Center);
        // Uses the index passed in and not the selected one, because the player may have turned on
        // during the request.
        dots.UpdatePageHighlight(index + 1, isHighlighted: false);
    }
}
