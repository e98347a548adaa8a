/*
 * Turns one JSON token into the type a field wants, or null if it doesn't fit. Numbers and
 * booleans are converted directly, while texts go to a second Read, which chooses by the wanted
 * type and looks up names in ContentNames. Appearances and goals pack several words into one text,
 * and their words pass through that same method. Nothing is reported here: the caller sees the
 * null and asks Complaint for the message.
 */
using System.Globalization;
using System.Text;
using System.Text.Json;
using Kestrel.Tidewood.Design.Quests;

namespace Kestrel.Tidewood.Design.Content;

/// <summary>Reads single values, names of other records among them.</summary>
sealed class ValueReader(ContentNames names)
{
    /// <summary>
    /// Keyed by Id&lt;T&gt;, so a field's type alone tells in which list to look. A plain number is
    /// accepted too if a gathered record of that list has it as its id.
    /// </summary>
    static readonly Dictionary<Type, ContentList> Lists = ContentList.All.ToDictionary(list => list.IdType);

    /// <summary>Null where something else belongs; <see cref="Complaint"/> then tells what.</summary>
    public object? Read(ref Utf8JsonReader json, Type type) => json.TokenType switch
    {
        JsonTokenType.String or JsonTokenType.PropertyName => Read(json.GetString()!, type),
        JsonTokenType.Number when type == typeof(int) => json.TryGetInt32(out var number) ? number : null,
        JsonTokenType.Number when type == typeof(long) => json.TryGetInt64(out var number) ? number : null,
        JsonTokenType.Number when type == typeof(double) => json.GetDouble(),
        JsonTokenType.Number when type == typeof(float) => json.GetSingle(),
        JsonTokenType.Number when Lists.TryGetValue(type, out var list) =>
            json.TryGetInt32(out var id) && names.Has(list.Name, id) ? list.Id(id) : null,
        JsonTokenType.True or JsonTokenType.False when type == typeof(bool) => json.GetBoolean(),
        _ => null,
    };

    object? Read(string text, Type type)
    {
        if (type == typeof(string))
            return text;
        if (type.IsEnum)
            return Enum.TryParse(type, text, ignoreCase: true, out var value) ? value : null;
        if (type == typeof(InventoryItemData))
            return names.Item(text);
        if (type == typeof(CharacterAppearance))
            return ReadAppearance(text.Split(' '));
        if (type == typeof(QuestGoal))
            return ReadGoal(text.Split(' '));
        if (Lists.TryGetValue(type, out var list))
            return names.Id(list.Name, text) is { } id ? list.Id(id) : null;
        // "recipes/bread" gives the list "recipes" and the name "bread". A text without exactly
        // one slash doesn't match and ends in null.
        if (type == typeof(Reference) && text.Split('/') is [var named, var name])
            return names.Id(named, name) is { } id ? new Reference(named, id) : null;
        return null;
    }

    /// <summary>
    /// Missing words are filled in: "odile" means "odile default fullBody". A fourth word or an
    /// unknown one makes the whole value null. Split returns at least one word, so words[0] exists
    /// even for an empty text.
    /// </summary>
    CharacterAppearance? ReadAppearance(string[] words) =>
        words.Length <= 3 && Read(words[0], typeof(Id<Character>)) is Id<Character> character
        && Read(words.ElementAtOrDefault(1) ?? "default", typeof(CharacterEmotion)) is CharacterEmotion emotion
        && Read(words.ElementAtOrDefault(2) ?? "fullBody", typeof(CharacterAppearanceType))
            is CharacterAppearanceType kind
            ? new(character, emotion, kind)
            : null;

    QuestGoal? ReadGoal(string[] words)
    {
        if (Read(words[0], typeof(QuestTaskKind)) is not QuestTaskKind kind) return null;
        // The amount may be left out and is then 1. In "collectResource 4 wheat" the subject
        // starts at word 2; in "collectResource wheat" the second word is no number, so it starts
        // at word 1.
        var hasAmount = int.TryParse(words.ElementAtOrDefault(1), CultureInfo.InvariantCulture, out var amount);
        var goal = new QuestGoal(kind, hasAmount ? amount : 1);
        // Cases are tried from top to bottom. A subject of the Items kind is sought as an item,
        // then as a resource group, then in the list of that name; a story subject not found by
        // name alone may be written as list and name. No subject is fine for every kind, but two
        // or more words left over give null.
        return (words[(hasAmount ? 2 : 1)..], kind.SubjectList) switch
        {
            ([], _) => goal,
            ([var name], QuestTaskKinds.Items) when names.Item(name) is { } item => goal with { Item = item },
            ([var name], QuestTaskKinds.Items) when names.Id("resourceGroups", name) is { } group =>
                goal with { BalancingId = new("resourceGroups", group) },
            ([var name], { } list) when names.Id(list, name) is { } id => goal with { BalancingId = new(list, id) },
            ([var name], QuestLists.Story) when Read(name, typeof(Reference)) is Reference quest =>
                goal with { BalancingId = quest },
            _ => null,
        };
    }

    /// <summary>
    /// Call it while the reader is still on the wrong token, because the message quotes it.
    /// GetString would throw on a number, boolean, object or list, so those are called "this".
    /// </summary>
    public static string Complaint(ref Utf8JsonReader json, Type type)
    {
        var isText = json.TokenType is JsonTokenType.String or JsonTokenType.PropertyName;
        var text = isText ? $"\"{json.GetString()}\"" : "this";
        return type == typeof(string) ? "a text belongs here"
            : type == typeof(bool) ? "true or false belongs here"
            : type == typeof(double) || type == typeof(float) ? "a number belongs here"
            : type == typeof(int) || type == typeof(long) ? "a whole number belongs here"
            : type == typeof(InventoryItemData) ? $"item {text} doesn't exist"
            : type == typeof(Reference) ? $"{text} doesn't exist; write list and name, such as \"recipes/bread\""
            : type == typeof(CharacterAppearance) ? $"{text} is no character with an emotion, such as \"odile happy\""
            : type == typeof(QuestGoal) ? $"{text} is no kind, amount and subject, such as \"collectResource 4 wheat\""
            : type.IsEnum ? $"{text} is none of {Choices(type)}"
            : Lists.TryGetValue(type, out var list) ? $"{Noun(list.RecordType)} {text} doesn't exist"
            : "a record in { } belongs here";
    }

    /// <summary>
    /// Shown in camel case as authors write them, although reading ignores case.
    /// </summary>
    static string Choices(Type enumType) =>
        string.Join(", ", Enum.GetNames(enumType).Select(JsonNamingPolicy.CamelCase.ConvertName));

    /// <summary>"building group" for BuildingGroupType.</summary>
    static string Noun(Type recordType)
    {
        var noun = new StringBuilder();
        // "Type" is removed wherever it stands in the name, and the length test keeps a space from
        // landing in front of the first letter.
        foreach (var letter in recordType.Name.Replace("Type", ""))
            noun.Append(char.IsUpper(letter) && noun.Length > 0 ? " " : "").Append(char.ToLowerInvariant(letter));
        return noun.ToString();
    }
}
