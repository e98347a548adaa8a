/*
 * Walks through a file's JSON and builds the wanted type by reflection. The private Read chooses
 * between amounts, objects, shorthand texts and single values, and is called again by ReadObject
 * and ReadList for nested parts. Each method starts on the first token of its value and must stop
 * on the last, or the caller would lose its place. A wrong value is reported and passed over, so
 * one run can find many mistakes. The names must be gathered beforehand.
 */
using System.Reflection;
using System.Text.Json;

namespace Kestrel.Tidewood.Design.Content;

/// <summary>
/// Turns JSON into records. Unlike a serializer it reports every mistake with its line, and it needn't compile code
/// for each type of record, which would take longer than reading them.
/// </summary>
sealed class RecordReader(ContentNames names, Action<ContentProblem> report, ContentPlaces? places = null)
{
    /// <summary>
    /// Each type is examined by reflection once; its later records share the same table of fields.
    /// </summary>
    readonly Dictionary<Type, Dictionary<string, RecordField>> shapes = [];
    readonly ValueReader values = new(names);

    public object? Read(ContentFile file, Type type)
    {
        var json = file.Open();
        return Read(ref json, file, type);
    }

    public Array ReadList(ContentFile file, Type type)
    {
        var json = file.Open();
        return ReadList(ref json, file, type);
    }

    /// <summary>Null where the value is wrong; what it belongs to then keeps its default.</summary>
    object? Read(ref Utf8JsonReader json, ContentFile file, Type type)
    {
        // A single amount is written like a list of them, and the first entry counts: { "wood": 3
        // } gives 3 wood. Empty braces give null, so the default stays.
        if (IsAmount(type))
            return ReadAmounts(ref json, file, type).FirstOrDefault();
        if (json.TokenType == JsonTokenType.StartObject)
            return ReadObject(ref json, file, type);
        if (json.TokenType == JsonTokenType.String && type.IsClass && type != typeof(string)
            && type.GetCustomAttribute<ShorthandAttribute>() is { } shorthand)
            return ReadShorthand(ref json, file, type, JsonNamingPolicy.CamelCase.ConvertName(shorthand.Property));
        var value = ReadValue(ref json, file, type);
        // Moves past a list written where one value belongs; on a plain value it does nothing.
        json.Skip();
        return value;
    }

    object? ReadValue(ref Utf8JsonReader json, ContentFile file, Type type)
    {
        var value = values.Read(ref json, type);
        if (value is null)
            report(file.Problem(json.TokenStartIndex, ValueReader.Complaint(ref json, type)));
        return value;
    }

    object ReadObject(ref Utf8JsonReader json, ContentFile file, Type type)
    {
        // The new object brings the type's defaults, which remain wherever a property is missing
        // or wrong.
        var record = Activator.CreateInstance(type)!;
        var fields = FieldsOf(type);
        // Must come before the properties, whose offsets are stored in this object's entry.
        places?.Add(record, file, json.TokenStartIndex);
        while (json.Read() && json.TokenType == JsonTokenType.PropertyName)
        {
            var name = json.GetString()!;
            var start = json.TokenStartIndex;
            json.Read();
            places?.Add(record, name, start);
            if (!fields.TryGetValue(name, out var field))
            {
                report(file.Problem(start, $"\"{name}\" means nothing here"));
                json.Skip();
                continue;
            }
            var value = field.IsList ? ReadList(ref json, file, field.Type) : Read(ref json, file, field.Type);
            if (value is not null)
                field.Set(record, value);
        }
        return record;
    }

    object ReadShorthand(ref Utf8JsonReader json, ContentFile file, Type type, string property)
    {
        var record = Activator.CreateInstance(type)!;
        // Throws if the attribute names a property without a field in the table, which is a
        // mistake in the C# type and not in the content.
        var field = FieldsOf(type)[property];
        places?.Add(record, file, json.TokenStartIndex);
        if (ReadValue(ref json, file, field.Type) is { } value)
            field.Set(record, value);
        return record;
    }

    Dictionary<string, RecordField> FieldsOf(Type type) =>
        shapes.TryGetValue(type, out var fields) ? fields : shapes[type] = RecordField.Of(type);

    Array ReadList(ref Utf8JsonReader json, ContentFile file, Type type)
    {
        var items = new List<object>();
        // Must be asked before the test for a bracket, because a list of amounts is written in
        // braces.
        if (IsAmount(type))
            items = ReadAmounts(ref json, file, type);
        else if (json.TokenType != JsonTokenType.StartArray)
        {
            report(file.Problem(json.TokenStartIndex, "a list in [ ] belongs here"));
            json.Skip();
        }
        else
            while (json.Read() && json.TokenType != JsonTokenType.EndArray)
                if (Read(ref json, file, type) is { } item)
                    items.Add(item);

        // An IReadOnlyList<T> field accepts a T[], but not the List<object> used for collecting.
        // Wrong items were left out, so the array can be shorter than the written list.
        var list = Array.CreateInstance(type, items.Count);
        for (var i = 0; i < items.Count; i++)
            list.SetValue(items[i], i);
        return list;
    }

    static bool IsAmount(Type type) => type == typeof(ItemTransaction) || type == typeof(ItemRate);

    /// <summary>Amounts are written by item: { "wood": 3, "coins": 120 }.</summary>
    List<object> ReadAmounts(ref Utf8JsonReader json, ContentFile file, Type type)
    {
        var amounts = new List<object>();
        if (json.TokenType != JsonTokenType.StartObject)
        {
            report(file.Problem(json.TokenStartIndex, "amounts belong here, such as { \"wood\": 3 }"));
            json.Skip();
            return amounts;
        }
        while (json.Read() && json.TokenType == JsonTokenType.PropertyName)
        {
            // The reader stands on the property name, which is itself the item's name.
            var item = ReadValue(ref json, file, typeof(InventoryItemData));
            json.Read();
            // Read even if the item is unknown, which keeps the reader in step and reports both
            // mistakes. The type asked for decides which case below fits: long for transactions,
            // double for rates. A transaction of 2.5 is thus reported and adds nothing.
            var number = Read(ref json, file, type == typeof(ItemRate) ? typeof(double) : typeof(long));
            if (item is InventoryItemData known && number is long amount)
                amounts.Add(new ItemTransaction(known, amount));
            else if (item is InventoryItemData priced && number is double rate)
                amounts.Add(new ItemRate(priced, rate));
        }
        return amounts;
    }
}
