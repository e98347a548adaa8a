using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Services.Adverts;

/// <summary>Who mediated an advert, by the numbers of the attribution service's revenue report.</summary>
public enum MediationNetworkType
{
    AttributionAdRevenueMediationNetworkTypeGoogleAdMob = 1,
    AttributionAdRevenueMediationNetworkTypeAdNetwork,
    AttributionAdRevenueMediationNetworkTypeMediation,
    AttributionAdRevenueMediationNetworkTypeFyber,
    AttributionAdRevenueMediationNetworkTypeAppodeal,
    AttributionAdRevenueMediationNetworkTypeAdmost,
    AttributionAdRevenueMediationNetworkTypeTopon,
    AttributionAdRevenueMediationNetworkTypeTradplus,
    AttributionAdRevenueMediationNetworkTypeYandex,
    AttributionAdRevenueMediationNetworkTypeChartBoost,
    AttributionAdRevenueMediationNetworkTypeEngine,
    AttributionAdRevenueMediationNetworkTypeCustomMediation,
    AttributionAdRevenueMediationNetworkTypeDirectMonetization,
}

/// <summary>A video was watched to its reward.</summary>
/// <param name="EventRevenue">Never negative.</param>
public sealed record AdRevenueEarnedEvent(
    string MonetizationNetwork, MediationNetworkType MediationNetworkType, double EventRevenue, string EventCurrency,
    string Country, string AdUnit, string AdType, string Placement, string EcpmPayload) : IGameEvent
{
    public override string ToString() =>
        $"MonetizationNetwork: {MonetizationNetwork}, MediationNetworkType: {MediationNetworkType}, "
        + FormattableString.Invariant($"EventRevenue: {EventRevenue}, EventCurrency: {EventCurrency}, ")
        + $"Country: {Country}, AdUnit: {AdUnit}, AdType: {AdType}, Placement: {Placement}, EcpmPayload: {EcpmPayload}";
}

/// <summary>What the mediation tells about one advert.</summary>
/// <param name="Revenue">In US dollars.</param>
public sealed record MediatedAdInfo(
    string NetworkName, string AdUnitId, string AdFormat, string Placement, double Revenue);

/// <summary>An advert was paid for, whether or not it was watched to the end.</summary>
public sealed record MediationAdRevenuePaidEvent(MediatedAdInfo AdInfo) : IGameEvent;
