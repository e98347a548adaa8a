/*
 * Wraps each generic property of DesignData in an object that gives its records, ids and usual
 * item group to callers that don't know the record type. Reflection makes one ContentList<T> per
 * property, and loading and checking share that set. Records reads the property's Catalogue, while
 * Fill puts a new one in its place.
 */
using System.Reflection;
using System.Text.Json;
using Kestrel.Tidewood.Design.Items;

namespace Kestrel.Tidewood.Design.Content;

/// <summary>One list of <see cref="DesignData"/>, seen without its type.</summary>
abstract class ContentList
{
    public static IReadOnlyList<ContentList> All { get; } = [.. typeof(DesignData).GetProperties()
        .Where(property => property.PropertyType.IsGenericType)
        .Select(property => (ContentList)Activator.CreateInstance(
            typeof(ContentList<>).MakeGenericType(property.PropertyType.GetGenericArguments()), property)!)];

    /// <summary>
    /// Static initializers run from top to bottom, so this must stay below All. Two lists with the
    /// same record type would make ToDictionary throw.
    /// </summary>
    static readonly Dictionary<Type, string> Names = All.ToDictionary(list => list.RecordType, list => list.Name);

    public static string NameOf(Type recordType) => Names[recordType];

    /// <summary>Also the name of its file.</summary>
    public abstract string Name { get; }

    public abstract Type RecordType { get; }
    public abstract Type IdType { get; }

    /// <summary>Where its records are held unless they say otherwise; none if they aren't items.</summary>
    public abstract Id<InventoryGroupType>? ItemGroup { get; }

    public abstract object Id(int value);
    public abstract IEnumerable<(object Record, string Name)> Records(DesignData design);

    /// <summary>A later record takes the place of an earlier one with its id.</summary>
    public abstract void Fill(DesignData design, IEnumerable<object> records);
}

sealed class ContentList<T>(PropertyInfo property) : ContentList where T : class, IRecord<T>, new()
{
    public override string Name { get; } = JsonNamingPolicy.CamelCase.ConvertName(property.Name);
    public override Type RecordType => typeof(T);
    public override Type IdType => typeof(Id<T>);
    /// <summary>
    /// An empty record is created just to ask for the group its type starts with.
    /// </summary>
    public override Id<InventoryGroupType>? ItemGroup { get; } =
        typeof(T).IsAssignableTo(typeof(IItem)) ? ((IItem)new T()).Item.Group : null;
    public override object Id(int value) => new Id<T>(value);

    public override IEnumerable<(object, string)> Records(DesignData design) =>
        ((Catalogue<T>)property.GetValue(design)!).Select(record => ((object)record, record.Name));

    public override void Fill(DesignData design, IEnumerable<object> records)
    {
        // A replaced record keeps the position of the first one with its id: records 1, 2 and then
        // a patch of 1 give the patched 1, then 2.
        var byId = new OrderedDictionary<int, T>();
        foreach (T record in records)
            byId[record.Id.Value] = record;
        property.SetValue(design, new Catalogue<T>([.. byId.Values]));
    }
}
