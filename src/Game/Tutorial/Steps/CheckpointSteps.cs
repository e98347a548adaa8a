using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Services.Tracking;
using Kestrel.Tidewood.Game.Tutorial.Guidances;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

/// <summary>How far the player has come: for the server, for tracking and for the log.</summary>
public static class CheckpointSteps
{
    extension(GuidanceController guidance)
    {
        /// <summary>
        /// From here on the lesson counts as finished, even if it is interrupted. It goes on all the same.
        /// </summary>
        public Task CheckpointAction(TutorialGuidance tutorialGuidance) =>
            guidance.Get<ITutorialService>().SaveFinishedGuidanceAsync(tutorialGuidance).WaitAsync(guidance.Stopped);

        public Task RevertCheckpointAction(TutorialGuidance tutorialGuidance) => guidance.Get<ITutorialService>()
            .RevertSavedFinishedGuidanceAsync(tutorialGuidance.Id).WaitAsync(guidance.Stopped);

        public void SendClientFunnelTrackingAction(string trackingEventName) =>
            guidance.Get<ITrackingHelper>().ClientFunnel(trackingEventName);

        /// <param name="tutorialStep">From 1; nothing is sent for 0.</param>
        public void SendEarlyGameEventTrackingAction(int tutorialStep, string actionType = "", string actionName = "")
        {
            var tracking = guidance.Get<ITrackingHelper>();
            if (tutorialStep > 0) tracking.SendEarlyGameFunnel(tutorialStep, actionType, actionName);
        }

        /// <summary>For a way that no run should take: the guidance stays there until it is stopped.</summary>
        public Task SendWarningLogAction(string logMessage)
        {
            Log.Warning(nameof(SendWarningLogAction), logMessage);
            return guidance.UntilAsync(() => false);
        }

        public void SuccessOrFailureAction(bool returnSuccess = true)
        {
            if (!returnSuccess) throw guidance.Failure();
        }
    }
}
