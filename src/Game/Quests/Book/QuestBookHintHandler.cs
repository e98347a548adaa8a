/*
 * Shows a pointer beside the quest book's button as long as CanShowArrow holds. The events it
 * listens to lead to TryShowArrow, which takes the pointer away at once or lets ShowArrowAsync
 * bring it after a short wait. HoldBackUntil bars the arrow with a timer after the book is closed
 * or a quest is completed, and the timer's end tries again. These paths share the arrow, the timer
 * and isAboutToShow.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Quests.Story;
using Kestrel.Tidewood.Game.Tutorial;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.World.Modes;
using Kestrel.Tidewood.Game.World.OffScreen;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Quests.Book;

/// <summary>
/// Points an arrow at its button while the quest book has news and nothing else has the player's eye.
/// </summary>
sealed class QuestBookHintHandler(QuestBookIndicatorHandler indicator) : Component
{
    const double ShowArrowDelay = .2;

    /// <summary>The way that the arrow moves in, beside the button.</summary>
    const float ArrowRoomWidth = 123, ArrowRoomHeight = 96;

    /// <summary>
    /// Added to Now, so they count in the unit of its timestamps.
    /// </summary>
    const int ArrowDelayAfterOpeningQuestBook = 120, ArrowDelayAfterQuestCompleted = 5;

    /// <summary>Keeps the badges at the window's edge from under the arrow.</summary>
    readonly UiNode arrowRoom = new() { IgnoresLayout = true };

    IDisposable? arrow;
    DefaultTimer? holdBack;
    /// <summary>
    /// True while ShowArrowAsync waits. Without it, another event in that time would start a second
    /// run, whose pointer would replace the first in the arrow field and leave that one undisposed.
    /// </summary>
    bool isAboutToShow;

    int Now => Get<ITimeService>().CurrentUtcTimestampInt;

    bool CanShowArrow => holdBack is null && IsEnabled && HasNews
        && !Get<IUiStackingService>().IsCategoryInUse(UiStackingCategory.Dialog)
        && !Get<IUiStackingService>().IsCategoryInUse(UiStackingCategory.Chat)
        && !Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.Everything)
        && !Get<ITutorialService>().IsNonWaitingTutorialGuidanceActive && !Get<IGuidanceService>().IsShowingGuidance;

    bool HasNews => Get<IDefaultQuestImpl>().IsAnyQuestBookQuestInState(QuestStateType.InProgressNew)
        || Get<IDefaultQuestImpl>().IsAnyQuestBookQuestInState(QuestStateType.Completed)
        || !Get<IRemoteKeyValueStorageService>().Get(RemoteKeys.QuestBookSeenKey);

    protected override void OnEnabled()
    {
        TryShowArrow();
        Listen<ActiveTutorialGuidanceChanged>(_ => TryShowArrow());
        Listen<GuidanceChangedEvent>(_ => TryShowArrow());
        Listen<UiStackCategoryIsUseEvent>(_ => TryShowArrow());
        Listen<UiStackCategoryNotIsUseAnymoreEvent>(_ => TryShowArrow());
        Listen<TidewoodFlagsChangedEvent>(_ => TryShowArrow());
        Listen<QuestUpdatedEvent>(_ => TryShowArrow());
        Listen<UiIdentifierRemovedEvent>(removed =>
        {
            // When the dialog goes because the game is quitting, nothing is timed or stored.
            if (removed.UiIdentifier != UiIdentifier.Of<QuestBookDialog>() || Stage.Loop.IsQuitting) return;
            HoldBackUntil(Now + ArrowDelayAfterOpeningQuestBook);
            Get<IRemoteKeyValueStorageService>().Set(RemoteKeys.QuestBookSeenKey, true);
        });
        Listen<QuestStateChangedEvent>(change =>
        {
            // A completion can only lengthen the wait: if the book was closed at 1000, the end is
            // 1120. A completion at 1010 asks for 1015 and keeps 1120, one at 1118 moves it to
            // 1123.
            if (change.CurrentState == QuestStateType.Completed)
                HoldBackUntil(Math.Max(holdBack?.EndTimestamp ?? 0, Now + ArrowDelayAfterQuestCompleted));
        });
    }

    protected override void OnDisabled() => HideArrow();

    protected override void OnDestroyed()
    {
        // Disabling leaves the timer running, as its end then finds IsEnabled false. A destroyed
        // component must not be called back.
        if (holdBack is not null) Get<ITimerService>().CancelTimer(holdBack);
    }

    /// <summary>Hides it if it may not show.</summary>
    void TryShowArrow()
    {
        if (!CanShowArrow) HideArrow();
        else if (arrow is null && !isAboutToShow) InBackground(ShowArrowAsync);
    }

    async Task ShowArrowAsync()
    {
        isAboutToShow = true;
        await Stage.Loop.Delay(ShowArrowDelay);
        // On a slow machine, the label moves for longer than the clock says.
        await Stage.Loop.Until(() => !indicator.IsLabelOut);
        isAboutToShow = false;
        // During the two waits the news may have gone or a dialog may have opened, so the answer
        // from TryShowArrow is out of date.
        if (!CanShowArrow) return;
        var button = (UiNode)Object;
        if (arrowRoom.Parent is null) button.Add(arrowRoom);
        // Right of the button and centred on its height: for a button 120 high, y is (120 - 96) /
        // 2 = 12.
        arrowRoom.Arrange(
            new(button.Size.X, (button.Size.Y - ArrowRoomHeight) / 2, ArrowRoomWidth, ArrowRoomHeight));
        Get<IOffScreenIndicatorService>().AddEdgeRect([arrowRoom]);
        arrow = Get<ITutorialService>().CreateAndShowNonUniqueUiFloatingPointer(button, Vector2.UnitX, 180);
    }

    void HideArrow()
    {
        if (arrow is null) return;
        Get<IOffScreenIndicatorService>().RemoveEdgeRect([arrowRoom]);
        arrow.Dispose();
        arrow = null;
    }

    void HoldBackUntil(int end)
    {
        HideArrow();
        holdBack ??= new(OnQuestBookTimerFinished, end, "HideQuestBookHintTimer");
        holdBack.EndTimestamp = end;
        Get<ITimerService>().UpdateScheduledTimer(holdBack);
    }

    void OnQuestBookTimerFinished()
    {
        // CanShowArrow demands null here, so this has to come before the new try.
        holdBack = null;
        TryShowArrow();
    }
}
