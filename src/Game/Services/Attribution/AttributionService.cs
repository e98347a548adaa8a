/*
 * Forwards milestones, validated purchases and advert revenue to an attribution network while
 * consent is given, the player is known and the game is not quitting. Start subscribes to
 * everything; from then on a consent change or a new player id calls UpdateConsent, which
 * initializes, starts or stops the network. Milestones and purchases go out through
 * SendTrackingEvent, advert revenue through its own handler, and both check MaySend at the moment
 * of sending.
 */
using System.Globalization;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Services.Adverts;
using Kestrel.Tidewood.Game.Services.Consent;
using Kestrel.Tidewood.Game.Services.Tracking;
using Kestrel.Tidewood.Game.Shop;
using Kestrel.Tidewood.Game.Tutorial;
using static Kestrel.Tidewood.Game.Services.Adverts.MediationNetworkType;

namespace Kestrel.Tidewood.Game.Services.Attribution;

static class AttributionEventsKestrel
{
    public const string GuildJoined = "attr_guild_join", LevelAchieved = "attr_level_achieved";
}

/// <summary>The network runs only while the player is known and has consented.</summary>
sealed class AttributionService(IAttributionNetwork network, AttributionSettings settings)
    : GameService, IAttributionService
{
    const string Purchase = "attr_purchase";
    const int CustomMediation = 13, DirectMonetization = 14;

    /// <summary>
    /// Kept even while the network is not running, so that StartSdk can hand it over later.
    /// </summary>
    string? uninstallToken;
    /// <summary>
    /// Started implies initialized. Initialized alone means that consent is given but the player id
    /// is still 0.
    /// </summary>
    bool isSdkInitialized, isSdkStarted;

    /// <summary>The switch for milestones and advert revenue.</summary>
    public bool ShouldSendCustomTrackingEvents { get; init; } = true;

    /// <summary>The consent is asked anew each time, as its event comes up to a second late.</summary>
    bool IsAllowed => Stage.Tools.IsAllowed(ConsentCategory.Attribution);

    bool IsRunning => isSdkStarted && !Loop.IsQuitting && IsAllowed;

    bool MaySend => ShouldSendCustomTrackingEvents && IsRunning;

    public void Start()
    {
        network.AppOpenAttributionReceived += data => Events.SendEvent(new AttributionAttributionReceivedEvent(data));
        Events.AddListener<TutorialCompletedEvent>(_ => SendTrackingEvent("attr_tutorial_completion"));
        Events.AddListener<PlayerLevelUpEvent>(OnPlayerLevelUp);
        Events.AddListener<OfferPurchaseValidatedEvent>(OnOfferPurchaseValidated);
        Events.AddListener<GuildJoinedEvent>(_ => SendTrackingEvent(AttributionEventsKestrel.GuildJoined));
        Events.AddListener<AdRevenueEarnedEvent>(OnAdRevenueEarned);
        Events.AddListener<BuildingUpgradeEvent>(upgrade => SendTrackingEvent($"attr_bu_{upgrade.BuildingName}"));
        Events.OnConsentChanged(() =>
        {
            // By the time UpdateConsent returns false it has called Stop, so the records are
            // deleted only once the network no longer runs.
            if (!UpdateConsent()) network.DeleteRecords();
        });
        Loop.Quitting.Register(() => Guard.Run(Stop));
        // Consent given before the player is known leaves the network waiting; the new id gets it
        // started. The result is ignored, so this path deletes no records.
        Get<IPlayerService>().PlayerId.Watch(_ => Guard.Run(() => UpdateConsent()));
    }

    /// <summary>The login asks for it before the player is known, and so before the network runs.</summary>
    public string GetAttributionId() => isSdkInitialized && IsAllowed ? network.AttributionId : "";

    public void UpdateServerUninstallToken(string? token)
    {
        // An empty token leaves the last one in place. This also ends the call from StartSdk when
        // no token has come yet.
        if (string.IsNullOrEmpty(token)) return;
        uninstallToken = token;
        if (IsRunning) Guard.Run(token, network.UpdateUninstallToken);
    }

    /// <summary>Tells whether the player has consented.</summary>
    bool UpdateConsent()
    {
        var isAllowed = Get<IConsentManagementService>()
            .HasUserGivenConsent(ConsentCategory.Attribution, out var rejectedVendors);
        if (isAllowed && !isSdkInitialized)
        {
            network.Initialize(settings);
            isSdkInitialized = true;
        }
        // Set before StartSdk, so that the rejected partners are known when the network starts.
        // After a refusal it still runs once, as Stop resets the flag only afterwards.
        if (isSdkInitialized) network.SetSharingFilter(rejectedVendors);

        if (!isAllowed) Stop();
        else if (Get<IPlayerService>().PlayerId.Current is not 0 and var playerId) StartSdk(playerId);
        return isAllowed;
    }

    void StartSdk(long playerId)
    {
        // Comes before the early return, so that a change of player also reaches a network that is
        // already started.
        network.SetCustomerUserId(Get<IWexoTrackingService>().GetPing(playerId));
        if (isSdkStarted) return;
        network.Start();
        // Must be set before the token is passed on, because UpdateServerUninstallToken sends it
        // only while IsRunning.
        isSdkStarted = true;
        UpdateServerUninstallToken(uninstallToken);
    }

    void Stop()
    {
        if (!isSdkInitialized) return;
        // Cleared before the call, so the service counts as stopped even if the network throws. A
        // later consent then initializes it anew.
        isSdkInitialized = isSdkStarted = false;
        network.Stop();
    }

    void SendTrackingEvent(string name, Dictionary<string, string>? values = null)
    {
        if (!MaySend) return;
        values ??= [];
        if (settings.IsDebugModeEnabled) Log.Debug<AttributionService>(name + GetEventValuesString(values));
        network.SendEvent(name, values);
    }

    static string GetEventValuesString(Dictionary<string, string> values) =>
        values.Count == 0 ? "" : $" ({string.Join(' ', values.Select(value => $"{value.Key}: {value.Value} |"))})";

    void OnPlayerLevelUp(PlayerLevelUpEvent levelUp)
    {
        SendTrackingEvent($"attr_level{levelUp.NewLevel}_achieved");
        SendTrackingEvent(AttributionEventsKestrel.LevelAchieved);
    }

    void OnOfferPurchaseValidated(OfferPurchaseValidatedEvent purchase)
    {
        var contentId = Design.Offers.Find(new(purchase.OfferBalancingId))?.Name ?? $"{purchase.OfferBalancingId}";
        var product = purchase.PurchasedPackage.PurchasingPackage.PaymentPackage;
        // The invariant culture keeps the point in 4.99 where the device would write 4,99. A price
        // that can't be read is sent as empty text.
        var revenue = product.TryGetPriceAsFloat(out var price) ? price.ToString(CultureInfo.InvariantCulture) : "";
        SendTrackingEvent(Purchase, new()
        {
            ["attr_price"] = product.PriceFormatted,
            ["attr_revenue"] = revenue,
            ["attr_currency"] = product.CurrencyCode,
            ["attr_content_id"] = contentId,
            ["attr_quantity"] = "1",
        });
        var count = purchase.LifetimePurchaseAmount;
        // Counts below 20 each get their own event, then only 20, 25 and so on up to 50: 7 sends
        // attr_purchase_n07, while 23 and 55 send nothing here.
        if (count < 20 || (count <= 50 && count % 5 == 0)) SendTrackingEvent($"{Purchase}_n{count:00}");
        // The part after the last underscore: gems_small_499 gives 499, and an identifier without
        // an underscore is used whole.
        var pricePoint = product.ProductIdentifier.Split('_')[^1];
        SendTrackingEvent($"{Purchase}_{contentId}_{pricePoint}");
    }

    void OnAdRevenueEarned(AdRevenueEarnedEvent ad)
    {
        if (!MaySend) return;
        (string Key, string Value)[] parameters =
            [("country", ad.Country), ("ad_unit", ad.AdUnit), ("ad_type", ad.AdType), ("placement", ad.Placement)];
        var mediation = ConvertMediationNetworkType(ad.MediationNetworkType);
        network.LogAdRevenue(
            new(ad.MonetizationNetwork, mediation, ad.EventCurrency, ad.EventRevenue),
            parameters.Where(parameter => !string.IsNullOrEmpty(parameter.Value)).ToDictionary());
    }

    static int ConvertMediationNetworkType(MediationNetworkType type)
    {
        // These two are defined members as well, so they must be caught before IsDefined lets
        // their enum numbers through. A value outside the enum is logged and counted as custom,
        // 13.
        if (type == AttributionAdRevenueMediationNetworkTypeCustomMediation) return CustomMediation;
        if (type == AttributionAdRevenueMediationNetworkTypeDirectMonetization) return DirectMonetization;
        if (Enum.IsDefined(type)) return (int)type;
        Log.Error<AttributionService>($"{type} has no counterpart in MediationNetwork");
        return CustomMediation;
    }
}
