using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Builders;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Ui.Upgrades;
using Kestrel.Tidewood.Game.Ui.Buttons;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Raises buildings: those of quests first, then storage and homes, then the cheapest.</summary>
sealed class Upgrading : IHabit
{
    public bool Act(Islander player)
    {
        foreach (var (building, next) in Candidates(player))
        {
            if (building.IsIn(UpgradeDialogButtons.Busy) && !next.IsConstant) continue;
            if (!player.CanPay(next.Type.ConstructionStates.Costs)) continue;
            if (player.ByHand("upgrade") && TryUpgradeByHand(player, building)) return true;
            if (player.Do(() => player.Get<IBuildingService>().TryUpgradeBuildingAsync(building))) return true;
        }
        return false;
    }

    public IEnumerable<ItemTransaction> Wants(Islander player) =>
        Candidates(player).Take(3).SelectMany(each => each.Next.Type.ConstructionStates.Costs);

    static IEnumerable<(Entity Building, (BuildingType Type, bool IsConstant) Next)> Candidates(Islander player)
    {
        var design = player.Design;
        if (!player.Get<BuildersService>().IsAnyFree(design.BuildingGrounds[0].BuildingSlots)) return [];
        var asked = player.Tasks.Where(open => open.Task.Kind is QuestTaskKind.HaveBuildingLevelOfGroup)
            .Select(open => open.Task.BalancingId!.Value.Id).ToHashSet();
        return
            from building in player.Buildings
            let type = building.Get<Building>().Type
            where !type.IsGuildBuilding && !building.IsBuildingUnderConstruction && !building.IsBuildingReadyToUnveil
            let next = design.Levels.After(type)
            where next is { IsPremium: false }
                && next.ConstructionStates.Requirements.AreMet(player.Get<IPlayerFacts>())
                && next.ConstructionStates.Costs.All(cost => cost.Item != design.Constants.HardCurrency)
            orderby !asked.Contains(type.BuildingGroupId.Value),
                type.BuildingGroupId != design.Constants.StorageBuildingGroup,
                next.ConstructionStates.Costs.Sum(cost => cost.Amount)
            select (building, (next, design.Levels.ConstantRecipe(type.Id) is not null));
    }

    static bool TryUpgradeByHand(Islander player, Entity building)
    {
        player.Get<IBuildingSelection>().Select(building);
        player.Hand.RunFor(1);
        player.Hand.Press(Key.U);
        player.Press(player.See<UpgradeDialog>()?.Find<CostButton>());
        player.Hand.RunFor(.5);
        player.LookUp();
        return building.IsBuildingUnderConstruction;
    }
}
