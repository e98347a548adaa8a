/*
 * Simulates a rewarded video, with settable readiness, outcome and length. A show runs
 * SimulateAdWatchAsync in the background, which sends the event for leaving the foreground, waits,
 * sends the one for coming back, and only then reports the outcome, so listeners to both events
 * have been told before the result arrives.
 */
using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.Services.Adverts;

/// <summary>For developers: shows nothing, but leaves the foreground for a moment as a network's video would.</summary>
sealed class EngineEditorAdvertisementService(Stage stage, AAdvertisementService? fallback)
    : AAdvertisementService(stage, fallback)
{
    public bool IsVideoReadyToShow { get; set; } = true;
    public bool SucceedVideoAdWatch { get; set; } = true;
    public int AdWatchDurationDelayMilliseconds { get; set; } = 500;

    protected override bool IsAppGoingToBackgroundOnAdShow => true;

    protected override bool IsVideoAdReadyToShowImpl() => IsVideoReadyToShow;

    protected override void ShowRewardedVideoAdImpl(string? placementId) => Guard.InBackground(SimulateAdWatchAsync);

    protected override bool TryGetPlacementId(AdvertisementPlacement placement, out string placementId)
    {
        placementId = "";
        return true;
    }

    async Task SimulateAdWatchAsync()
    {
        Stage.Events.SendEvent(new ApplicationDidExitForegroundEvent());
        // Delay takes seconds, so the default of 500 becomes 0.5; dividing by the integer 1000
        // would cut that to 0.
        await Stage.Loop.Delay(AdWatchDurationDelayMilliseconds / 1000d);
        Stage.Events.SendEvent(new ApplicationDidEnterForegroundEvent());
        OnRewardedVideoWatchedEvent(SucceedVideoAdWatch);
    }
}
