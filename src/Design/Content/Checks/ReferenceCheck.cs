/*
 * Checks the two references of each buff, HierarchyId and TargetId. Each stands beside an enum
 * value that decides which list it must point into, and Expect looks that list up in one table for
 * both.
 */
using System.Text.Json;
using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design.Content.Checks;

/// <summary>A reference that may name anything must name what its neighbours call for.</summary>
static class ReferenceCheck
{
    /// <summary>
    /// One table can serve both enums, since values of different enum types are never equal, even
    /// when their numbers are.
    /// </summary>
    static readonly Dictionary<Enum, string> Lists = new()
    {
        [BuffHierarchy.OrderBoard] = "orderboardSlots",
        [BuffHierarchy.BuildingGround] = "buildingGrounds",
        [BuffHierarchy.BuildingGroup] = "buildingGroups",
        [BuffHierarchy.Building] = "buildings",

        [BuffTarget.Cost] = "resources",
        [BuffTarget.Reward] = "resources",
        [BuffTarget.InventoryGroup] = "inventoryGroups",
        [BuffTarget.RegenerationMaxAmount] = "energies",
        [BuffTarget.FishingSpawnpointId] = "fishingSpawnPoints",
    };

    public static void Run(DesignData design, ContentReport report)
    {
        foreach (var buff in design.Buffs)
        {
            Expect(buff.Hierarchy, buff.HierarchyId, buff, nameof(buff.HierarchyId));
            Expect(buff.Target, buff.TargetId, buff, nameof(buff.TargetId));
        }

        void Expect(Enum what, Reference? reference, object record, string property)
        {
            // A missing reference, or an enum value without an entry in the table, is let through.
            if (reference is { } named && Lists.TryGetValue(what, out var list))
                report.If(named.List != list, record, property,
                    $"{JsonNamingPolicy.CamelCase.ConvertName($"{what}")} needs one of {list}");
        }
    }
}
