/*
 * Upgrades one building per turn. Candidates makes a sorted list of buildings with their next
 * level; Act takes the first that can start and be paid, by mouse or else through the building
 * service, and Wants asks for the costs of the foremost ones. CanStart, IsAsked, Candidates and
 * PressUpgrade are open to other classes, so a change of their rules reaches beyond this habit.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Builders;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Ui;
using Kestrel.Tidewood.Game.Island.Ui.Upgrades;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Raises buildings: those that quests need first, then the storage, then the cheapest.</summary>
sealed class Upgrading : IHabit
{
    public bool Act(Islander player)
    {
        foreach (var (building, next) in Candidates(player))
        {
            if (!CanStart(player, building, next)) continue;
            // What a quest asks for, or the goal itself, may use up the savings. The goal's cost
            // is part of the savings, so CanPay would demand it twice: 80 wood for the goal would
            // need 160 in store. Other buildings must leave the savings whole.
            if (IsAsked(player, next) || next == player.Goal
                ? !player.CanPayAtOnce(next.ConstructionStates.Costs)
                : !player.CanPay(next.ConstructionStates.Costs)) continue;
            if (player.TryByHand("upgrade", () => TryUpgradeByHand(player, building))) return true;
            // If the service refuses too, the next candidate gets its chance.
            if (player.Do(() => player.Get<IBuildingService>().TryUpgradeBuildingAsync(building))) return true;
        }
        return false;
    }

    /// <summary>
    /// Five different next levels at most, in order of urgency. Buildings that share a next level
    /// count once, so the wish covers one upgrade of them and not all.
    /// </summary>
    public IEnumerable<ItemTransaction> Wants(Islander player) =>
        Candidates(player).DistinctBy(each => each.Next).Take(5).SelectMany(each => each.Next.ConstructionStates.Costs);

    /// <summary>Whether a builder is free, and the building isn't busy.</summary>
    public static bool CanStart(Islander player, Entity building, BuildingType next)
    {
        // Builders belong to a ground, and a level that names no island counts as one at home.
        var ground = player.Design.BuildingGrounds[next.IslandTypeId ?? BuildingGroundType.Home];
        return player.Get<BuildersService>().IsAnyFree(ground.BuildingSlots)
            && building.BusyReason() is null;
    }

    /// <summary>
    /// Such a task must carry the id of a building group; without it this throws.
    /// </summary>
    public static bool IsAsked(Islander player, BuildingType building) => player.Tasks.Any(open =>
        open.Task.Kind == QuestTaskKind.HaveBuildingLevelOfGroup
        && open.Task.BalancingId!.Value.Id == building.BuildingGroupId.Value);

    /// <summary>
    /// Levels that are premium, cost gems or have unmet requirements never appear, nor do guild
    /// buildings. Whether a builder is free or the price can be paid is left to the caller.
    /// </summary>
    public static IEnumerable<(Entity Building, BuildingType Next)> Candidates(Islander player)
    {
        var design = player.Design;
        var asked = player.Tasks.Where(open => open.Task.Kind is QuestTaskKind.HaveBuildingLevelOfGroup)
            .Select(open => open.Task.BalancingId!.Value.Id).ToHashSet();
        var goods = player.Tasks.Select(open => open.Task.Item).OfType<InventoryItemData>().ToHashSet();
        // False sorts before true, so each key is phrased as "not urgent". First come groups that
        // a quest asks for and levels that add a good some task needs; then the storage; then the
        // smallest sum of amounts, in which all goods weigh the same: 300 coins and 20 planks make
        // 320.
        return
            from building in player.Buildings
            let type = building.Get<Building>().Type
            where !type.IsGuildBuilding && !building.IsIn(BuildingState.ConstructionOrUpgradeFinishedOrNot)
            let next = design.Levels.After(type)
            where next is { IsPremium: false }
                && next.ConstructionStates.Requirements.AreMet(player.Get<IPlayerFacts>())
                && next.ConstructionStates.Costs.All(cost => cost.Item != design.Constants.HardCurrency)
            orderby !asked.Contains(type.BuildingGroupId.Value) && !Makes(next).Except(Makes(type)).Any(goods.Contains),
                type.BuildingGroupId != design.Constants.StorageBuildingGroup,
                next.ConstructionStates.Costs.Sum(cost => cost.Amount)
            select (building, next);

        // Goods of the present level are taken away from those of the next one above, so an
        // upgrade isn't urgent for something the building makes already.
        IEnumerable<InventoryItemData> Makes(BuildingType level) =>
            design.Levels.Recipes(level.Id).SelectMany(recipe => recipe.Reward).Select(reward => reward.Item);
    }

    /// <summary>Whether the game lets it is another question.</summary>
    public static void PressUpgrade(Islander player, Entity building)
    {
        // The key acts on the selected building, so the selection comes first and gets a second to
        // take hold. Whatever is open at the end is left to the caller.
        player.Get<IBuildingSelection>().Select(building);
        player.Hand.RunFor(1);
        player.Hand.Press(Key.U);
        if (player.See<UpgradeDialog>() is { } dialog) player.Press(dialog.Find<CostButton>());
        player.Hand.RunFor(.5);
    }

    static bool TryUpgradeByHand(Islander player, Entity building)
    {
        PressUpgrade(player, building);
        player.LookUp();
        // The building itself tells whether it worked, as PressUpgrade gives no answer.
        return building.IsBuildingUnderConstruction;
    }
}
