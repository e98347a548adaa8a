/*
 * Defines records about the machine, its performance and where a player came from, along with the
 * bundle of figures that a performance measurement yields. The records differ in how they treat
 * gaps: the base class takes a required 0 or null as missing, so a field for which 0 is a real
 * answer needs a marker of its own, and optional fields stay out of Required. Key spelling follows
 * each record's naming policy unless an attribute sets it.
 */
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Kestrel.Tidewood.Game.Services.Tracking.Records;

/// <summary>The machine's facts, once per start.</summary>
public sealed class WexoTrackingEventDeviceInformation() : WexoTrackingEvent(133, SnakeCase, ZoneLast)
{
    /// <summary>
    /// Lies outside 0 and 1, so that "no" can be told from "never set".
    /// </summary>
    const int Unknown = -1;

    public int ClientTimestamp { get; init; }
    public string? AccountHash { get; init; }
    public int PlatformId { get; init; }
    public int DeviceId { get; init; }
    public string? DeviceUniqueId { get; init; }
    public string? DeviceLanguage { get; init; }
    public string? DeviceOs { get; init; }
    public string? DeviceModel { get; init; }
    public string? AndroidDeviceName { get; init; }
    public int ScreenDpi { get; init; }
    public int ScreenResolutionX { get; init; }
    public int ScreenResolutionY { get; init; }

    /// <summary>Whole centimetres, times 10.</summary>
    public int ScreenSizeX { get; init; }

    public int ScreenSizeY { get; init; }
    public string? CpuName { get; init; }
    public int ProcessorCount { get; init; }
    public int CpuMemoryTotal { get; init; }
    public int CpuMemoryFree { get; init; }

    /// <summary>
    /// The key is given outright because the snake case policy would put no underscore before the
    /// digits, and Required looks for is_64bit.
    /// </summary>
    [JsonPropertyName("is_64bit")]
    public int Is64Bit { get; init; } = Unknown;

    public string? GpuName { get; init; }
    public string? GpuVendor { get; init; }
    public string? GpuVersion { get; init; }
    public int GpuMemory { get; init; }
    public string? SdHdResolution { get; init; }
    public int StoreId { get; init; }
    public string? AdvertiserId { get; init; }
    public string? AdvertiserVendor { get; init; }

    /// <summary>
    /// Leaves out android_device_name, gpu_memory, advertiser_id and advertiser_vendor, so a
    /// machine without them still passes. A cpu_memory_free of 0 does count as missing.
    /// </summary>
    protected override string Required =>
        $"{ZoneFirst} playerId client_timestamp account_hash device_id platform_id device_unique_id device_language "
        + "device_os device_model screen_dpi screen_resolution_x screen_resolution_y screen_size_x screen_size_y "
        + "cpu_name processor_count cpu_memory_total cpu_memory_free is_64bit gpu_name gpu_vendor gpu_version "
        + "sd_hd_resolution store_id";

    /// <summary>
    /// Needed because the base rule would reject 0, a valid answer here. If the value stays
    /// unknown, Validate names the key, and ToJson still writes -1, since it replaces only nulls.
    /// </summary>
    protected override bool IsMissing(string key, JsonNode? value) =>
        key == "is_64bit" ? Is64Bit == Unknown : base.IsMissing(key, value);
}

/// <summary>Frame rates in frames per second, memory in megabytes.</summary>
/// <param name="Fps">Repeats the mean.</param>
/// <param name="Memory">Of the last sample.</param>
public readonly record struct WexoPerformanceMeasureData(
    int MinFps, int MaxFps, int MeanFps, int Fps, int MinMemory, int MaxMemory, int MeanMemory, int Memory);

/// <summary>
/// The figures come from a WexoPerformanceMeasureData. Fps and memory go out as numbers, but the
/// highest, lowest and average rates are text, so a rate of 60 appears in quotes there.
/// </summary>
public sealed class WexoTrackingEventFpsAndMemoryUsage() : WexoTrackingEvent(131, SnakeCase, ZoneSecond)
{
    public int Timestamp { get; init; }
    public string? ClientTriggerName { get; init; }
    public int Fps { get; init; }
    public int MemoryUsage { get; init; }
    public string? FpsMax { get; init; }
    public string? FpsMin { get; init; }
    public string? FpsAverage { get; init; }
    public int MemoryMax { get; init; }
    public int MemoryMin { get; init; }
    public int MemoryAverage { get; init; }
    /// <summary>
    /// Text with its decimals already fixed, such as 0.250; a number would lose the trailing zero.
    /// </summary>
    public string? CriticalFrameTimesRatio { get; init; }

    /// <summary>
    /// No measured figure is required, so a rate or memory of 0 doesn't make the record invalid.
    /// </summary>
    protected override string Required => $"{ZoneFirst} playerId timestamp client_trigger_name";
}

/// <summary>Where a player came from. Part of the format, though the game has no occasion to send one.</summary>
public sealed class WexoTrackingEventConnection() : WexoTrackingEvent(2, SnakeCase, ZoneSecond)
{
    public int ClientTimestamp { get; init; }
    public string? Lang { get; init; }
    /// <summary>
    /// This record mixes spellings: without the attribute the policy would write con_time, and the
    /// check for conTime would find nothing.
    /// </summary>
    [JsonPropertyName("conTime")] public string? ConTime { get; init; }
    [JsonPropertyName("roundTime")] public string? RoundTime { get; init; }
    [JsonPropertyName("accountHash")] public string? AccountHash { get; init; }
    public string? Referrer { get; init; }
    [JsonPropertyName("connectionType")] public string? ConnectionType { get; init; }
    /// <summary>
    /// These texts start empty rather than null, but ToJson writes both as empty text; the
    /// difference would show only if Required named them.
    /// </summary>
    public string Placement { get; init; } = "";
    public string Keyword { get; init; } = "";
    public string Network { get; init; } = "";
    public string ChannelId { get; init; } = "";
    public string TrafficSourceId { get; init; } = "";
    public string MatchType { get; init; } = "";
    /// <summary>
    /// Written as one word in the key, because the policy splits only at capitals.
    /// </summary>
    public int Downloadrate { get; init; }
    public int Bluebox { get; init; }
    public int Delay { get; init; }
    [JsonPropertyName("clientTimeZone")] public int ClientTimeZone { get; init; }
    [JsonPropertyName("storeId")] public int StoreId { get; init; }
    [JsonPropertyName("deviceId")] public int DeviceId { get; init; }
    public int PartnerId { get; init; }
    public int CreativeId { get; init; }
    public int LandingPage { get; init; }
    public int CampaignKey { get; init; }
    public int AdgroupKey { get; init; }
    /// <summary>
    /// A number here, whereas the device record's advertiser id is text.
    /// </summary>
    public int AdvertiserId { get; init; }
    public int EventMappingVersion { get; init; } = 1;
    public int IsIpV6 { get; init; }

    /// <summary>
    /// Must repeat the attributes' spellings exactly. The campaign fields aren't listed and may
    /// stay empty or 0.
    /// </summary>
    protected override string Required =>
        $"{ZoneFirst} playerId client_timestamp lang conTime roundTime accountHash referrer connectionType "
        + "clientTimeZone storeId deviceId";
}
