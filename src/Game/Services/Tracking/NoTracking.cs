/*
 * Accepts tracking calls and discards them, so features can report without checking for consent
 * first. One object can stand for both the delivery service and the helper.
 */
namespace Kestrel.Tidewood.Game.Services.Tracking;

/// <summary>Nothing is tracked: the player hasn't been asked for consent.</summary>
sealed class NoTracking : IWexoTrackingService, ITrackingHelper
{
    /// <summary>
    /// Empty, as the interface demands while there is no consent.
    /// </summary>
    public string AccountHash => "";
    public int InstanceId => 0;

    /// <summary>
    /// ClientFunnelStart and ClientFunnelEnd end here too, through the interface's default bodies.
    /// </summary>
    public void ClientFunnel(string eventName, ClientFunnelEventNamePostfix postfix) { }
    public void DeviceInformation() { }
    public void PerformanceMeasure(string trigger) { }
    public void ShopFunnel(string stepName, int stepCount, int sessionId) { }
    public void SendEarlyGameFunnel(int tutorialStep, string actionType, string actionName) { }
    public void SendFeedback(string feedbackText, WexoTrackingFeedbackSource feedbackSource) { }
    public void SendApplicationOpenNotification(string name, WexoTrackingNotificationActionType action, int time) { }
    /// <summary>
    /// The optional arguments have their defaults in the interface, so callers must hold an
    /// ITrackingHelper to leave them out.
    /// </summary>
    public void SendIga(string placement, WexoTrackingIgaActionType action, int reward, int amount, string id) { }
    public void SendDialogTracking(string name, WexoTrackingDialogInteractionActionType action, string from) { }
    public void SendDialogTrackingSpecialCase(string name, TrackingDialogSpecialCaseActionType action, string from) { }

    public void SendFishing(
        int id, WexoTrackingFishingActionType action, string lure, int rarity, int silver, int weight, int group) { }
}
