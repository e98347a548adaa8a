using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>
/// Keeps the goods for the next building that a quest asks for. If that takes more people than are free, a home comes
/// first; if it takes something that nobody makes yet, whatever makes that does. Without such a quest it wants more of
/// what most buildings lack.
/// </summary>
sealed class Saving : IHabit
{
    const int MostSteps = 5;

    int visit;

    public bool Act(Islander player)
    {
        if (visit == player.Visits) return false;
        visit = player.Visits;
        var next =
            (from ground in player.Get<IBuildingGroundService>().Owned
             from entry in Constructing.Wanted(player, ground.Type)
             select entry.Building).Concat(Upgrading.Candidates(player).Select(each => each.Next)).ToList();
        var made = player.Buildings.SelectMany(building => Products(player, building.Get<Building>().Type)).ToHashSet();
        var scarcest = FindScarcest();
        player.Goal = next.Find(building =>
            Constructing.IsAsked(player, building) || Upgrading.IsAsked(player, building))
            ?? FindMaker(player.Tasks.Select(open => open.Task.Item).OfType<InventoryItemData>())
            ?? next.Find(building => Products(player, building).Contains(scarcest));
        for (var step = 0; step < MostSteps && player.Goal is { } goal && FindFirst(goal) is { } first; step++)
            player.Goal = first;
        return false;

        BuildingType? FindFirst(BuildingType building) =>
            FindHome(building) ?? FindMaker(building.ConstructionStates.Costs.Select(cost => cost.Item));

        BuildingType? FindHome(BuildingType building)
        {
            var taken = building.ConstructionStates.Effects.EffectResources
                .Where(effect => effect.Amount < 0).Select(effect => -effect);
            return building.BuildingLevel == 1
                && taken.MissingToPay(player.Design, player.Get<IPlayerFacts>()) is [var people, ..]
                    ? next.Where(home => home.FinishStates.Effects.EffectResources
                            .Any(effect => effect.Item == people.Item && effect.Amount > 0))
                        .MinBy(home => home.ConstructionStates.Costs.Sum(cost => cost.Amount))
                    : null;
        }

        BuildingType? FindMaker(IEnumerable<InventoryItemData> goods)
        {
            var missing = goods.Where(good => !made.Contains(good)).ToList();
            return next.Find(building => Products(player, building).Any(missing.Contains));
        }

        InventoryItemData FindScarcest() =>
            (from building in next
             from cost in building.ConstructionStates.Costs
             where cost.Item.Group == InventoryGroupType.Goods && player.Has(cost.Item) < cost.Amount
             group cost by cost.Item into lacking
             orderby lacking.Count() descending
             select lacking.Key).FirstOrDefault();
    }

    static IEnumerable<InventoryItemData> Products(Islander player, BuildingType building) =>
        from recipe in player.Design.Levels.Recipes(building.Id)
        where player.CanMake(recipe)
        from reward in recipe.Reward
        select reward.Item;
}
