using System.Reflection;
using System.Text.Json;

namespace Kestrel.Tidewood.Design.Content;

/// <summary>Where a record keeps a property. Calling the property's init accessor would compile it first.</summary>
sealed class RecordField
{
    readonly FieldInfo field;

    RecordField(FieldInfo field)
    {
        this.field = field;
        var type = field.FieldType;
        IsList = type.IsGenericType && type.GetGenericTypeDefinition() == typeof(IReadOnlyList<>);
        Type = IsList ? type.GetGenericArguments()[0] : Nullable.GetUnderlyingType(type) ?? type;
    }

    public bool IsList { get; }

    /// <summary>Of the value, or of the items of the list.</summary>
    public Type Type { get; }

    public void Set(object record, object value) => field.SetValue(record, value);

    /// <summary>By the names that content files use.</summary>
    public static Dictionary<string, RecordField> Of(Type recordType) =>
        recordType.GetFields(BindingFlags.Instance | BindingFlags.NonPublic).ToDictionary(
            field => JsonNamingPolicy.CamelCase.ConvertName(field.Name[1..field.Name.IndexOf('>')]),
            field => new RecordField(field));
}
