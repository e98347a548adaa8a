using System.Text.Json;

namespace Kestrel.Tidewood.Design.Shop;

public static class DailyDealGroupNames
{
    /// <summary>As stored keys and timers spell it, which for one group isn't its member's spelling.</summary>
    public static string StoredName(this DailyDealGroup group) =>
        group == DailyDealGroup.MysteryIsland ? "misteryIsland" : JsonNamingPolicy.CamelCase.ConvertName($"{group}");
}
