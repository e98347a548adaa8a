/*
 * Ends a chain of fallbacks, having none itself: no video is ever ready, and a show that is asked
 * for anyway is answered with false at once, without waiting for a callback.
 */
using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.Services.Adverts;

/// <summary>Never has a video.</summary>
sealed class EmptyAdvertisementService(Stage stage) : AAdvertisementService(stage, fallback: null)
{
    protected override bool IsAppGoingToBackgroundOnAdShow => false;

    protected override bool IsVideoAdReadyToShowImpl() => false;

    protected override void ShowRewardedVideoAdImpl(string? placementId) => OnRewardedVideoWatchedEvent(false);

    protected override bool TryGetPlacementId(AdvertisementPlacement placement, out string placementId)
    {
        placementId = "";
        return true;
    }
}
