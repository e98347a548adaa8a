/*
 * Takes a rewarded video from the tap to the reward on behalf of the back-ends that derive from
 * it. ShowRewardedVideoAdAsync resolves the placement, waits for a video, and then either watches
 * it here or hands the request to the fallback. The derived class reports through the protected On
 * methods, which complete the two task sources that the waiting code awaits. Initialize comes
 * before this, as it applies the consent and starts the SDK.
 */
using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Profile.Settings;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Services.Consent;
using Kestrel.Tidewood.Game.Services.Tracking;

namespace Kestrel.Tidewood.Game.Services.Adverts;

/// <summary>What back-ends share: the wait for a video, the one running watch, the fallback, and tracking.</summary>
/// <param name="fallback">Shows the video when this one has none.</param>
abstract class AAdvertisementService(Stage stage, AAdvertisementService? fallback) : IAdvertisementService
{
    /// <summary>
    /// How long a request waits for a video before the fallback gets its turn.
    /// </summary>
    const double AdRequestTimeout = 2;

    /// <summary>
    /// A watch that isn't null means that a video is running. The availability source stays after
    /// its answer and is replaced by the next request that has to wait.
    /// </summary>
    TaskCompletionSource<bool>? availability, watch;
    /// <summary>
    /// Remembered for the started report, which doesn't say which placement it belongs to.
    /// </summary>
    string lastRequestedPlacementId = "";
    bool isInitialized;

    protected Stage Stage => stage;

    protected abstract bool IsAppGoingToBackgroundOnAdShow { get; }

    /// <summary>The fallback starts first, so that it is there even if this one fails.</summary>
    public void Initialize()
    {
        if (isInitialized) return;
        // Set before the work, so that a repeated call returns at once even if the first one
        // failed halfway.
        isInitialized = true;
        fallback?.Initialize();
        stage.Events.OnConsentChanged(ApplyConsent);
        // Applied once now and again on each change, and before the SDK starts, so that it starts
        // with the player's choice in place.
        ApplyConsent();
        InitializeSdk(stage.Tools.Get<IPlayerService>().PlayerId);
    }

    public bool IsVideoAdReadyToShow() =>
        Guard.Ask(this, 0, (self, _) => self.IsVideoAdReadyToShowImpl()) || fallback?.IsVideoAdReadyToShow() == true;

    public virtual bool IsVideoAdLimitReached(AdvertisementPlacement placement) => false;

    /// <summary>
    /// False stands for every end without a reward: limit reached, no video, another one running,
    /// broken off, or an exception. Only a cancellation reaches the caller.
    /// </summary>
    public async Task<bool> ShowRewardedVideoAdAsync(AdvertisementPlacement placement)
    {
        try
        {
            var hasId = TryGetPlacementId(placement, out var id);
            lastRequestedPlacementId = id;
            Track(id, WexoTrackingIgaActionType.Clicked);
            if (IsVideoAdLimitReached(placement)) return false;

            var isReady = await RequestRewardedVideoAdAsync(id);
            // Tested after the wait, since another call may have started its video in the
            // meantime. WatchAsync sets the field before its first await, so nothing on the same
            // thread can slip in between.
            if (watch is not null)
            {
                Log.Error<AAdvertisementService>("ShowRewardedVideoAdImpl requested but last video has not finished");
                return false;
            }
            if (isReady) return await WatchAsync(hasId ? id : null);
            return fallback is not null && await fallback.ShowRewardedVideoAdAsync(placement);
        }
        catch (Exception exception) when (exception is not OperationCanceledException)
        {
            Log.Exception(GetType(), exception);
            return false;
        }
    }

    protected virtual void InitializeSdk(IValue<long> playerId) { }

    protected virtual void SetGdprConsent() { }

    /// <summary>Tells the network whether the audience is under the children's privacy rule.</summary>
    protected virtual void SetCoppaTarget() { }

    protected abstract bool IsVideoAdReadyToShowImpl();

    /// <summary>Must lead to <see cref="OnRewardedVideoWatchedEvent"/>, however the video ends.</summary>
    protected abstract void ShowRewardedVideoAdImpl(string? placementId);

    protected abstract bool TryGetPlacementId(AdvertisementPlacement placement, out string placementId);

    protected void OnRewardedVideoStartedEvent() => Track(lastRequestedPlacementId, WexoTrackingIgaActionType.Started);

    /// <summary>The first report of a watch counts.</summary>
    protected void OnRewardedVideoWatchedEvent(bool hasFinishedWatching, AdRevenueEarnedEvent? revenue = null)
    {
        // Does nothing if no watch is running or the result is already set.
        watch?.TrySetResult(hasFinishedWatching);
        if (hasFinishedWatching && revenue is not null) stage.Events.SendEvent(revenue);
    }

    protected void OnRewardedVideoAvailabilityChangedEvent(bool isAvailable)
    {
        stage.Events.SendEvent(new AdvertisementAvailabilityChangedEvent());
        availability?.TrySetResult(isAvailable);
    }

    void ApplyConsent()
    {
        SetGdprConsent();
        SetCoppaTarget();
    }

    async Task<bool> RequestRewardedVideoAdAsync(string placementId)
    {
        Track(placementId, WexoTrackingIgaActionType.Requested);
        if (IsVideoAdReadyToShowImpl()) return true;

        // Requests that overlap share a pending source and get the same answer. A completed one
        // must be replaced, or its old answer would be taken for the new one.
        if (availability is not { Task.IsCompleted: false }) availability = new();
        var answer = availability.Task;
        // After a timeout the second await is skipped; it might never end.
        if (!await stage.Loop.EndsWithinAsync(AdRequestTimeout, answer) || !await answer) return false;
        Track(placementId, WexoTrackingIgaActionType.Loaded);
        return true;
    }

    async Task<bool> WatchAsync(string? placementId)
    {
        if (IsAppGoingToBackgroundOnAdShow) stage.Tools.Find<IGraphicsSettingsService>()?.IgnoreNextBackgroundChange();

        // The caller goes on after the network's last callback, not in the middle of them.
        watch = new(TaskCreationOptions.RunContinuationsAsynchronously);
        try
        {
            ShowRewardedVideoAdImpl(placementId);
            var isWatched = await watch.Task;
            if (isWatched) Track(placementId ?? "", WexoTrackingIgaActionType.Reward);
            return isWatched;
        }
        finally
        {
            // Cleared even if showing the video throws; otherwise later requests would be refused
            // as if it were still running.
            watch = null;
        }
    }

    void Track(string placementId, WexoTrackingIgaActionType action) =>
        stage.Tools.Get<ITrackingHelper>().SendIga(placementId, action);
}
