/*
 * Lets the player leaf through the open quests, with the selection following the scroll position.
 * While nothing is running, Update selects the card in the middle; opening, requests and taps
 * therefore only scroll to a card. A QuestUpdatedEvent starts a refresh that lets the old cards
 * leave, swaps the items and lets new ones grow in. IsLocked holds back selection and taps during
 * a refresh or a tap, so neither works on a list that is changing.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Data.Requests;
using Kestrel.Tidewood.Game.Quests.Story;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.Book;

/// <summary>
/// The open quests as a row of cards. The one in the middle is selected, and its title stands above it.
/// </summary>
sealed class QuestBookDialog : View<bool>, IUpdated
{
    const float SnapSeconds = .25f;

    /// <summary>Where an arrow's tip touches whoever stands there.</summary>
    static readonly Vector3 ShoulderOfGiver = new(-.45f, .7f, 0);

    readonly Func<List<QuestCellViewData>> getCards;
    readonly Localizer title = new() { MaxLines = 1 };
    readonly TitlePlate titlePlate = new() { MinWidth = 600, MaxWidth = 900 };
    readonly UiNode cardRow, noQuests;
    /// <summary>
    /// Lies over the list during a refresh and catches the pointer.
    /// </summary>
    readonly UiNode blocker = new() { BlocksPointer = true, Active = false };
    /// <summary>
    /// Ids of new cards that still have to grow in. Bind takes each out as its cell appears.
    /// </summary>
    readonly HashSet<int> added = [];

    readonly RecyclingList<QuestCellViewData, QuestCellView> list = new()
    {
        Direction = Axis.Horizontal, Snaps = true, Height = 520, HasEdgeShadows = false,
    };

    readonly Refresher update;
    bool isTapRunning;

    public QuestBookDialog(Func<List<QuestCellViewData>> getCards)
    {
        this.getCards = getCards;
        update = new(UpdateQuestItemDataAsync);
        titlePlate.Caption.Icon = "quests";
        titlePlate.Caption.Label = title;
        list.CellShown = cell => Bind((QuestCellView)cell);
        list.Add(new Click(CompleteWithDefault));
        noQuests = new DialogFrame
        {
            Icon = "quests", Title = new Localizer("questBook.title"), Width = 840,
            Children = [new IconView("sunny", 150), new Localizer("questBook.empty")],
        };
        var close = new SignButton(SignShape.Cross, Palette.Red, 84)
        {
            Action = CompleteWithDefault, AlignY = Align.Center,
        };
        cardRow = new Column
        {
            AlignY = Align.Center, Spacing = 6,
            Children =
            [
                new Row
                {
                    Gather = Align.Center, Spacing = 24, Margin = new(108, 0, 0, 0), Children = [titlePlate, close],
                },
                new UiNode { Children = [list, blocker] },
            ],
        };
        Children = [cardRow, noQuests];
    }

    /// <summary>
    /// Kept in the quest service and not here, so the choice outlasts the dialog. -1 stands for
    /// none.
    /// </summary>
    int SelectedQuestId
    {
        get => Get<DefaultQuestImpl>().SelectedQuestId;
        set => Get<DefaultQuestImpl>().SelectedQuestId = value;
    }

    bool IsLocked => update.IsRunning || isTapRunning;

    public void Update(float delta)
    {
        if (IsLocked || list.Items.Count == 0) return;
        // Scroll is a distance, so dividing by the width gives a card: 2.4 widths round to card 2,
        // 2.6 to card 3. The clamp covers scrolling past either end.
        var middle = Math.Clamp((int)MathF.Round(list.Scroll / QuestCellView.CellWidth), 0, list.Items.Count - 1);
        if (list.CellAt(middle) is not null) Select(list.Items[middle]);
    }

    protected override void OnEnabled()
    {
        Listen<QuestUpdatedEvent>(_ => InBackground(update.RunAsync));
        Listen<QuestSelectionRequestedEvent>(request => _ = SnapToQuestIdAsync(request.QuestIdToSelect));
        UntilOff(this.OnKey(UiInput.Confirm, PressSelectedCard));
        SetQuestItemData(getCards());
        // A quest that is ready to be completed goes before the one selected last time.
        var first = list.Items.FirstOrDefault(card => card.QuestState == QuestStateType.Completed);
        _ = SnapToQuestIdAsync(first?.QuestId ?? SelectedQuestId, seconds: 0);
    }

    void PressSelectedCard()
    {
        if (CellOf(SelectedQuestId) is { } cell && Get<UiPointer>().HasSeen(cell.Button))
            InBackground(cell.Button.PressAsync);
    }

    void SetQuestItemData(List<QuestCellViewData> cards)
    {
        noQuests.Active = cards.Count == 0;
        cardRow.Active = cards.Count > 0;
        list.Items = cards;
    }

    int IndexOf(int questId) => list.Items.Select(card => card.QuestId).ToList().IndexOf(questId);

    /// <summary>
    /// Null if the quest has no card, and also if its card has no cell at the moment, so callers
    /// must handle both.
    /// </summary>
    QuestCellView? CellOf(int questId) =>
        IndexOf(questId) is >= 0 and var index ? (QuestCellView?)list.CellAt(index) : null;

    /// <summary>A quest that isn't there stands for the first.</summary>
    Task<bool> SnapToQuestIdAsync(int questId, float seconds = SnapSeconds) =>
        list.JumpToAsync(Math.Max(0, IndexOf(questId)), seconds, at: .5f);

    void Bind(QuestCellView cell)
    {
        var quest = cell.Item;
        // The quest is captured now; when the cell is reused, Bind runs again and replaces the
        // action.
        cell.Button.Action = () => InBackground(() => OnQuestClickedAsync(quest));
        cell.ResetScale(quest.QuestId == SelectedQuestId);
        if (added.Remove(quest.QuestId)) cell.GrowIn();
    }

    void Select(QuestCellViewData quest)
    {
        titlePlate.Opacity = 1;
        // The title is checked too, since the id may be selected from an earlier opening while
        // this dialog has no title yet.
        if (quest.QuestId == SelectedQuestId && title.Shows is not null) return;
        // Has to come before the id changes, because the old card is found by it.
        CellOf(SelectedQuestId)?.Highlight(false);
        SelectedQuestId = quest.QuestId;
        title.Shows = quest.Title;
        CellOf(quest.QuestId)?.Highlight(true);
    }

    /// <summary>An update that comes while cards are leaving is shown after them.</summary>
    async Task UpdateQuestItemDataAsync()
    {
        blocker.Active = true;
        // Frees the list on every way out, the early return and exceptions included.
        using var unblock = new DisposeAction(() => blocker.Active = false);
        var cards = getCards();
        var before = list.Items.Select(card => card.QuestId).ToList();
        var after = cards.ConvertAll(card => card.QuestId);
        // Cards are compared by id. From 4, 7, 9 to 7, 9, 12 the card 4 leaves first, while the
        // old items are still in the list, and 12 grows in afterwards.
        await RemoveObsoleteQuestCellViewsAsync([.. before.Except(after)]);
        // The dialog may have been closed while the cards were leaving.
        if (!Exists) return;
        // Before the new items are set, because the cells they bring up look in this set.
        added.UnionWith(after.Except(before));
        SetQuestItemData(cards);
        // If the selected quest has left, there is nothing to scroll to; Update selects the middle
        // card once the refresh is over.
        if (SelectedQuestId > 0) _ = SnapToQuestIdAsync(SelectedQuestId);
        if (added.Count > 0) await Stage.Loop.Delay(QuestCellView.GrowSeconds, UntilDestroyed);
        // Cards out of sight were never bound. Without this they would grow in later, when the
        // player scrolls to them.
        added.Clear();
    }

    /// <summary>A card that is scrolled out of sight stops its animation, and is as gone as the others.</summary>
    async Task RemoveObsoleteQuestCellViewsAsync(List<int> removed)
    {
        if (removed.Contains(SelectedQuestId))
        {
            // Update sees a different id for whichever card is then in the middle, so Select
            // brings the title back.
            SelectedQuestId = -1;
            titlePlate.Opacity = 0;
        }
        // Only cards that have a cell can play the animation; OfType drops the nulls of the
        // others.
        var leaving = removed.Select(CellOf).OfType<QuestCellView>().Select(cell => cell.PlayCompleteAnimationAsync());
        await Task.WhenAll(leaving).ConfigureAwait(
            ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
    }

    /// <summary>
    /// Scrolls to the card first, then either leads to the quest giver or interacts with the quest.
    /// A tap during a refresh or another tap does nothing.
    /// </summary>
    async Task OnQuestClickedAsync(QuestCellViewData quest)
    {
        if (IsLocked) return;
        isTapRunning = true;
        try
        {
            await SnapToQuestIdAsync(quest.QuestId);
            // The dialog may have ended during the scrolling, and then the tap has no further
            // effect.
            if (Ended.IsCompleted) return;
            // If the camera finds no giver to focus on, the quest is handled like any other below.
            if (quest.IsQuestGiverQuest && Get<IGameCamera>().FocusOnQuestGiver(quest.QuestId, out var giver))
            {
                // Fetched before the dialog completes, because the arrow is shown after it is
                // gone.
                var guidance = Get<IGuidanceService>();
                CompleteWithDefault();
                await guidance.ShowGuidanceArrowAtPositionAsync(giver, offset: ShoulderOfGiver);
                return;
            }
            // The pellets start from the window's centre if the card has no cell.
            var starts = CellOf(quest.QuestId)?.PelletStartPositions() ?? [WindowBounds.Center];
            await Get<IPlayerRequests>().TryAsync(Get<IDefaultQuestImpl>()
                .InteractWithQuestAsync(quest.QuestId, shouldOpenQuestDetails: true, starts));
        }
        finally
        {
            // Also after a failure or an early return, or the dialog would stay locked.
            isTapRunning = false;
        }
    }

    /// <summary>
    /// Put on the list so that a click which lands on it closes the dialog.
    /// </summary>
    sealed class Click(Action clicked) : Component, IClickable
    {
        public void OnClick(PointerEvent pointer) => clicked();
    }
}
