using System.Reflection;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Kestrel.Tidewood.Server.Core;

/// <summary>
/// How state is written and read, so that saved worlds survive changes of its classes. A saved property that no class
/// knows is an error, never dropped. Properties that could load as null, or not load at all, are rejected.
/// </summary>
static class StoredJson
{
    // Not source-generated: generated code overwrites the initial value of an init property that a document lacks.
    public static JsonSerializerOptions Options { get; } = new()
    {
        TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { ApplyRules } },
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull,
        Converters = { new IdConverterFactory(), new InventoryItemDataConverter(), new ItemTransactionConverter() },
    };

    static void ApplyRules(JsonTypeInfo type)
    {
        if (type.Kind != JsonTypeInfoKind.Object)
            return;
        if (type.Type.GetFields(BindingFlags.Instance | BindingFlags.Public) is [var field, ..])
            throw new InvalidOperationException($"{type.Type.Name}.{field.Name} is a field, which is never stored.");

        foreach (var property in type.Properties.ToList())
        {
            Check(type.Type, property);
            if (property.Set is null)
            {
                type.Properties.Remove(property); // Computed from the others.
                continue;
            }
            foreach (var former in ((MemberInfo)property.AttributeProvider!).GetCustomAttributes<FormerNameAttribute>())
                AddReadOnlyName(type, former.Name, property.PropertyType, property.Set);
        }
        foreach (var removed in type.Type.GetCustomAttributes<RemovedPropertyAttribute>())
            AddReadOnlyName(type, removed.Name, typeof(JsonElement), (_, _) => { });
    }

    static void Check(Type type, JsonPropertyInfo property)
    {
        const BindingFlags Fields = BindingFlags.Instance | BindingFlags.NonPublic;
        var name = $"{type.Name}.{property.Name}";
        if (property.Set is null && type.GetField($"<{property.Name}>k__BackingField", Fields) != null)
            throw new InvalidOperationException($"{name} needs a public set or init, or it is never loaded.");

        var isParameter = type.GetConstructors().SelectMany(constructor => constructor.GetParameters())
            .Any(parameter => parameter.Name == property.Name);
        if (property.IsRequired || (isParameter && !property.PropertyType.IsValueType && !property.IsGetNullable))
            throw new InvalidOperationException($"{name} needs an initial value for documents that lack it.");
    }

    /// <summary>A name that is understood when reading and never written.</summary>
    static void AddReadOnlyName(JsonTypeInfo type, string name, Type valueType, Action<object, object?> set)
    {
        var property = type.CreateJsonPropertyInfo(valueType, name);
        property.Set = set;
        type.Properties.Add(property);
    }
}
