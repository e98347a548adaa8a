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
    const float SlideWay = 520, SlideSeconds = .25f;

    readonly List<QuestDetailsViewData> pages;
    readonly UiNode holder = new();
    readonly PageDisplayWidget dots = new();
    QuestDetailsDialog page;
    int selected;

    /// <param name="focusQuestId">The quest whose page comes first.</param>
    public QuestDetailsScrollerDialog(List<QuestDetailsViewData> pages, int focusQuestId = -1)
    {
        this.pages = pages;
        selected = Math.Max(0, pages.FindIndex(each => each.QuestId == focusQuestId));
        page = holder.Add(new QuestDetailsDialog(pages[selected]));
        var dotPlate = new Panel
        {
            Style = Plates.Pill, Padding = new(18, 9), Margin = new(0, -42, 0, 15), AlignX = Align.Center,
            Active = CanTurn, Children = [dots],
        };
        dots.Setup(selected + 1, pages.Count, pages.Index()
            .Where(each => each.Item.QuestState == QuestStateType.InProgressNew).Select(each => each.Index + 1)
            .ToHashSet());
        var row = new Row
        {
            Spacing = -24, Children = [TurnButton(SignShape.Left, -1), holder, TurnButton(SignShape.Right, 1)],
        };
        Add(new Column { Align = Align.Center, Margin = new(12, 0), Children = [row, dotPlate] });
    }

    bool CanTurn => pages.Count > 1;

    IDefaultQuestImpl Quests => Get<IDefaultQuestImpl>();

    public bool OnDragBegin(PointerEvent pointer) => CanTurn;

    public void OnDrag(PointerEvent pointer) =>
        page.Position = new(FromWindow(pointer.Position).X - FromWindow(pointer.Start).X, 0, 0);

    public void OnDragEnd(PointerEvent pointer)
    {
        var direction = pointer.GetSwipeDirection();
        if (direction is SwipeDirection.Left or SwipeDirection.Right) Turn(direction == SwipeDirection.Left ? 1 : -1);
        else Tween.Move(page, Vector3.Zero, SlideSeconds);
    }

    public bool OnKeys(InputState input)
    {
        var step = input.Strokes.Contains(Key.Right) ? 1 : input.Strokes.Contains(Key.Left) ? -1 : 0;
        if (step == 0 || !CanTurn) return false;
        Turn(step);
        return true;
    }

    protected override void OnEnabled() => Listen<QuestUpdatedEvent>(_ => Refresh());

    /// <summary>The quest book behind it has come back by now.</summary>
    protected override void OnDestroyed() =>
        Stage.Events.SendEvent(new QuestSelectionRequestedEvent(pages[selected].QuestId));

    SignButton TurnButton(SignShape sign, int step) =>
        new(sign, Palette.Blue, 84) { AlignY = Align.Center, Active = CanTurn, Action = () => Turn(step) };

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

    void Turn(int step)
    {
        selected = (selected + step + pages.Count) % pages.Count;
        dots.SetSelectedPage(selected + 1);
        Get<IAudioService>().Play("swish");

        var old = page;
        old.Interactable = false;
        Tween.Move(old, old.Position - new Vector3(step * SlideWay, 0, 0), SlideSeconds);
        Tween.Fade(old, 0, SlideSeconds / 2).OnEnd(old.Destroy);
        page = holder.Add(new QuestDetailsDialog(Current(selected)));
        Tween.Move(page, Vector3.Zero, SlideSeconds, from: new(step * SlideWay, 0, 0))
            .OnEnd(page.TriggerSelectionAnimation);
        Tween.Fade(page, 1, SlideSeconds / 2, from: 0);
        InBackground(() => InteractAsync(selected));
    }

    /// <summary>Looking at a new quest starts it.</summary>
    async Task InteractAsync(int index)
    {
        await Quests.InteractWithQuestAsync(pages[index].QuestId, shouldOpenQuestDetails: false, WindowBounds.Center);
        dots.UpdatePageHighlight(index + 1, isHighlighted: false);
    }
}
