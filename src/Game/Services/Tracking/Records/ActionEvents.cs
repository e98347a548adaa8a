/*
 * Defines records of what the player does: feedback, rewarded videos, notifications, dialogs and
 * fishing. Each hands its event id, key spelling and header order to WexoTrackingEvent, which
 * serializes the properties in the order they are declared. Required names the JSON keys that
 * Validate checks, so renaming a property means renaming its key there as well, or it is reported
 * as missing.
 */
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Kestrel.Tidewood.Game.Services.Tracking.Records;

public sealed class WexoTrackingEventFeedback() : WexoTrackingEvent(123, SnakeCase, ZoneLast)
{
    public int ClientTimestamp { get; init; }
    public string? FeedbackSourceLanguageCode { get; init; }
    public int FeedbackSourceId { get; init; }
    public string? FeedbackData { get; init; }
    public int EventMappingVersion { get; init; } = 1;

    /// <summary>
    /// Lists the zone first although this record writes it last; that affects only the order in
    /// which missing names are reported.
    /// </summary>
    protected override string Required =>
        $"{ZoneFirst} playerId client_timestamp feedback_source_id feedback_source_language_code feedback_data";
}

/// <summary>One step of a rewarded video.</summary>
public sealed class WexoTrackingEventInGameAdvertisement() : WexoTrackingEvent(1167, CamelCase, ZoneLast)
{
    public int Date { get; init; }
    public int PlayerLevel { get; init; }
    public int ActionType { get; init; }
    public int Reward { get; init; }
    public int Amount { get; init; }
    /// <summary>
    /// The attribute overrides camel case for this one key.
    /// </summary>
    [JsonPropertyName("impression_id")] public string? ImpressionId { get; init; }
    public string? Placement { get; init; }
    public string? PlacementDetail { get; init; }

    /// <summary>
    /// Reward, amount and playerLevel are left out, so they may be 0.
    /// </summary>
    protected override string Required => $"{ZoneLast} playerId date actionType";
}

/// <summary>A notification was received or opened.</summary>
public sealed class WexoTrackingEventAppOpenNotification() : WexoTrackingEvent(1330, CamelCase, ZoneLast)
{
    public int Timestamp { get; init; }
    public string? ActionType { get; init; }
    public string? NotificationName { get; init; }

    protected override string Required => $"{ZoneLast} playerId timestamp actionType notificationName";
}

/// <summary>
/// Serves both ordinary and special-case dialog actions. The entry point is optional and goes out
/// as empty text when it was never set.
/// </summary>
public sealed class WexoTrackingEventDialogInteraction() : WexoTrackingEvent(1331, CamelCase, ZoneLast)
{
    public int Timestamp { get; init; }
    public int PlayerLevel { get; init; }
    public string? DialogName { get; init; }
    public string? ActionType { get; init; }
    public string? EntryPoint { get; init; }

    protected override string Required => $"{ZoneLast} playerId timestamp playerLevel dialogName actionType";
}

public sealed class WexoTrackingEventFishing() : WexoTrackingEvent(1313, CamelCase, ZoneLast)
{
    public int Timestamp { get; init; }
    public int PlayerLevel { get; init; }
    public int FishableId { get; init; }
    public int FishGroupId { get; init; }
    public int Weight { get; init; }
    public int Rarity { get; init; }
    public string? Lure { get; init; }
    public string? Action { get; init; }
    public int Silver { get; init; }

    protected override string Required => $"{ZoneLast} playerId timestamp playerLevel fishableId action";

    /// <summary>
    /// A failed attempt may have no fish: "fail" with fishableId 0 is valid, while any other action
    /// with 0 is reported. An empty action counts as missing here, though the base rule would let
    /// empty text pass.
    /// </summary>
    protected override bool IsMissing(string key, JsonNode? value) => key switch
    {
        "fishableId" => Action != "fail" && FishableId == 0,
        "action" => Action == "",
        _ => base.IsMissing(key, value),
    };
}
