/*
 * Shows rewarded videos through an IAdMediation, with an ad unit chosen by platform and store.
 * InitializeSdk picks the unit and starts the mediation; OnMediationSdkInitialized then attaches
 * the callbacks and loads the first video. Later loads follow from callbacks: a video that was
 * hidden or failed to display asks for the next at once, a failed load asks again after a pause.
 * Loading, readiness and showing share rewardedAdUnitId, which must be set before the first load.
 */
using System.Globalization;
using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Services.Adverts.Networks;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Services.Adverts;

/// <summary>The game's account with the mediation on one platform.</summary>
sealed record MediationConfigData(Platform Platform, string DefaultRewardedAdUnitId, string SdkKey = "")
{
    public IReadOnlyList<RewardedAdUnitIdStoreOverride> StoreOverrides { get; init; } = [];

    /// <summary>
    /// The first override for the store wins, and the default serves stores without one. Only null
    /// falls through, so an override with an empty id would still be used.
    /// </summary>
    public string RewardedAdUnitId(StoreType store) =>
        StoreOverrides.FirstOrDefault(other => other.Store == store)?.RewardedAdUnitId ?? DefaultRewardedAdUnitId;
}

sealed record RewardedAdUnitIdStoreOverride(StoreType Store, string RewardedAdUnitId);

/// <summary>Keeps one video of the mediation loaded, and reports what each one earns.</summary>
sealed class MediationAdvertisementService(
    Stage stage, IAdMediation mediation, IReadOnlyList<MediationConfigData> configData, AAdvertisementService? fallback)
    : AAdvertisementService(stage, fallback)
{
    readonly Backoff backoff = new();
    string rewardedAdUnitId = "";
    /// <summary>
    /// Keeps the mediation from being asked about readiness before the first load, when the ad unit
    /// may not be chosen yet.
    /// </summary>
    bool didStartLoadingRewardedAdOnce;

    protected override bool IsAppGoingToBackgroundOnAdShow => mediation.LeavesGame;

    public void ShowTestSuite()
    {
        if (mediation.IsStarted) mediation.ShowDebugger();
        else Log.Error<MediationAdvertisementService>("Can't show test suite, SDK is not initialized");
    }

    protected override void InitializeSdk(IValue<long> playerId)
    {
        if (mediation.IsStarted) return;
        var platform = PlatformUtils.GetCurrentPlatform();
        if (configData.FirstOrDefault(data => data.Platform == platform) is not { } config)
        {
            Log.Error<MediationAdvertisementService>($"There is no mediation configuration for {platform}");
            return;
        }

        // Must come before Start, since LocalAdMediation raises Started within that call. The ad
        // unit has to be set by then too, because the handler loads the first video with it.
        mediation.Started += OnMediationSdkInitialized;
        rewardedAdUnitId = config.RewardedAdUnitId(Stage.Tools.Get<IPaymentOfferService>().StoreType);
        playerId.Watch(id => mediation.SetUserId(id.ToString(CultureInfo.InvariantCulture)));
        mediation.Start();
    }

    protected override bool IsVideoAdReadyToShowImpl() =>
        didStartLoadingRewardedAdOnce && mediation.IsRewardedAdReady(rewardedAdUnitId);

    protected override void ShowRewardedVideoAdImpl(string? placementId)
    {
        // Checked at the moment of showing, as a video may have gone since the caller looked.
        // Nothing is shown in that case, so no callback would follow, and false is reported here
        // instead.
        if (IsVideoAdReadyToShowImpl()) mediation.ShowRewardedAd(rewardedAdUnitId, placementId);
        else OnRewardedVideoWatchedEvent(false);
    }

    protected override bool TryGetPlacementId(AdvertisementPlacement placement, out string placementId) =>
        (placementId = placement.PlacementId) != "";

    void OnMediationSdkInitialized()
    {
        mediation.Started -= OnMediationSdkInitialized;
        mediation.AdLoaded += OnRewardedAdLoadedEvent;
        mediation.AdLoadFailed += _ => RetryLoading();
        mediation.AdDisplayFailed += OnRewardedAdFailedToDisplayEvent;
        mediation.AdDisplayed += OnRewardedVideoStartedEvent;
        mediation.AdHidden += OnRewardedAdDismissedEvent;
        mediation.RewardReceived += OnRewardedAdReceivedRewardEvent;
        mediation.RevenuePaid += ad => Stage.Events.SendEvent(new MediationAdRevenuePaidEvent(ad));
        LoadRewardedAd();
    }

    void LoadRewardedAd()
    {
        didStartLoadingRewardedAdOnce = true;
        try
        {
            mediation.LoadRewardedAd(rewardedAdUnitId);
        }
        catch (Exception exception)
        {
            // An exception counts as a failed load; without the retry no callback would follow to
            // start another one.
            Log.Exception<MediationAdvertisementService>(exception);
            RetryLoading();
        }
    }

    /// <summary>
    /// Tells listeners that there is no video, waits and loads again. A further failure leads back
    /// here, so the tries have no upper limit; the pauses come from backoff, which is reset only
    /// when a video loads.
    /// </summary>
    void RetryLoading() => Guard.InBackground(async () =>
    {
        OnRewardedVideoAvailabilityChangedEvent(false);
        await Stage.Loop.Delay(backoff.NextPauseInSeconds());
        LoadRewardedAd();
    });

    void OnRewardedAdLoadedEvent()
    {
        backoff.Reset();
        OnRewardedVideoAvailabilityChangedEvent(true);
    }

    void OnRewardedAdFailedToDisplayEvent(string error)
    {
        OnRewardedVideoWatchedEvent(false);
        Log.Warning<MediationAdvertisementService>($"Rewarded ad failed to display with error: {error}");
        LoadRewardedAd();
    }

    /// <summary>
    /// Reports false even after a reward. LocalAdMediation raises RewardReceived before AdHidden,
    /// so a watched video has reported true by then, while one closed early gets its only answer
    /// here.
    /// </summary>
    void OnRewardedAdDismissedEvent()
    {
        LoadRewardedAd();
        OnRewardedVideoWatchedEvent(false);
    }

    /// <summary>
    /// Negative revenue is raised to 0 before it is passed on: -1 becomes 0, and 0.02 stays 0.02.
    /// </summary>
    void OnRewardedAdReceivedRewardEvent(MediatedAdInfo ad) => OnRewardedVideoWatchedEvent(true, new(
        ad.NetworkName, MediationNetworkType.AttributionAdRevenueMediationNetworkTypeMediation,
        Math.Max(0, ad.Revenue), "USD", mediation.CountryCode, ad.AdUnitId, "RewardedVideo", ad.Placement,
        EcpmPayload: ""));
}
