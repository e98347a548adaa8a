/*
 * Teaches the serializer to keep design ids, items and amounts as bare numbers and short arrays
 * instead of objects. StoredJson.Options registers all three converters, so they shape each saved
 * state document. Reading must accept just what writing produces: Document compares the written
 * bytes to find changes and parses them again at the next load.
 */
using System.Globalization;
using System.Text.Json;
using System.Text.Json.Serialization;
using Kestrel.Tidewood.Design;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>Stores the id of any design record as a number, also as the key of a dictionary.</summary>
sealed class IdConverterFactory : JsonConverterFactory
{
    public override bool CanConvert(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Id<>);

    /// <summary>
    /// Id&lt;T&gt; is generic, so one converter can't serve them all. The serializer asks here for
    /// each closed type, and reflection builds the IdConverter with the same type argument.
    /// </summary>
    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(typeof(IdConverter<>).MakeGenericType(type.GenericTypeArguments))!;

    sealed class IdConverter<T> : JsonConverter<Id<T>>
    {
        public override Id<T> Read(ref Utf8JsonReader json, Type type, JsonSerializerOptions options) =>
            new(json.GetInt32());

        public override void Write(Utf8JsonWriter json, Id<T> id, JsonSerializerOptions options) =>
            json.WriteNumberValue(id.Value);

        /// <summary>
        /// JSON keys are always text, so id 12 as a dictionary key is stored as "12" and parsed
        /// back here.
        /// </summary>
        public override Id<T> ReadAsPropertyName(ref Utf8JsonReader json, Type type, JsonSerializerOptions options) =>
            new(int.Parse(json.GetString()!, CultureInfo.InvariantCulture));

        public override void WriteAsPropertyName(Utf8JsonWriter json, Id<T> id, JsonSerializerOptions options) =>
            json.WritePropertyName(id.Value.ToString(CultureInfo.InvariantCulture));
    }
}

/// <summary>Stores an item as [group, id].</summary>
sealed class InventoryItemDataConverter : JsonConverter<InventoryItemData>
{
    /// <summary>
    /// The pattern matches exactly two numbers: [3, 40] becomes group 3, id 40, while [3] or [3,
    /// 40, 1] throws.
    /// </summary>
    public override InventoryItemData Read(ref Utf8JsonReader json, Type type, JsonSerializerOptions options) =>
        JsonSerializer.Deserialize<int[]>(ref json, options) is [var group, var id]
            ? new(group, id)
            : throw new JsonException("An item is [group, id].");

    public override void Write(Utf8JsonWriter json, InventoryItemData item, JsonSerializerOptions options) =>
        JsonSerializer.Serialize<int[]>(json, [item.Group.Value, item.Id], options);
}

/// <summary>Stores an amount as [group, id, amount].</summary>
sealed class ItemTransactionConverter : JsonConverter<ItemTransaction>
{
    /// <summary>
    /// Read as long for the sake of the amount: [2, 15, 5000000000] holds more than an int could.
    /// Group and id are cast back to int.
    /// </summary>
    public override ItemTransaction Read(ref Utf8JsonReader json, Type type, JsonSerializerOptions options) =>
        JsonSerializer.Deserialize<long[]>(ref json, options) is [var group, var id, var amount]
            ? new(new((int)group, (int)id), amount)
            : throw new JsonException("An amount is [group, id, amount].");

    public override void Write(Utf8JsonWriter json, ItemTransaction value, JsonSerializerOptions options) =>
        JsonSerializer.Serialize<long[]>(json, [value.Item.Group.Value, value.Item.Id, value.Amount], options);
}
