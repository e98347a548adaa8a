/*
 * Plays the rewarded videos of one network through an IDirectVideoNetwork and passes its callbacks
 * on to the base class. InitializeSdk subscribes to Started and then starts the network; the ad
 * callbacks are attached only when Started comes, in OnDirectVideoInitialized. A show goes out
 * through PlayAd, and its outcome comes back through AdRewarded and AdFinished. Each placement of
 * the game maps to the one default placement.
 */
using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Services.Adverts.Networks;
using Kestrel.Tidewood.Game.Services.Consent;

namespace Kestrel.Tidewood.Game.Services.Adverts;

/// <summary>Videos of a single network, all under one placement.</summary>
/// <param name="appId">Empty if the game has none on this platform.</param>
sealed class DirectVideoAdvertisementService(
    Stage stage, IDirectVideoNetwork network, string appId, AAdvertisementService? fallback)
    : AAdvertisementService(stage, fallback)
{
    const string DefaultPlacement = "RV_AUTO", ConsentMessageVersion = "1.0";

    protected override bool IsAppGoingToBackgroundOnAdShow => network.LeavesGame;

    protected override void InitializeSdk(IValue<long> playerId)
    {
        // Returning here leaves the network unstarted, with no ad callbacks and no pause listeners
        // attached.
        if (appId == "")
        {
            Log.Error<DirectVideoAdvertisementService>("The network isn't started: the application id is not set");
            return;
        }

        // Must come before Start: a network may raise Started within that call, as
        // LocalDirectVideoNetwork does, and the ad callbacks would then stay unattached.
        network.Started += OnDirectVideoInitialized;
        network.LogLevel = LogLevel.Error;
        network.Logged += (level, text) =>
        {
            if (level == LogLevel.Warning) Log.Warning<DirectVideoAdvertisementService>(text);
            if (level == LogLevel.Error) Log.Error<DirectVideoAdvertisementService>(text);
        };
        network.Start(appId);
        Stage.Events.AddListener<ApplicationDidEnterForegroundEvent>(_ => network.IsPaused = false);
        Stage.Events.AddListener<ApplicationDidExitForegroundEvent>(_ => network.IsPaused = true);
    }

    protected override void SetCoppaTarget() => network.IsUnderCoppa = false;

    protected override void SetGdprConsent() => network.UpdateConsentStatus(
        Stage.Tools.IsAllowed(ConsentCategory.DirectVideo) ? DirectVideoConsent.Accepted : DirectVideoConsent.Denied,
        ConsentMessageVersion);

    protected override bool IsVideoAdReadyToShowImpl() => network.IsAdAvailable(DefaultPlacement);

    protected override void ShowRewardedVideoAdImpl(string? placementId) =>
        network.PlayAd(placementId ?? DefaultPlacement);

    protected override bool TryGetPlacementId(AdvertisementPlacement placement, out string placementId)
    {
        placementId = DefaultPlacement;
        return true;
    }

    void OnDirectVideoInitialized()
    {
        // Detached first, so that a second Started can't attach the ad callbacks twice.
        network.Started -= OnDirectVideoInitialized;
        network.AdPlayableChanged += OnRewardedVideoAvailabilityChangedEvent;
        network.AdStarted += OnRewardedVideoStartedEvent;
        network.AdRewarded += () => OnRewardedVideoWatchedEvent(true);
        // A completed video may report twice: LocalDirectVideoNetwork raises AdRewarded and then
        // AdFinished with true.
        network.AdFinished += isComplete => OnRewardedVideoWatchedEvent(isComplete);
        network.IsSoundEnabled = false;
    }
}
