using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.Services.Adverts.Ui;

public readonly record struct StatusTarget(SceneObject Target, bool ShouldBeEnabledWhenAdIsAvailable = true);

/// <summary>Switches parts of a view on or off by whether a video is ready. It doesn't look at limits.</summary>
public sealed class VideoAdvertisementAvailableStatusDisplay(params StatusTarget[] targets) : Component
{
    protected override void OnEnabled()
    {
        Listen<AdvertisementAvailabilityChangedEvent>(_ => CheckAdStatus());
        CheckAdStatus();
    }

    void CheckAdStatus()
    {
        var isReady = Get<IAdvertisementService>().IsVideoAdReadyToShow();
        foreach (var (target, whenAvailable) in targets) target.Active = isReady == whenAvailable;
    }
}
