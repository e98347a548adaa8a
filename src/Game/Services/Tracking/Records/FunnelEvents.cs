/*
 * Defines records for three sequences of steps: the client's start and play, a visit to the shop,
 * and the early game. Each step is a record of its own, carrying enough about device, client and
 * session to be read without the others. The first two use snake case and put the zone first; the
 * early game record uses camel case and puts it last, so keys can't be copied between their
 * Required lists unchanged.
 */
namespace Kestrel.Tidewood.Game.Services.Tracking.Records;

/// <summary>One step of the start, or of play.</summary>
public sealed class WexoTrackingEventClientFunnel() : WexoTrackingEvent(142, SnakeCase, ZoneFirst)
{
    public int ClientTimestamp { get; init; }
    /// <summary>
    /// Has a fixed default and isn't in Required, so whoever builds the record needn't set it.
    /// </summary>
    public int EventMappingVersion { get; init; } = 1;
    public string? AccountHash { get; init; }
    public int DeviceId { get; init; }
    public int PlatformId { get; init; }
    public string? DeviceLanguageCode { get; init; }
    public string? SessionTypeName { get; init; }
    public int SessionCount { get; init; }
    public string? GamestateName { get; init; }

    /// <summary>Counts the steps of this run, from 1.</summary>
    public int GamestateCountSession { get; init; }

    public int SessionLengthMs { get; init; }
    public string? ClientVersion { get; init; }
    public string? ClientLanguageCode { get; init; }
    public string? InstallSourceName { get; init; }
    public string? ConnectionTypeName { get; init; }

    /// <summary>
    /// An empty account_hash passes, because only null and the number 0 count as missing.
    /// </summary>
    protected override string Required =>
        $"{ZoneFirst} playerId client_timestamp account_hash device_id platform_id device_language_code "
        + "session_type_name session_count gamestate_name gamestate_count_session session_length_ms client_version "
        + "client_language_code install_source_name connection_type_name";
}

/// <summary>
/// Text constants rather than an enum, which the serializer options used here would write as a
/// number. Unknown is real text, so it satisfies a required field.
/// </summary>
public static class WexoTrackingSessionType
{
    public const string
        Unknown = "UNKNOWN",
        FirstSession = "FIRST_SESSION",
        FirstSessionAfterUpdate = "FIRST_SESSION_AFTER_UPDATE",
        RegularSession = "REGULAR_SESSION";
}

/// <summary>One step of a visit to the shop.</summary>
public sealed class WexoTrackingEventShopFunnel() : WexoTrackingEvent(1057, SnakeCase, ZoneFirst)
{
    public int ClientTimestamp { get; init; }
    public string? AccountHash { get; init; }
    public int DeviceId { get; init; }
    public int PlatformId { get; init; }
    public int StoreId { get; init; }
    public int ShopId { get; init; }
    /// <summary>
    /// Required, so visits must be numbered from 1; a 0 is reported as missing.
    /// </summary>
    public int SessionId { get; init; }
    public string? ShopStepName { get; init; }
    /// <summary>
    /// Not in Required, so a step count of 0 is accepted.
    /// </summary>
    public int ShopStepCountSession { get; init; }
    public string? DeviceLanguageCode { get; init; }
    public int SessionLengthMs { get; init; }
    public string? ClientVersion { get; init; }
    public string? ClientLanguageCode { get; init; }
    public string? InstallSourceName { get; init; }
    /// <summary>
    /// Goes out as true or false, not as 1 or 0 like the is_64bit flag of the device record.
    /// </summary>
    public bool IsMaintenancePageShown { get; init; }
    public string? ConnectionTypeName { get; init; }

    protected override string Required =>
        $"{ZoneFirst} playerId client_timestamp store_id shop_id session_id shop_step_name account_hash device_id "
        + "platform_id device_language_code session_length_ms client_version client_language_code "
        + "install_source_name connection_type_name";
}

/// <summary>One action of the tutorial, or of the first conversations.</summary>
public sealed class WexoTrackingEventEarlyGameFunnel() : WexoTrackingEvent(1280, CamelCase, ZoneLast)
{
    public int Timestamp { get; init; }
    public int PlatformId { get; init; }
    public string? OsVersion { get; init; }
    public int DeviceId { get; init; }
    public string? CountryCode { get; init; }
    public string? ClientVersion { get; init; }
    public int SessionCount { get; init; }
    public int PlayerLevel { get; init; }
    /// <summary>
    /// Required, so a tutorial step numbered 0 would be reported as missing; the same goes for the
    /// player level and the session count.
    /// </summary>
    public int TutorialStepCount { get; init; }
    public string? ActionType { get; init; }
    public string? ActionName { get; init; }

    /// <summary>
    /// Every property declared above is listed, so this record has no optional fields.
    /// </summary>
    protected override string Required =>
        $"{ZoneLast} playerId timestamp platformId osVersion deviceId countryCode clientVersion sessionCount "
        + "playerLevel tutorialStepCount actionType actionName";
}
