using System.Text.Json;
using System.Text.Json.Serialization;
using Kestrel.Tidewood.Design;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>Keeps the id of a design record as a number.</summary>
sealed class IdConverter<T> : JsonConverter<Id<T>>
{
    public override Id<T> Read(ref Utf8JsonReader json, Type type, JsonSerializerOptions options) =>
        new(json.GetInt32());

    public override void Write(Utf8JsonWriter json, Id<T> id, JsonSerializerOptions options) =>
        json.WriteNumberValue(id.Value);
}
