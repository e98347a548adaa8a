using System.Text.Json;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Design.Quests;

namespace Kestrel.Tidewood.Design.Content.Checks;

/// <summary>A reference that may name anything must name what its neighbours call for.</summary>
static class ReferenceCheck
{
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

        [QuestTaskKind.HaveExpansions] = "buildingGrounds",
        [QuestTaskKind.HaveAnyBuilding] = "buildingGrounds",
        [QuestTaskKind.HaveBuildingGround] = "buildingGrounds",
        [QuestTaskKind.StartProduction] = "recipes",
        [QuestTaskKind.CollectProductionFromBuildingGroup] = "buildingGroups",
        [QuestTaskKind.StartProductionInBuildingGroup] = "buildingGroups",
        [QuestTaskKind.HaveBuildingOfGroup] = "buildingGroups",
        [QuestTaskKind.HaveBuildingLevelOfGroup] = "buildingGroups",
        [QuestTaskKind.ConstructBuildingOfGroup] = "buildingGroups",
        [QuestTaskKind.FulfillOrder] = "orderboardSlots",
        [QuestTaskKind.FulfillCustomer] = "orderboardSlots",
        [QuestTaskKind.UnlockResearch] = "researches",
        [QuestTaskKind.ActivateRune] = "runes",
        [QuestTaskKind.BuyOffer] = "offers",
        [QuestTaskKind.CompleteQuests] = "quests",
        [QuestTaskKind.CompleteDailyQuestId] = "dailyQuests",
        [QuestTaskKind.CatchFish] = "fishables",
        [QuestTaskKind.SellFishGroup] = "fishableGroups",
        [QuestTaskKind.ReachThreshold] = "thresholdEvents",
        [QuestTaskKind.GreetNpcs] = "npcs",
        [QuestTaskKind.CollectSpawnItemFromSystem] = "spawnSystemDefinitions",
        [QuestTaskKind.CollectSpawnItemFromSystemZone] = "spawnSystemDefinitions",
    };

    public static void Run(DesignData design, ContentReport report)
    {
        foreach (var buff in design.Buffs)
        {
            Expect(buff.Hierarchy, buff.HierarchyId, buff, nameof(buff.HierarchyId));
            Expect(buff.Target, buff.TargetId, buff, nameof(buff.TargetId));
        }
        foreach (var task in report.Places.Objects.OfType<QuestTask>())
            Expect(task.Kind, task.BalancingId, task, nameof(task.BalancingId));

        void Expect(Enum what, Reference? reference, object record, string property)
        {
            if (reference is { } named && Lists.TryGetValue(what, out var list))
                report.If(named.List != list, record, property,
                    $"{JsonNamingPolicy.CamelCase.ConvertName($"{what}")} needs one of {list}");
        }
    }
}
