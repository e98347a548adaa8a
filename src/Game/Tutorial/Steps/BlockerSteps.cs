using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Tutorial.Guidances;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>Keeps the pointer from the interface, or catches what it does there, until the guidance ends.</summary>
public static class BlockerSteps
{
    extension(GuidanceController guidance)
    {
        public void BlockUnblockAllUiAction(bool isBlocked)
        {
            var tutorial = guidance.Get<ITutorialService>();
            guidance.UndoAtEnd(tutorial.HideUiBlocker);
            if (isBlocked) tutorial.ShowFullScreenUiBlocker();
            else tutorial.HideUiBlocker();
        }

        /// <inheritdoc cref="FindingSteps.FindQuestTaskGuidanceButtonUiRect"/>
        public void BlockAllUiExceptQuestTaskGuidanceButton(int taskIndex) =>
            guidance.BlockAllBut(guidance.FindQuestGuidanceButton(taskIndex)
                ?? throw guidance.Failure($"Could not find a QuestGuidanceButton for taskIndex {taskIndex}"));

        /// <summary>Covers a control with a button that does nothing by itself: a question can wait for it.</summary>
        public PressArea SpawnFakeButtonAtUiRectAction(UiNode uiRect)
        {
            var tutorial = guidance.Get<ITutorialService>();
            guidance.UndoAtEnd(tutorial.ReleaseFakeButton);
            return tutorial.InstantiateFakeButtonAtUiRect(uiRect);
        }

        public void ReleaseTutorialButtonAction(PressArea? spawnedButton)
        {
            if (spawnedButton is not null) guidance.Get<ITutorialService>().ReleaseFakeButton();
        }

        internal void BlockAllBut(UiNode control)
        {
            var tutorial = guidance.Get<ITutorialService>();
            guidance.UndoAtEnd(tutorial.HideUiBlocker);
            tutorial.ShowUiBlocker(control);
        }
    }
}
