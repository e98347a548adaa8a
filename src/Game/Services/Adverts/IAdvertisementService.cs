using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Services.Adverts;

/// <summary>Listeners ask <see cref="IAdvertisementService.IsVideoAdReadyToShow"/> again.</summary>
public readonly record struct AdvertisementAvailabilityChangedEvent : IGameEvent;

/// <summary>Videos that a player may watch for a reward. What the reward is, the calling feature decides.</summary>
public interface IAdvertisementService
{
    bool IsVideoAdReadyToShow();

    /// <summary>By the advert network's own rules. The game's daily limits are action counters.</summary>
    bool IsVideoAdLimitReached(AdvertisementPlacement placement);

    /// <summary>True only if the player has earned the reward. It answers however the video ends.</summary>
    Task<bool> ShowRewardedVideoAdAsync(AdvertisementPlacement placement);
}
