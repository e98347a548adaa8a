/*
 * Offers the game's own countdown as a video that is ready at any time. A show opens
 * InGameAdvertisementDialog in the background and hands its answer to OnRewardedVideoWatchedEvent:
 * true if the countdown ran out, false if the player gave up or the dialog couldn't be shown. The
 * platform affects only the placement id.
 */
using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Services.Adverts.Ui;

namespace Kestrel.Tidewood.Game.Services.Adverts;

/// <summary>The game's own countdown. It is always ready, so a reward is always on offer.</summary>
sealed class InGameAdvertisementService(Stage stage)
    : AAdvertisementService(stage, new EmptyAdvertisementService(stage))
{
    protected override bool IsAppGoingToBackgroundOnAdShow => false;

    protected override bool IsVideoAdReadyToShowImpl() => true;

    protected override void ShowRewardedVideoAdImpl(string? placementId) => Guard.InBackground(async () =>
        OnRewardedVideoWatchedEvent(await InGameAdvertisementDialog.ShowAsync(Stage.Tools.Get<IUiStackingService>())));

    /// <summary>The id only names the countdown in tracking.</summary>
    protected override bool TryGetPlacementId(AdvertisementPlacement placement, out string placementId)
    {
        placementId = PlatformUtils.GetCurrentPlatform() switch
        {
            Platform.Android => "NoFill_Andr",
            Platform.Ios => "NoFill_iOS",
            Platform.Uwp => "NoFill_UWP",
            _ => "",
        };
        // A platform without a case above has no id, and the answer is false.
        return placementId != "";
    }
}
