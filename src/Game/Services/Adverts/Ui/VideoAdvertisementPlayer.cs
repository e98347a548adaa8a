using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Services;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Services.Adverts.Ui;

/// <summary>For services that show a video without a button of their own.</summary>
public sealed class VideoAdvertisementPlayer(Toolbox tools, Id<AdvertisementPlacement> placement)
{
    /// <summary>True if a video was watched. If there is none, that is said at the pointer.</summary>
    public async Task<bool> ShowVideoAdvertisementAsync()
    {
        var adverts = tools.Get<IAdvertisementService>();
        if (adverts.IsVideoAdReadyToShow())
            return await adverts.ShowRewardedVideoAdAsync(
                tools.Get<IBalancingDataService>().Current.AdvertisementPlacements[placement]);

        await tools.Get<IFloatingTextService>().ShowTextAsync(
            tools.Get<IInputService>().PointerPosition, LocalizerParams.CreateText("adverts.unavailable"));
        return false;
    }
}
