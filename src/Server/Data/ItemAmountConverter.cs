/*
 * Reads and writes an item amount as a JSON array of three numbers, whose order Read and Write
 * have to share.
 */
using System.Text.Json;
using System.Text.Json.Serialization;
using Kestrel.Tidewood.Design;

namespace Kestrel.Tidewood.Server.Data;

/// <summary>Keeps an amount as [group, item, amount].</summary>
sealed class ItemAmountConverter : JsonConverter<ItemAmount>
{
    public override ItemAmount Read(ref Utf8JsonReader json, Type type, JsonSerializerOptions options)
    {
        // The reader stands on the opening bracket, and the tuple's parts are evaluated from left
        // to right, which gives group, item, amount.
        var (group, item, amount) = (Next(ref json), Next(ref json), Next(ref json));
        // Moves on to the closing bracket, where the serializer expects a converter to stop.
        json.Read();
        return new(new((int)group, (int)item), amount);
    }

    public override void Write(Utf8JsonWriter json, ItemAmount amount, JsonSerializerOptions options)
    {
        json.WriteStartArray();
        json.WriteNumberValue(amount.Item.Group.Value);
        json.WriteNumberValue(amount.Item.Id);
        json.WriteNumberValue(amount.Amount);
        json.WriteEndArray();
    }

    static long Next(ref Utf8JsonReader json)
    {
        json.Read();
        return json.GetInt64();
    }
}
