using Kestrel.Tidewood.Design.Guilds;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;

namespace Kestrel.Tidewood.Design.Progression;

/// <summary>A value, and where it is asked for. Both sides ask by the same questions below.</summary>
public readonly record struct BuffQuery(
    BuffHierarchy HierarchyType, BuffContext ContextType, BuffTarget TargetType, double BaseValue)
{
    public int? TargetId { get; init; }
    public Id<InventoryGroupType>? TargetGroupId { get; init; }
    public Id<OrderboardSlotType>? OrderBoard { get; init; }
    public BuildingSite? Site { get; init; }

    public static BuffQuery ForSpecificBuildingProductionCost(BuildingSite site, ItemTransaction portion) =>
        Production(site, BuffTarget.Cost, portion.Amount).For(portion.Item);

    /// <summary>For a building that doesn't stand yet: the buffs of single buildings stay out.</summary>
    public static BuffQuery ForBuildingTypeProductionCost(BuildingSite site, ItemTransaction portion) =>
        ForSpecificBuildingProductionCost(site, portion) with { HierarchyType = BuffHierarchy.BuildingGroup };

    /// <summary>What a ground as a whole makes of a price in coins.</summary>
    public static BuffQuery ForHappinessSoftCurrencyCostReduction(
        Id<BuildingGroundType> ground, long happiness, InventoryItemData softCurrency, double baseValue) =>
        new BuffQuery(BuffHierarchy.BuildingGround, BuffContext.Production, BuffTarget.Cost, baseValue)
        {
            Site = new(new(), ground, happiness),
        }.For(softCurrency);

    public static BuffQuery ForSpecificBuildingProductionRewards(BuildingSite site, ItemTransaction portion) =>
        Production(site, BuffTarget.Reward, portion.Amount).For(portion.Item);

    public static BuffQuery ForProductionTime(BuildingSite site, int seconds) =>
        Production(site, BuffTarget.Time, seconds);

    public static BuffQuery ForInventoryGroupStorageLimit(Id<InventoryGroupType> group) =>
        new(BuffHierarchy.Player, BuffContext.StorageLimit, BuffTarget.InventoryGroup, 0) { TargetId = group.Value };

    /// <summary>For rewards of orders and positions; neither event rewards nor reward options grow.</summary>
    public static BuffQuery ForOrderBoardRewards(Id<OrderboardSlotType> board, ItemTransaction reward) =>
        new BuffQuery(BuffHierarchy.OrderBoard, BuffContext.Order, BuffTarget.Reward, reward.Amount)
        {
            OrderBoard = board,
        }.For(reward.Item);

    public static BuffQuery ForOrderBoardWaitingTime(Id<OrderboardSlotType> board, int seconds) =>
        new(BuffHierarchy.OrderBoard, BuffContext.Order, BuffTarget.Time, seconds) { OrderBoard = board };

    /// <param name="slots">How many of the item that stands for slots the player holds.</param>
    public static BuffQuery ForOrderBoardSlots(Id<OrderboardSlotType> board, long slots) =>
        new(BuffHierarchy.OrderBoard, BuffContext.Order, BuffTarget.InventoryGroup, slots) { OrderBoard = board };

    public static BuffQuery ForGuildDailyHelpLimitUp(PlayerActionCounterType counter) =>
        new(BuffHierarchy.Guild, BuffContext.PlayerAction, BuffTarget.Help, counter.Counter)
        {
            TargetId = counter.Id.Value,
        };

    public static BuffQuery ForGuildProjectContributionReward(ItemTransaction collected) =>
        new BuffQuery(BuffHierarchy.Guild, BuffContext.Project, BuffTarget.Help, collected.Amount).For(collected.Item);

    public static BuffQuery ForGuildProjectAdValueUp(Contribution wanted) =>
        new BuffQuery(BuffHierarchy.Guild, BuffContext.Project, BuffTarget.ProjectAdValue, wanted.AdContributionAmount)
            .For(wanted.Item);

    public static BuffQuery ForEnergyMaximum(EnergyType energy) =>
        new(BuffHierarchy.Player, BuffContext.Energy, BuffTarget.RegenerationMaxAmount, energy.RegenerationMaxAmount)
        {
            TargetId = energy.Id.Value,
            TargetGroupId = InventoryGroupType.EnergyItems,
        };

    public static BuffQuery ForFishingSlots(Constants constants) =>
        new(BuffHierarchy.Player, BuffContext.Fishing, BuffTarget.FishingMaxSlotAmount, constants.FishingMaxSlotAmount);

    /// <param name="places">How many of the item that stands for places the player holds.</param>
    public static BuffQuery ForFishingStorage(long places) =>
        new(BuffHierarchy.Player, BuffContext.Fishing, BuffTarget.FishingMaxStorageAmount, places);

    static BuffQuery Production(BuildingSite site, BuffTarget target, double value) =>
        new(BuffHierarchy.Building, BuffContext.Production, target, value) { Site = site };

    BuffQuery For(InventoryItemData item) => this with { TargetId = item.Id, TargetGroupId = item.Group };
}

/// <summary>A building that stands somewhere.</summary>
/// <param name="Building">Its present level.</param>
/// <param name="Ground">What it stands on.</param>
/// <param name="Happiness">What the player holds of the ground's happiness.</param>
public sealed record BuildingSite(BuildingType Building, Id<BuildingGroundType> Ground, long Happiness)
{
    /// <summary>What buffs of a single building are matched against: the server's id of it.</summary>
    public int BuildingId { get; init; }
}
