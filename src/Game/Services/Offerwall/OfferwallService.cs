/*
 * Connects to a network of offers and keeps one placement loaded, so that the offerwall can be
 * opened on demand. Start hooks up the events before it connects. A successful connection creates
 * the placement and requests content, and a failed one is tried again after a pause from the
 * backoff. ShowOfferwallAsync relies on the placement made there and waits a short time for its
 * content.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Services.Tracking;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Services.Offerwall;

sealed class OfferwallService(IOfferwallNetwork network, string sdkKey) : GameService, IOfferwallService
{
    const string PlacementName = "Offerwall";
    const double ContentLoadTimeout = 5, ContentReadyCheckInterval = .1;
    const int MinPlayerLevel = 15;

    readonly Backoff backoff = new();
    IOfferwallPlacement? placement;

    bool IsFlagActive => Get<IFeatureFlagService>().IsFeatureFlagActive(FeatureFlagType.FeatureFlagOfferWall);

    /// <summary>Once the server has told its flags. With the flag off, nothing connects in this run.</summary>
    public void Start()
    {
        if (!IsFlagActive) return;
        network.Connected += OnConnectSuccess;
        network.ConnectFailed += OnConnectFailed;
        network.ConnectWarning += (code, message) =>
            Log.Warning<OfferwallService>($"Connected with warning {code}: {message}");
        // The user id contains the player id, so the network has to be told when the player
        // changes.
        Get<IPlayerService>().PlayerId.Watch(_ => network.SetUserId(GetUserId()));
        ConnectOfferwall();
    }

    /// <summary>
    /// The flag and the level are read at each call, so both can change the answer while the
    /// connection stays up. Level 14 is refused, level 15 passes.
    /// </summary>
    public bool IsOfferwallAvailable() =>
        IsFlagActive && Get<IPlayerService>().PlayerLevel.Current >= MinPlayerLevel && network.IsConnected;

    public async Task<bool> ShowOfferwallAsync()
    {
        if (!network.IsSupported) return Fail("Can't show offerwall because it's not available on this platform");
        if (placement is null) return Fail("Can't show offerwall because placement wasn't created");

        // Looks every 0.1 seconds for up to 5 seconds. The check is repeated after the loop
        // because the content may arrive during the last pause, and content that is ready at once
        // is shown without a delay.
        var end = Loop.Now + ContentLoadTimeout;
        while (!placement.IsContentReady && Loop.Now < end) await Loop.Delay(ContentReadyCheckInterval);
        if (!placement.IsContentReady) return Fail("Can't show offerwall because content load timed out");
        placement.ShowContent();
        return true;
    }

    static bool Fail(string reason)
    {
        Log.Error<OfferwallService>(reason);
        return false;
    }

    string GetUserId() => FormattableString.Invariant(
        $"{Get<IWexoTrackingService>().InstanceId}-{Get<IPlayerService>().PlayerId.Current}");

    void ConnectOfferwall()
    {
        // A retry comes after a pause, in which the network may have connected already.
        if (!network.IsConnected) network.Connect(sdkKey, GetUserId(), isLoggingEnabled: false);
    }

    void OnConnectSuccess()
    {
        backoff.Reset();
        // Connected can be raised more than once. The placement is kept, since subscribing to it
        // again would double its handlers.
        if (placement is null)
        {
            placement = network.CreatePlacement(PlacementName);
            placement.RequestFailed += error => Log.Error<OfferwallService>(
                $"Content request for placement {placement.Name} failed with error {error}");
            // Showing uses the content up, so the next is loaded as soon as this one is closed.
            placement.ContentDismissed += placement.RequestContent;
        }
        placement.RequestContent();
    }

    void OnConnectFailed(int code, string message) => Guard.InBackground(async () =>
    {
        Log.Error<OfferwallService>($"Connecting failed with error {code}: {message}. It is tried again.");
        await Loop.Delay(backoff.NextPauseInSeconds());
        ConnectOfferwall();
    });
}
