using Kestrel.Tidewood.Design.Content;
using Kestrel.Tidewood.Design.Island;

namespace Kestrel.Tidewood.Design;

/// <summary>Names and descriptions stand in the text files under the list and the name of their record.</summary>
public static class TextKeys
{
    /// <summary>Such as "recipes.bread".</summary>
    public static string NameKey<T>(this T record) where T : class, IRecord<T> =>
        $"{ContentList.NameOf(typeof(T))}.{record.Name}";

    /// <summary>Such as "recipes.bread.description".</summary>
    public static string DescriptionKey<T>(this T record) where T : class, IRecord<T> =>
        $"{record.NameKey()}.description";

    /// <summary>All levels of a building share the texts of its group.</summary>
    public static string NameKey(this DesignData design, IItem item) => item switch
    {
        BuildingType building => design.BuildingGroups[building.BuildingGroupId].NameKey(),
        _ => $"{ContentList.NameOf(item.GetType())}.{item.Name}",
    };

    public static string DescriptionKey(this DesignData design, IItem item) => $"{design.NameKey(item)}.description";
}
