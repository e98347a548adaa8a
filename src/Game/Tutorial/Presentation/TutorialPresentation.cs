/*
 * Puts up what the tutorial lays over the game and takes it down again. Blocker, widget and flat
 * pointers hang on one board, which Initialize must have made before any of them is shown. The
 * fake button hangs on the control it covers instead, and the pointers in the world are entities,
 * found again by their tag. RemoveAllTutorialAssets calls the separate hide methods in turn, and
 * these do nothing when there is nothing to hide.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Selection;

namespace Kestrel.Tidewood.Game.Tutorial.Presentation;

/// <summary>
/// Its things lie on a layer of their own, from back to front: blocker, widget, pointers. None of them is a dialog, so
/// Escape passes them over.
/// </summary>
abstract class TutorialPresentation : GameService, ITutorialPresentation
{
    /// <summary>
    /// One reusable pointer for each type. An entry can outlast its node, so it counts only while
    /// the node exists.
    /// </summary>
    readonly Dictionary<TutorialPointerType, UiFloatingArrowBehaviour> pointers = [];
    TutorialUiBlocker? blocker;
    TutorialWidget? widget;
    FakeButton? fakeButton;

    /// <summary>Holds all of it, behind conversations on the same layer.</summary>
    UiNode board = null!;

    public void ShowUiBlocker(UiNode target) => ShowBlocker(target);

    public void ShowFullScreenUiBlocker() => ShowBlocker(null);

    public void HideUiBlocker()
    {
        blocker?.Destroy();
        blocker = null;
    }

    /// <summary>
    /// Switches off the whole board, so the widget and the flat pointers go along with the blocker
    /// until ResumeUiBlocker.
    /// </summary>
    public void SuspendUiBlocker() => board.Active = false;

    public void ResumeUiBlocker() => board.Active = true;

    public void ShowUiFloatingPointer(
        UiNode targetUiRect, Vector2? positionOffset, float? rotation, TutorialPointerType tutorialPointerType)
    {
        if (pointers.GetValueOrDefault(tutorialPointerType) is not { Exists: true } pointer)
            pointers[tutorialPointerType] = pointer = board.Add(new UiFloatingArrowBehaviour(tutorialPointerType));
        pointer.SetArrowPositionAndRotation(targetUiRect, positionOffset, rotation);
    }

    public IDisposable CreateAndShowNonUniqueUiFloatingPointer(
        UiNode targetUiRect, Vector2? positionOffset, float? rotation, TutorialPointerType tutorialPointerType)
    {
        // Not entered in pointers, so HideUiFloatingPointer doesn't reach it: it stays until the
        // caller disposes of the result.
        var pointer = board.Add(new UiFloatingArrowBehaviour(tutorialPointerType));
        pointer.SetArrowPositionAndRotation(targetUiRect, positionOffset, rotation);
        return new DisposeAction(pointer.Destroy);
    }

    public void HideUiFloatingPointer()
    {
        foreach (var pointer in pointers.Values) pointer.Destroy();
        pointers.Clear();
    }

    public void ShowTutorialWidget(TutorialWidgetProperties properties, Action? onSkipRequested)
    {
        // Taken before it is overwritten and called last, so that the old callback finds the new
        // words already up.
        var replaced = widget?.SkipRequested;
        // Index 1 is just in front of a blocker at 0; either way the widget lands behind the
        // pointers.
        if (widget is null) board.Insert(blocker is null ? 0 : 1, widget = new());
        widget.SkipRequested = onSkipRequested;
        widget.UpdateWidgetDisplay(properties);
        replaced?.Invoke();
    }

    public void HideTutorialWidget()
    {
        // Read before Leave, which clears it. The field is null again when the callback runs, so a
        // widget shown from there is a new one, not the one that fades out.
        var hidden = widget?.SkipRequested;
        widget?.Leave();
        widget = null;
        hidden?.Invoke();
    }

    public Entity ShowTutorialPointer(
        Vector3 worldPosition, float worldScale, Quaternion? rotation, TutorialPointerType tutorialPointerType) =>
        Get<Engine.Entities.World>().Create()
            .Set<TutorialArrowTag>()
            .Set<IgnoreSelectionByTapTag>()
            .Set(new TutorialPointerSize(worldScale))
            .Set(new ViewAssetReference(TutorialPointerView.KeyOf(tutorialPointerType)))
            .Set(new WorldPosition(worldPosition))
            .Set(new WorldRotation())
            .Set<SyncWithCameraRotationTag>()
            .Set(new LocalRotation(rotation ?? Quaternion.Identity))
            .Set(new WorldScale())
            .Set<ScaleByCameraZoomTag>();

    public void RemoveAllTutorialPointers()
    {
        foreach (var pointer in Get<Engine.Entities.World>().With<TutorialArrowTag>()) pointer.Destroy();
    }

    public PressArea InstantiateFakeButtonAtUiRect(UiNode uiRect)
    {
        ReleaseFakeButton();
        return fakeButton = uiRect.Add(new FakeButton());
    }

    public void ReleaseFakeButton()
    {
        fakeButton?.Destroy();
        fakeButton = null;
    }

    protected void RemoveAllTutorialAssets()
    {
        // The widget's callback runs in here, so a blocker or pointer that it puts up is still
        // taken down below.
        HideTutorialWidget();
        RemoveAllTutorialPointers();
        HideUiBlocker();
        HideUiFloatingPointer();
        ReleaseFakeButton();
    }

    protected override void Initialize()
    {
        board = new() { Name = "tutorial" };
        Get<UiRoot>()[UiStackingCategory.Tutorial].Insert(0, board);
    }

    void ShowBlocker(UiNode? target)
    {
        if (blocker is null) board.Insert(0, blocker = new());
        blocker.Show(target);
    }
}
