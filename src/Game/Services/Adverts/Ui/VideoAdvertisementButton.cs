using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Profile.PlayerActionCounters;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Services.Adverts.Ui;

public enum VideoButtonLook { Watchable, Disabled, AlreadyWatched }

/// <summary>
/// Shows a video and tells its owner whether it was watched. While there is none, or the placement's daily limit is
/// reached, it is grey and says why when pressed.
/// </summary>
public sealed class VideoAdvertisementButton : Button
{
    readonly Id<AdvertisementPlacement> placementId;
    readonly Localizer text = new("adverts.watch") { MaxLines = 1 };
    Func<Task<bool>>? preCheck;
    Func<bool, Task>? adWatched;
    LocalizerParams? reason;
    bool isForcedDisabled, areAllAdsWatched;

    public VideoAdvertisementButton(Id<AdvertisementPlacement> placement)
    {
        placementId = placement;
        Icon = "video";
        Label = text;
        Refused = () =>
        {
            CheckAdStatus(); // The time until the next one goes on.
            if (reason is not null) Get<IFloatingTextService>().ShowText(this, reason);
        };
    }

    public VideoButtonLook CurrentLook { get; private set; }

    DesignData Design => Get<IBalancingDataService>().Current;
    AdvertisementPlacement Placement => Design.AdvertisementPlacements[placementId];

    /// <summary>Runs before the video; false ends the press.</summary>
    public void SetAsynchronousPreCheckCallback(Func<Task<bool>>? callback) => preCheck = callback;

    /// <summary>Runs after the video, with whether it was watched: the place to ask for the reward.</summary>
    public void SetAsynchronousAdWatchedCallback(Func<bool, Task>? callback) => adWatched = callback;

    public void SetButtonLoca(LocalizerParams label) => text.Shows = label;

    /// <summary>While forced, the look stays as it is. This doesn't refresh it.</summary>
    public void SetForcedDisable(bool forceDisable) => isForcedDisabled = forceDisable;

    /// <summary>While all are watched, the look is the owner's to set.</summary>
    public void SetAllAdsWatched(bool allAdsWatched)
    {
        areAllAdsWatched = allAdsWatched;
        CheckAdStatus();
    }

    public void EnableAdButton() => Show(VideoButtonLook.Watchable, null);

    public void EnableDisabledButton(LocalizerParams why, bool forceDisable)
    {
        isForcedDisabled = forceDisable;
        Show(VideoButtonLook.Disabled, why);
    }

    /// <param name="told">Floats up when it is pressed, such as "adverts.watched".</param>
    public void EnableCompletedButton(LocalizerParams told) => Show(VideoButtonLook.AlreadyWatched, told);

    protected override void OnEnabled()
    {
        Listen<AdvertisementAvailabilityChangedEvent>(_ => CheckAdStatus());
        Listen<PlayerActionCountersChangedEvent>(_ => CheckAdStatus());
        CheckAdStatus();
    }

    protected override async Task RunAsync()
    {
        if (preCheck is not null && !await preCheck()) return;

        // Owners may give a recycled button another callback while the video runs.
        var callback = adWatched;
        var isWatched = await Get<IAdvertisementService>().ShowRewardedVideoAdAsync(Placement);
        if (callback is not null) await callback(isWatched);
        CheckAdStatus();
    }

    void CheckAdStatus()
    {
        if (!IsEnabled || isForcedDisabled || areAllAdsWatched) return;
        var adverts = Get<IAdvertisementService>();
        if (Stage.Tools.LimitOf(Placement) is { } limit) EnableDisabledButton(limit, forceDisable: false);
        else if (!adverts.IsVideoAdLimitReached(Placement) && adverts.IsVideoAdReadyToShow()) EnableAdButton();
        else EnableDisabledButton(LocalizerParams.CreateText("adverts.unavailable"), forceDisable: false);
    }

    void Show(VideoButtonLook look, LocalizerParams? why)
    {
        CurrentLook = look;
        reason = why;
        IsAvailable = look == VideoButtonLook.Watchable;
        Icon = look == VideoButtonLook.AlreadyWatched ? "yes" : "video";
    }
}
