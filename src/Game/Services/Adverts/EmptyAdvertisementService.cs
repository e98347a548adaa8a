using Kestrel.Tidewood.Design.Services;

namespace Kestrel.Tidewood.Game.Services.Adverts;

/// <summary>Never has a video.</summary>
sealed class EmptyAdvertisementService : IAdvertisementService
{
    public bool IsVideoAdReadyToShow() => false;

    public bool IsVideoAdLimitReached(AdvertisementPlacement placement) => false;

    public Task<bool> ShowRewardedVideoAdAsync(AdvertisementPlacement placement) => Task.FromResult(false);
}
