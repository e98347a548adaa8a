using Kestrel.Tidewood.Design.Quests.Conversations;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Ui.Dialogs;

namespace Kestrel.Tidewood.Game.Quests.Conversations;

/// <summary>
/// The whole window as a tap area; Enter and Space count as one. The first tap of a step ends its animations. Later
/// ones go on, once the step has been there for a moment and its own delay after the text has passed.
/// </summary>
sealed class ConversationInputHandler : UiNode, IPressable
{
    const float GeneralSkipDelay = .3f;

    ConversationStepNode? step;
    double generalDelayEnd;
    bool didSkipAnimations, isNextStepDelayFinished;

    public ConversationInputHandler() => BlocksPointer = true;

    public event Action? NextStepRequested, SkipAnimationsRequested, SkipDelayFinished;

    public void SetupConversationStep(ConversationStepNode next)
    {
        step = next;
        didSkipAnimations = false;
        isNextStepDelayFinished = false;
        generalDelayEnd = Stage.Loop.Now + GeneralSkipDelay;
    }

    /// <summary>The text is complete, so there is nothing left to skip.</summary>
    public void StartNextStepDelay() => InBackground(async () =>
    {
        didSkipAnimations = true;
        await Stage.Loop.Delay(step!.Script.SkipDelay, UntilDestroyed);
        isNextStepDelayFinished = true;
        SkipDelayFinished?.Invoke();
    });

    public void OnPress(PointerEvent pointer) => Tap();

    public void OnRelease(PointerEvent pointer) { }

    protected override void OnEnabled() => UntilOff(this.OnKey(UiInput.NextWords, Tap));

    void Tap()
    {
        if (step is null) return;
        if (!didSkipAnimations)
        {
            didSkipAnimations = true;
            SkipAnimationsRequested?.Invoke();
        }
        else if (Stage.Loop.Now >= generalDelayEnd && isNextStepDelayFinished && step.CheckDialogSkippable())
            NextStepRequested?.Invoke();
    }
}
