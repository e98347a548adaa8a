namespace Kestrel.Tidewood.Game.Services.Adverts;

/// <summary>Where in the game a video is offered.</summary>
public sealed record AdvertisementPlacement(string PlacementId);

/// <summary>Videos that a player may watch for a reward.</summary>
public interface IAdvertisementService
{
    bool IsVideoAdReadyToShow();

    bool IsVideoAdLimitReached(AdvertisementPlacement placement);

    /// <summary>True only if the player has earned the reward.</summary>
    Task<bool> ShowRewardedVideoAdAsync(AdvertisementPlacement placement);
}

/// <summary>Never has a video.</summary>
sealed class EmptyAdvertisementService : IAdvertisementService
{
    public bool IsVideoAdReadyToShow() => false;

    public bool IsVideoAdLimitReached(AdvertisementPlacement placement) => false;

    public Task<bool> ShowRewardedVideoAdAsync(AdvertisementPlacement placement) => Task.FromResult(false);
}
