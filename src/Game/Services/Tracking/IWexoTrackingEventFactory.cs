/*
 * Declares one method for each kind of tracking record, so that callers pass only what they know
 * of the occasion. The funnel methods can return null, which IWexoTrackingService.Send accepts, so
 * a result can go to it unchecked.
 */
using Kestrel.Tidewood.Game.Services.Tracking.Records;

namespace Kestrel.Tidewood.Game.Services.Tracking;

/// <summary>Builds tracking records. Callers give what is special to the occasion; it fills in the rest.</summary>
public interface IWexoTrackingEventFactory
{
    /// <summary>Null if this step has been reported in this run.</summary>
    WexoTrackingEventClientFunnel? CreateClientFunnelEvent(string eventName, ClientFunnelEventNamePostfix postfix);

    /// <summary>
    /// A default body, reachable only through the interface type; an implementer has to write just
    /// CreateClientFunnelEvent.
    /// </summary>
    WexoTrackingEventClientFunnel? CreateClientFunnelEventStart(string eventName) =>
        CreateClientFunnelEvent(eventName, ClientFunnelEventNamePostfix.Start);

    WexoTrackingEventClientFunnel? CreateClientFunnelEventEnd(string eventName) =>
        CreateClientFunnelEvent(eventName, ClientFunnelEventNamePostfix.End);

    WexoTrackingEventDeviceInformation CreateDeviceInformationEvent();

    /// <summary>
    /// The ratio arrives as finished text, as PerformanceMeasurer formats it, for example 0.250.
    /// </summary>
    WexoTrackingEventFpsAndMemoryUsage CreatePerformanceMeasureEvent(
        string performanceTrigger, WexoPerformanceMeasureData performanceData, string criticalFrameTimeRatio);

    WexoTrackingEventShopFunnel CreateShopFunnelEvent(string stepName, int stepCount, int sessionId);

    WexoTrackingEventEarlyGameFunnel CreateEarlyGameFunnelEvent(int tutorialStep, string actionType, string actionName);

    WexoTrackingEventFeedback CreateFeedbackEvent(string feedbackText, WexoTrackingFeedbackSource feedbackSource);

    WexoTrackingEventInGameAdvertisement CreateIgaTrackingEvents(
        string placementId, WexoTrackingIgaActionType actionType, int rewardResourceId, int amount,
        string impressionId);

    WexoTrackingEventAppOpenNotification CreateNotificationTrackingEvents(
        string notificationName, WexoTrackingNotificationActionType actionType, int notificationTimestamp);

    /// <summary>
    /// In the record, a fishableId of 0 passes validation only with the action "fail".
    /// </summary>
    WexoTrackingEventFishing CreateFishingTrackingEvents(
        int fishableId, WexoTrackingFishingActionType actionType, string lure, int rarity, int silver, int weight,
        int fishGroupId);

    /// <summary>
    /// The caller supplies the level here; the record counts a playerLevel of 0 as missing.
    /// </summary>
    WexoTrackingEventDialogInteraction CreateDialogInteractionTrackingEvents(
        int playerLevel, string dialogName, WexoTrackingDialogInteractionActionType actionType, string entryPoint);

    /// <summary>
    /// Gives the same record type as the method above, but takes its action from the special-case
    /// enum.
    /// </summary>
    WexoTrackingEventDialogInteraction CreateDialogInteractionSpecialCaseTrackingEvents(
        int playerLevel, string dialogName, TrackingDialogSpecialCaseActionType actionType, string entryPoint);
}
