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
        var isAtLimit = tools.IsDailyLimitReached(place);
        if (!isAtLimit && adverts.IsVideoAdReadyToShow()) return await adverts.ShowRewardedVideoAdAsync(place);

        await tools.Get<IFloatingTextService>().ShowTextAsync(
            tools.Get<IInputService>().PointerPosition,
            LocalizerParams.CreateText(isAtLimit ? "adverts.limitReached" : "adverts.unavailable"));
        return false;
    }
}

static class VideoLimits
{
    /// <summary>Whether the server would refuse the reward for one more video there.</summary>
    public static bool IsDailyLimitReached(this Toolbox tools, AdvertisementPlacement placement) =>
        placement.ActionCounterId is { } counter && tools.Get<IPlayerActionCountersService>()
            .IsActionLimitReached(tools.Get<IBalancingDataService>().Current.PlayerActionCounters[counter]);
}
