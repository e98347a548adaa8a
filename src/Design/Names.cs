using Kestrel.Tidewood.Design.Content;
using Kestrel.Tidewood.Design.Island;

namespace Kestrel.Tidewood.Design;

/// <summary>How a record is called and shown. Texts stand in the text files under its list and its name.</summary>
public static class Names
{
    public const string FallbackBuildingGroupIcon = "house";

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

    public static string IconOf(this DesignData design, IItem item) =>
        item is not BuildingType { Icon: "" } building ? item.Icon
        : design.BuildingGroups[building.BuildingGroupId].Icon is { Length: > 0 } shared ? shared
        : FallbackBuildingGroupIcon;
}
