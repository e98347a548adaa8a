using Kestrel.Tidewood.Game.Inbox.Toasts;
using Kestrel.Tidewood.Game.Tutorial.Guidances;

namespace Kestrel.Tidewood.Game.Tutorial.Steps;

public static class ToastSteps
{
    /// <summary>One for all guidances: two pauses and one resume let the toasts go on.</summary>
    static readonly object Holder = new();

    extension(GuidanceController guidance)
    {
        /// <summary>Holds toasts back until the guidance ends or lets them go on.</summary>
        public void PauseResumeInGameNotificationAction(bool pauseNotifications)
        {
            var toasts = guidance.Get<IInGameNotificationService>();
            guidance.UndoAtEnd(toasts.EndTutorialPause);
            if (pauseNotifications) toasts.PauseNotifications(Holder);
            else toasts.EndTutorialPause();
        }
    }

    internal static void EndTutorialPause(this IInGameNotificationService toasts) => toasts.ResumeNotifications(Holder);
}
