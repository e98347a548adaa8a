using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.Tutorial.Presentation;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>Lets somebody speak beside the island, until the guidance ends.</summary>
public static class WidgetSteps
{
    extension(GuidanceController guidance)
    {
        /// <summary>
        /// If the player may skip it, it waits until they do; otherwise the guidance goes on at once.
        /// </summary>
        /// <param name="tutorialWidgetProperties">Null shows nothing, and leaves what is shown.</param>
        public async Task ShowTutorialWidgetAction(TutorialWidgetProperties? tutorialWidgetProperties)
        {
            if (tutorialWidgetProperties is null) return;
            var tutorial = guidance.Get<ITutorialService>();
            guidance.UndoAtEnd(tutorial.HideTutorialWidget);
            var isSkipped = !tutorialWidgetProperties.AllowSkip;
            tutorial.ShowTutorialWidget(tutorialWidgetProperties, () => isSkipped = true);
            await guidance.UntilAsync(() => isSkipped);
        }

        public void HideTutorialWidgetAction() => guidance.Get<ITutorialService>().HideTutorialWidget();
    }
}
