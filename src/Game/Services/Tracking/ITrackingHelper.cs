using Kestrel.Tidewood.Engine.Ui.Views;

namespace Kestrel.Tidewood.Game.Services.Tracking;

/// <summary>
/// The points at which features report what the player does. A call returns at once and never fails; without the
/// player's consent it records nothing.
/// </summary>
public interface ITrackingHelper
{
    /// <summary>A step that a run of the game has reached. Each name is reported once per run.</summary>
    void ClientFunnel(string eventName, ClientFunnelEventNamePostfix postfix = ClientFunnelEventNamePostfix.None);

    void ClientFunnelStart(string eventName) => ClientFunnel(eventName, ClientFunnelEventNamePostfix.Start);

    void ClientFunnelEnd(string eventName) => ClientFunnel(eventName, ClientFunnelEventNamePostfix.End);

    void DeviceInformation();

    /// <summary>Measures frame rate and memory for ten seconds, then reports them.</summary>
    void PerformanceMeasure(string trigger);

    void ShopFunnel(string stepName, int stepCount, int sessionId);

    void SendEarlyGameFunnel(int tutorialStep, string actionType, string actionName);

    void SendFeedback(string feedbackText, WexoTrackingFeedbackSource feedbackSource);

    /// <param name="notificationTimestamp">0 means now.</param>
    void SendApplicationOpenNotification(
        string notificationName, WexoTrackingNotificationActionType actionType, int notificationTimestamp);

    /// <summary>A step of a rewarded video.</summary>
    void SendIga(
        string placementId, WexoTrackingIgaActionType actionType, int rewardResourceId = 0, int amount = 0,
        string impressionId = "");

    void SendFishing(
        int fishableId, WexoTrackingFishingActionType actionType, string lure, int rarity = 0, int silver = 0,
        int weight = 0, int fishGroupId = 0);

    /// <summary>Dialogs needn't call this: it is enough to open them with a <see cref="View.EntryPoint"/>.</summary>
    void SendDialogTracking(string dialogName, WexoTrackingDialogInteractionActionType actionType, string entryPoint);

    /// <summary>For a button, adding a <see cref="DialogButtonTrackingHandler"/> is enough.</summary>
    void SendDialogTrackingSpecialCase(
        string dialogName, TrackingDialogSpecialCaseActionType actionType, string entryPoint);
}
