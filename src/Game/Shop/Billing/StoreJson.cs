using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Kestrel.Tidewood.Game.Shop.Billing;

/// <summary>Reads what stores answer. What is missing or malformed is a <see cref="FormatException"/>.</summary>
static class StoreJson
{
    /// <summary>Null unless the text is a JSON object.</summary>
    public static JsonObject? Read(string text)
    {
        try
        {
            var json = JsonNode.Parse(text, documentOptions: new() { AllowDuplicateProperties = false });
            // Half of an escaped surrogate pair is only noticed when it is read, so read everything now.
            json?.ToJsonString();
            return json as JsonObject;
        }
        catch (Exception unreadable) when (unreadable is JsonException or InvalidOperationException)
        {
            return null;
        }
    }

    public static JsonObject Parse(string text) => Read(text) ?? throw new FormatException("This is no JSON object.");

    public static string ToBase64(string text) => Convert.ToBase64String(Encoding.UTF8.GetBytes(text));

    extension(JsonObject json)
    {
        /// <summary>A number counts as its text.</summary>
        public string Text(string key) => json[key] is JsonValue value ? value.ToString() : throw Missing(key);

        /// <summary>Empty where it is absent.</summary>
        public string Optional(string key) => json[key]?.ToString() ?? "";

        public JsonObject Child(string key) => json[key] as JsonObject ?? throw Missing(key);

        public List<JsonObject> Children(string key) =>
            json[key] is JsonArray list && list.All(each => each is JsonObject)
                ? [.. list.Cast<JsonObject>()]
                : throw Missing(key);

        public string ToBase64() => ToBase64(json.ToJsonString());
    }

    static FormatException Missing(string key) => new($"\"{key}\" is missing or of another kind.");
}
