/*
 * Offers lures for watching a video and shows, in turn, either the video button or a button that
 * says to come back later. CheckAdAvailability decides between them from the player timer and the
 * number of default lures held. It runs when the node is enabled, when amounts change, when the
 * timer is reached and after a video.
 */
using Kestrel.Tidewood.Design.Fishing;
using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Profile.PlayerTimers;
using Kestrel.Tidewood.Game.Services.Adverts.Ui;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Fishing.Lures;

/// <summary>A few of the basic lure for a video, once they have run out and the timer is free.</summary>
sealed class FreeLureOffer : UiNode
{
    readonly VideoAdvertisementButton video = new(AdvertisementPlacement.FishingLure);
    readonly Button alreadyWatched =
        new() { Icon = "hourglass", Label = new Localizer("lures.later"), IsAvailable = false };

    public FreeLureOffer()
    {
        Children = [video, alreadyWatched];
        video.SetAsynchronousAdWatchedCallback(async hasWatched =>
        {
            // The claim is awaited first, so the check below already sees the new end of the
            // timer.
            if (hasWatched) await Get<IFishingService>().ClaimTimerLureAsync();
            // The node may have been switched off while the claim was under way.
            if (IsEnabled) CheckAdAvailability();
        });
        // The button is never available, so a press ends up here and tells how long the timer
        // still runs.
        alreadyWatched.Refused = () => Get<IFloatingTextService>().ShowText(alreadyWatched, LocalizerParams.CreateText(
            "lures.alreadyWatched", LocalizerParams.CreateDurationFixed(Timers.GetTimerRemaining(TimerId))));
    }

    FishingConstants Constants => Get<IBalancingDataService>().Current.Constants.Fishing;
    IPlayerTimerService Timers => Get<IPlayerTimerService>();
    int TimerId => Constants.LureTimer?.Value ?? 0;

    protected override void OnEnabled()
    {
        // Adds up the amounts of all entries: entries of 2 and 3 would show 5.
        video.SetButtonLoca(LocalizerParams.CreateText("lures.free", Constants.FreeLure.Sum(lures => lures.Amount)));
        UntilOff(Get<LureInventoryChecker>().OnChange(CheckAdAvailability));
        Listen<PlayerTimerReachedEvent>(reached =>
        {
            // Other timers of the player raise the same event and are ignored.
            if (reached.TimerId == TimerId) CheckAdAvailability();
        });
        CheckAdAvailability();
    }

    void CheckAdAvailability()
    {
        var isTimerFree = Timers.IsTimerAvailable(TimerId);
        var hasLures = Get<LureInventoryChecker>().GetInventoryAmount(Constants.DefaultLure ?? default) > 0;

        // With lures in hand the video button shows but is disabled, whatever the timer says. With
        // none, a free timer shows it ready for use, and a running timer shows the other button
        // instead.
        video.Active = isTimerFree || hasLures;
        alreadyWatched.Active = !video.Active;
        video.SetForcedDisable(hasLures);
        video.SetAllAdsWatched(!isTimerFree);
        // Gives the disabled button a text that asks to use up the lures first, while forceDisable
        // keeps the video from being started.
        if (hasLures) video.EnableDisabledButton(LocalizerParams.CreateText("lures.useUpFirst"), forceDisable: true);
    }
}
