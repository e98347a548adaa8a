using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Profile.PlayerActionCounters;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Services.Adverts.Ui;

/// <summary>For services that show a video without a button of their own.</summary>
public sealed class VideoAdvertisementPlayer(Toolbox tools, Id<AdvertisementPlacement> placement)
{
    /// <summary>True if a video was watched. If there is none, or no more today, that is said at the pointer.</summary>
    public async Task<bool> ShowVideoAdvertisementAsync()
    {
        var adverts = tools.Get<IAdvertisementService>();
        var place = tools.Get<IBalancingDataService>().Current.AdvertisementPlacements[placement];
        var limit = tools.LimitOf(place);
        if (limit is null && adverts.IsVideoAdReadyToShow()) return await adverts.ShowRewardedVideoAdAsync(place);

        await tools.Get<IFloatingTextService>().ShowTextAsync(
            tools.Get<IInputService>().PointerPosition, limit ?? LocalizerParams.CreateText("adverts.unavailable"));
        return false;
    }
}

static class VideoLimits
{
    /// <summary>Says when one more video there is rewarded; null if it is now.</summary>
    public static LocalizerParams? LimitOf(this Toolbox tools, AdvertisementPlacement placement)
    {
        var counters = tools.Get<IPlayerActionCountersService>();
        return placement.ActionCounterId is { } id
            && counters.IsActionLimitReached(tools.Get<IBalancingDataService>().Current.PlayerActionCounters[id])
                ? LocalizerParams.CreateText("adverts.limitReached", LocalizerParams.CreateDurationFixed(
                    counters.GetTimeInSecondsUntilNextReset(id.Value)))
                : null;
    }
}
