using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Kestrel.Tidewood.Game.Services.Tracking.Records;

public interface IWexoTrackingEvent
{
    int EventId { get; }

    /// <param name="missingFieldNames">Joined by commas; null if none is missing.</param>
    bool Validate(out string? missingFieldNames);

    string ToJson(bool prettyPrint = false);
}

/// <summary>What every record begins with.</summary>
public readonly record struct WexoTrackingHeader(
    int GameId, int NetworkId, int InstanceId, int ZoneId, string? PlayerId);

/// <summary>
/// A record is one flat JSON object: the event id, the header, then its own properties as they are declared.
/// </summary>
/// <param name="names">How its properties are spelled as keys.</param>
/// <param name="headerOrder">The four numbers of the header, in the order of this kind.</param>
public abstract class WexoTrackingEvent(int eventId, JsonSerializerOptions names, string headerOrder)
    : IWexoTrackingEvent
{
    protected const string
        ZoneFirst = "zoneId gameId networkId instanceId",
        ZoneSecond = "gameId zoneId networkId instanceId",
        ZoneLast = "gameId networkId instanceId zoneId";

    protected static readonly JsonSerializerOptions
        SnakeCase = new() { PropertyNamingPolicy = JsonNamingPolicy.SnakeCaseLower },
        CamelCase = new() { PropertyNamingPolicy = JsonNamingPolicy.CamelCase };

    static readonly JsonSerializerOptions Indented = new() { WriteIndented = true };

    [JsonIgnore]
    public int EventId => eventId;

    [JsonIgnore]
    public WexoTrackingHeader Header { get; init; }

    /// <summary>The keys that must have a value, in the order in which they are checked, with spaces between.</summary>
    protected abstract string Required { get; }

    public bool Validate(out string? missingFieldNames)
    {
        var fields = Fields();
        var missing = string.Join(", ", Required.Split(' ').Where(key => IsMissing(key, fields[key])));
        missingFieldNames = missing == "" ? null : missing;
        return missingFieldNames is null;
    }

    public string ToJson(bool prettyPrint = false)
    {
        var fields = Fields();
        foreach (var key in fields.Select(field => field.Key).ToList()) fields[key] ??= "";
        return fields.ToJsonString(prettyPrint ? Indented : null);
    }

    /// <summary>A number is missing when it is 0, a text when it was never set.</summary>
    protected virtual bool IsMissing(string key, JsonNode? value) => value is null || value.ToJsonString() == "0";

    JsonObject Fields()
    {
        var header = JsonSerializer.SerializeToNode(Header, CamelCase)!;
        var own = JsonSerializer.SerializeToNode(this, GetType(), names)!.AsObject();
        var fields = new JsonObject { ["eventId"] = eventId };
        foreach (var key in headerOrder.Split(' ').Append("playerId")) fields[key] = header[key]?.DeepClone();
        foreach (var (key, value) in own) fields[key] = value?.DeepClone();
        return fields;
    }
}
