using System.Text;
using System.Text.Json;

namespace Kestrel.Tidewood.Design.Content;

/// <summary>Reads single values, names of other records among them.</summary>
sealed class ValueReader(ContentNames names)
{
    static readonly Dictionary<Type, ContentList> Lists = ContentList.All.ToDictionary(list => list.IdType);

    public object? Read(ref Utf8JsonReader json, Type type, out string complaint)
    {
        var text = json.TokenType is JsonTokenType.String or JsonTokenType.PropertyName ? json.GetString() : null;
        if (Lists.TryGetValue(type, out var list))
        {
            complaint = $"{Noun(list.RecordType)} \"{text}\" doesn't exist";
            return text is not null && names.Id(list.Name, text) is { } id ? list.Id(id)
                : json.TokenType == JsonTokenType.Number && json.TryGetInt32(out id) ? list.Id(id) : null;
        }
        if (type == typeof(ItemId))
        {
            complaint = $"item \"{text}\" doesn't exist";
            return text is null ? null : names.Item(text);
        }
        if (type == typeof(Reference))
        {
            complaint = $"\"{text}\" doesn't exist; write the list and the name, such as \"recipes/bread\"";
            return text?.Split('/') is [var of, var name] && names.Id(of, name) is { } id ? new Reference(of, id) : null;
        }
        if (type.IsEnum)
        {
            complaint = $"\"{text}\" is none of {string.Join(", ", Enum.GetNames(type).Select(JsonNamingPolicy.CamelCase.ConvertName))}";
            return Enum.TryParse(type, text, ignoreCase: true, out var value) ? value : null;
        }
        if (type == typeof(string))
        {
            complaint = "a text belongs here";
            return text;
        }
        if (type == typeof(bool))
        {
            complaint = "true or false belongs here";
            return json.TokenType is JsonTokenType.True or JsonTokenType.False ? json.GetBoolean() : null;
        }
        complaint = $"a {(type == typeof(double) ? "" : "whole ")}number belongs here";
        if (json.TokenType != JsonTokenType.Number)
            return null;
        return type == typeof(int) ? json.TryGetInt32(out var small) ? small : null
            : type == typeof(long) ? json.TryGetInt64(out var large) ? large : null
            : type == typeof(double) ? json.GetDouble()
            : null;
    }

    /// <summary>"building group" for BuildingGroupType.</summary>
    static string Noun(Type recordType)
    {
        var noun = new StringBuilder();
        foreach (var letter in recordType.Name[..^"Type".Length])
            noun.Append(char.IsUpper(letter) && noun.Length > 0 ? " " : "").Append(char.ToLowerInvariant(letter));
        return noun.ToString();
    }
}
