using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Tutorial.Presentation;

public enum TutorialPointerType { Arrow = 0, Hand = 1 }

/// <summary>What the tutorial puts on the screen to lead the player.</summary>
public interface ITutorialPresentation
{
    /// <summary>Keeps the pointer from the whole interface but this control, for as long as that is there.</summary>
    void ShowUiBlocker(UiNode target);

    void ShowFullScreenUiBlocker();

    void HideUiBlocker();

    /// <summary>Takes the blocker, and all else that is shown here, out of the way until it is resumed.</summary>
    void SuspendUiBlocker();

    void ResumeUiBlocker();

    /// <summary>Points at a control. There is one arrow and one hand: each goes where it was last sent.</summary>
    /// <param name="positionOffset">
    /// Its place, in half sizes of the control from that one's middle: (1, 0) is to the right. Null = where there is
    /// room.
    /// </param>
    /// <param name="rotation">In degrees, clockwise; at 0 an arrow points to the right. Null = towards it.</param>
    void ShowUiFloatingPointer(
        UiNode targetUiRect, Vector2? positionOffset = null, float? rotation = null,
        TutorialPointerType tutorialPointerType = TutorialPointerType.Arrow);

    /// <summary>One more pointer, until the result is disposed. Any number may show at once.</summary>
    IDisposable CreateAndShowNonUniqueUiFloatingPointer(
        UiNode targetUiRect, Vector2? positionOffset = null, float? rotation = null,
        TutorialPointerType tutorialPointerType = TutorialPointerType.Arrow);

    /// <summary>Removes the arrow and the hand, but no extra pointers.</summary>
    void HideUiFloatingPointer();

    /// <summary>Somebody says something, without a dialog.</summary>
    /// <param name="onSkipRequested">
    /// Called when the player goes on, or when something else ends it: whoever waits for it is never stuck.
    /// </param>
    void ShowTutorialWidget(TutorialWidgetProperties properties, Action? onSkipRequested = null);

    void HideTutorialWidget();

    /// <summary>Points at a place of the world. Any number may show at once.</summary>
    /// <param name="rotation">As the camera sees it; unturned, an arrow points down.</param>
    /// <returns>The pointer. Ending it removes it.</returns>
    Entity ShowTutorialPointer(
        Vector3 worldPosition, float worldScale = 1, Quaternion? rotation = null,
        TutorialPointerType tutorialPointerType = TutorialPointerType.Arrow);

    void RemoveAllTutorialPointers();

    /// <summary>Covers a control with a button that does nothing by itself. There is one at a time.</summary>
    PressArea InstantiateFakeButtonAtUiRect(UiNode uiRect);

    void ReleaseFakeButton();
}
