/*
 * Starts one building per call. Act goes through the owned grounds that have a free builder and
 * takes the first entry of Wanted that can be paid, has the population it needs and finds room.
 * Build then tries the construction menu and falls back on the service. Wants tells the costs of
 * the foremost entries, from the same list that Act builds from.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Island.Builders;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Ui.BuildMenu;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Builds what quests ask for, then one of each kind, then more of what there is.</summary>
sealed class Constructing : IHabit
{
    public bool Act(Islander player)
    {
        foreach (var ground in player.Get<IBuildingGroundService>().Owned)
        {
            // Checked before Wanted, as no entry of this ground could be built without a builder.
            if (!player.Get<BuildersService>().IsAnyFree(ground.Type.BuildingSlots)) continue;
            foreach (var entry in Wanted(player, ground.Type))
                if (CanPay(player, entry.Building)
                    && player.Get<BuildingEntries>().MissingPopulation(entry) is null
                    && player.Get<BuildingSpace>().HasRoom(ground.Type.Id, entry.Building)) return Build(player, entry);
        }
        return false;
    }

    /// <summary>
    /// The costs of the first two entries of each owned ground, whether or not a builder is free
    /// there.
    /// </summary>
    public IEnumerable<ItemTransaction> Wants(Islander player) =>
        from ground in player.Get<IBuildingGroundService>().Owned
        from entry in Wanted(player, ground.Type).Take(2)
        from cost in entry.Building.ConstructionStates.Costs
        select cost;

    /// <summary>What a quest asks for may take what was saved for it.</summary>
    static bool CanPay(Islander player, BuildingType building) => IsAsked(player, building) || building == player.Goal
        ? player.CanPayAtOnce(building.ConstructionStates.Costs)
        : player.CanPay(building.ConstructionStates.Costs);

    /// <summary>
    /// BalancingId is read only for the two kinds of task that ask for a building group, and must
    /// be set on those.
    /// </summary>
    public static bool IsAsked(Islander player, BuildingType building) => player.Tasks.Any(open =>
        open.Task.Kind is QuestTaskKind.HaveBuildingOfGroup or QuestTaskKind.ConstructBuildingOfGroup
        && open.Task.BalancingId!.Value.Id == building.BuildingGroupId.Value);

    /// <summary>
    /// Lists what may be bought here, best first. Premium buildings and those that cost hard
    /// currency are left out. Decorations need a quest, or fewer than 3 owned of the group and
    /// happiness below 20. False sorts before true, so asked ones lead: an asked type owned twice
    /// comes before an unasked one owned never. After that fewer owned wins, then the smaller sum
    /// of cost amounts.
    /// </summary>
    public static IEnumerable<BuildingScrollerDisplayData> Wanted(Islander player, BuildingGroundType ground)
    {
        var entries = player.Get<BuildingEntries>();
        // Gathered once into a set, so that the query below needn't go through the tasks again for
        // every entry.
        var asked = player.Tasks.Where(open => open.Task.Kind is QuestTaskKind.HaveBuildingOfGroup
            or QuestTaskKind.ConstructBuildingOfGroup).Select(open => open.Task.BalancingId!.Value.Id).ToHashSet();
        return
            from tab in ConstructionTabData.Of(player.Design, ground.Id)
            from entry in entries.Of(tab)
            let type = entry.Building
            where entry.IsPurchaseAllowed && !type.IsPremium
                && type.ConstructionStates.Costs.All(cost => cost.Item != player.Design.Constants.HardCurrency)
            let isAsked = asked.Contains(type.BuildingGroupId.Value)
            let owned = entries.Owned(type.BuildingGroupId)
            where isAsked || tab.Category != BuildingCategory.Decoration
                || (owned < 3 && player.Has(ground.Happiness) < 20)
            orderby !isAsked, owned, type.ConstructionStates.Costs.Sum(cost => cost.Amount)
            select entry;
    }

    static bool Build(Islander player, BuildingScrollerDisplayData entry)
    {
        var ground = player.Design.BuildingGrounds[entry.IslandId];
        if (player.TryByHand("build", () => TryBuildByHand(player, entry))) return true;
        var (type, grounds) = (entry.Building, player.Get<IBuildingGroundService>());
        // Outskirt buildings take no place on the grid, so the default position is passed for
        // them.
        var place = type.IsOutskirtBuilding
            ? default : grounds.GetNextFreeGridPosition(ground.Id, type.XExtend, type.YExtend);
        return player.Do(() => player.Get<IBuildingService>().ConstructBuildingAsync(type, ground, place));
    }

    static bool TryBuildByHand(Islander player, BuildingScrollerDisplayData entry)
    {
        // Success is a higher count than this at the end, whichever step may have failed in
        // between.
        var before = player.Buildings.Count();
        // The menu is that of the island in view.
        player.Get<IGameCamera>().Place(player.Get<IBuildingGroundService>()[entry.IslandId].Current.Center);
        player.Hand.RunFor(.5);
        player.Hand.Press(Key.B);
        if (player.See<ConstructionDialogLayout>() is not { } menu) return false;
        // The index comes from ConstructionTabData.Of, the same source Wanted uses, so it must
        // match the order of the menu's tabs. The tab has to be open before the card is looked
        // for.
        menu.Tabs.Open = ConstructionTabData.Of(player.Design, entry.IslandId).ToList()
            .FindIndex(tab => tab.Buildings.Contains(entry.Building));
        player.Hand.RunFor(.5);
        // Enter is pressed only once the placement controls are there, to confirm the place.
        if (player.Press(player.SeeRow<ConstructionBuildingItemView>(card => card.Item?.Building == entry.Building))
            && player.See<PlacementControls>() is not null) player.Hand.Press(Key.Enter);
        player.Hand.RunFor(1);
        player.LookUp();
        return player.Buildings.Count() > before;
    }
}
