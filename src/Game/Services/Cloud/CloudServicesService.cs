/*
 * Connects the game to a cloud provider for push messages, analytics and crash reports. StartAsync
 * checks the provider's dependencies, and only if they are available does Start attach the
 * handlers and apply the consent; otherwise the service stays idle and gives out an empty token.
 * Consent changes run through UpdateConsent, which switches collection on or off. The push token
 * can arrive by event or by request, and both ways end in the same field.
 */
using System.Globalization;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Services.Adverts;
using Kestrel.Tidewood.Game.Services.Consent;

namespace Kestrel.Tidewood.Game.Services.Cloud;

/// <summary>Push messages, analytics and crash reports.</summary>
public interface ICloudServicesService
{
    /// <summary>Empty if none could be had in time.</summary>
    Task<string> GetMessagingTokenAsync();
}

/// <summary>The player has come to the game by a push message.</summary>
/// <param name="DeliveryTimestamp">0 if it is unknown.</param>
public sealed record PushNotificationOpenedEvent(string CategoryId, int DeliveryTimestamp) : IGameEvent;

/// <param name="adPlatform">The name of the advert mediation.</param>
sealed class CloudServicesService(ICloudProvider cloud, string adPlatform) : GameService, ICloudServicesService
{
    public const string PlayerNameKey = "PlayerName";
    const double MessageTokenTimeout = 10;

    string messagingToken = "";
    bool isAvailable;

    public async Task StartAsync()
    {
        var check = cloud.CheckAndFixDependenciesAsync();
        // The check is awaited again only once it has ended in time, to read its result; one that
        // takes longer than ten seconds counts as unavailable.
        var status = await Loop.EndsWithinAsync(MessageTokenTimeout, check)
            ? await check
            : CloudDependencyStatus.Unavailable;
        isAvailable = status == CloudDependencyStatus.Available;
        if (isAvailable) Start();
        else Log.Error<CloudServicesService>($"The dependencies of the cloud services are {status}");
    }

    public async Task<string> GetMessagingTokenAsync()
    {
        if (messagingToken != "" || !isAvailable) return messagingToken;
        // The outcome of the wait is ignored because the token comes through the field, which
        // stays empty if none arrived in time.
        await Loop.EndsWithinAsync(MessageTokenTimeout, RequestTokenAsync());
        return messagingToken;
    }

    void Start()
    {
        cloud.ReportsUncaughtExceptionsAsFatal = true;
        cloud.TokenReceived += token => messagingToken = token;
        cloud.MessageReceived += OnMessageReceived;
        // Comes after TokenReceived has its handler, because LocalCloudProvider raises that event
        // from within this setter.
        cloud.IsTokenRegistrationOnInitEnabled = true;

        Events.OnConsentChanged(() =>
        {
            // UpdateConsent has switched collection off before the records are deleted, so none
            // are added in between.
            if (!UpdateConsent()) cloud.DeleteRecords();
        });
        Events.AddListener<MediationAdRevenuePaidEvent>(paid => LogAdImpression(paid.AdInfo));
        var player = Get<IPlayerService>();
        player.PlayerId.Watch(id => cloud.CrashUserId = $"{id}");
        player.PlayerName.Watch(name => cloud.SetCrashKey(PlayerNameKey, name));
        player.PlayerLevel.Watch(level => cloud.SetCrashKey("PlayerLevel", $"{level}"));
        Loop.Quitting.Register(() =>
        {
            SetCollectionEnabled(false);
            cloud.MessageReceived -= OnMessageReceived;
        });
        // The handler above acts on changes, so the present consent is applied here once.
        UpdateConsent();
    }

    /// <summary>An answer after the timeout still counts for later calls.</summary>
    async Task RequestTokenAsync()
    {
        try
        {
            messagingToken = await cloud.RequestTokenAsync();
        }
        catch (Exception exception)
        {
            Log.Exception<CloudServicesService>(exception);
        }
    }

    /// <summary>Tells whether analytics are allowed.</summary>
    bool UpdateConsent()
    {
        var analytics = Stage.Tools.IsAllowed(ConsentCategory.CloudServicesAnalytics);
        var ads = Stage.Tools.IsAllowed(ConsentCategory.CloudServicesAdStorage);
        // One answer about adverts fills three fields. With adverts refused and analytics allowed,
        // those three are false and collection still runs.
        cloud.SetConsent(new(AdStorage: ads, AdUserData: ads, AdPersonalization: ads, AnalyticsStorage: analytics));
        SetCollectionEnabled(analytics);
        return analytics;
    }

    void SetCollectionEnabled(bool isEnabled)
    {
        cloud.IsAnalyticsCollectionEnabled = isEnabled;
        cloud.IsCrashCollectionEnabled = isEnabled;
    }

    void LogAdImpression(MediatedAdInfo ad) => cloud.LogEvent("ad_impression", new Dictionary<string, object>
    {
        ["ad_platform"] = adPlatform,
        ["ad_source"] = ad.NetworkName,
        ["ad_unit_name"] = ad.AdUnitId,
        ["ad_format"] = ad.AdFormat,
        ["currency"] = "USD",
        ["value"] = ad.Revenue,
    });

    void OnMessageReceived(PushMessage? message)
    {
        if (message?.Data is not { } data)
        {
            Log.Warning<CloudServicesService>("A push message without data has arrived");
            return;
        }
        // Messages that merely arrived, or that name no category, end here without a log entry.
        if (!message.WasOpened || !data.TryGetValue("categoryId", out var categoryId)) return;
        Guard.Run(() =>
        {
            // Text that is no int, such as a number above 2147483647, becomes 0, which the event
            // takes as unknown.
            var time = int.TryParse(data["deliveryTimestamp"], CultureInfo.InvariantCulture, out var read) ? read : 0;
            Events.SendEvent(new PushNotificationOpenedEvent(categoryId, time));
        });
    }
}
