/*
 * Offers the game one method per kind of tracking event and turns each call into a record for the
 * service. The methods wrap a factory call in a delegate and give it to Send, which runs it only
 * while the service is recording. Performance measurement differs in that it samples in the
 * background first and then takes the same way.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Services.Tracking.Records;

namespace Kestrel.Tidewood.Game.Services.Tracking;

sealed class TrackingHelper(WexoTrackingService service, IWexoTrackingEventFactory factory)
    : GameService, ITrackingHelper
{
    const float PerformanceMeasureDurationInMs = 10000, PerformanceMeasureMinWaitTimeInMs = 500;
    const float CriticalFpsThreshold = 25;

    int PlayerLevel => Get<IPlayerService>().PlayerLevel.Current;

    /// <summary>
    /// The factory remembers each name it is asked for. Because it is only called while recording,
    /// a step that comes without consent isn't used up and can still be reported later.
    /// </summary>
    public void ClientFunnel(string eventName, ClientFunnelEventNamePostfix postfix) =>
        Send(() => factory.CreateClientFunnelEvent(eventName, postfix));

    public void DeviceInformation() => Send(factory.CreateDeviceInformationEvent);

    public void PerformanceMeasure(string trigger) => Guard.InBackground(async () =>
    {
        // Spares the ten seconds of measuring when nothing may be recorded. Send checks again
        // afterwards, because consent can be withdrawn in the meantime.
        if (!service.IsRecording) return;
        var measured = await new PerformanceMeasurer(Get<ITimeService>(), Get<IUpdateService>())
            .MeasureAsync(PerformanceMeasureDurationInMs, PerformanceMeasureMinWaitTimeInMs, CriticalFpsThreshold);
        // A null result doesn't match the pattern, so nothing is sent for it.
        if (measured is var (data, ratio)) Send(() => factory.CreatePerformanceMeasureEvent(trigger, data, ratio));
    });

    public void ShopFunnel(string stepName, int stepCount, int sessionId) =>
        Send(() => factory.CreateShopFunnelEvent(stepName, stepCount, sessionId));

    public void SendEarlyGameFunnel(int tutorialStep, string actionType, string actionName) =>
        Send(() => factory.CreateEarlyGameFunnelEvent(tutorialStep, actionType, actionName));

    public void SendFeedback(string feedbackText, WexoTrackingFeedbackSource feedbackSource) =>
        Send(() => factory.CreateFeedbackEvent(feedbackText, feedbackSource));

    public void SendApplicationOpenNotification(
        string notificationName, WexoTrackingNotificationActionType actionType, int notificationTimestamp) =>
        Send(() => factory.CreateNotificationTrackingEvents(notificationName, actionType, notificationTimestamp));

    public void SendIga(
        string placementId, WexoTrackingIgaActionType actionType, int rewardResourceId, int amount,
        string impressionId) =>
        Send(() => factory.CreateIgaTrackingEvents(placementId, actionType, rewardResourceId, amount, impressionId));

    public void SendFishing(
        int fishableId, WexoTrackingFishingActionType actionType, string lure, int rarity, int silver, int weight,
        int fishGroupId) =>
        Send(() => factory.CreateFishingTrackingEvents(
            fishableId, actionType, lure, rarity, silver, weight, fishGroupId));

    /// <summary>
    /// The level is read inside the delegate, so a missing player service is handled by the guard
    /// and doesn't disturb the dialog.
    /// </summary>
    public void SendDialogTracking(
        string dialogName, WexoTrackingDialogInteractionActionType actionType, string entryPoint) =>
        Send(() => factory.CreateDialogInteractionTrackingEvents(PlayerLevel, dialogName, actionType, entryPoint));

    public void SendDialogTrackingSpecialCase(
        string dialogName, TrackingDialogSpecialCaseActionType actionType, string entryPoint) =>
        Send(() => factory.CreateDialogInteractionSpecialCaseTrackingEvents(
            PlayerLevel, dialogName, actionType, entryPoint));

    /// <summary>Without consent the record isn't even built. A failure is logged, not thrown.</summary>
    void Send(Func<IWexoTrackingEvent?> create) => Guard.Run(() =>
    {
        // The factory returns null for a funnel step it has already reported, and the service
        // skips null.
        if (service.IsRecording) service.Send(create());
    });
}
