using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Game.Island.Grounds;

namespace Kestrel.Tidewood.Game.Tests.Play.Habits;

/// <summary>Keeps the goods for the next building that a quest asks for, which smaller things would use up.</summary>
sealed class Saving : IHabit
{
    int visit;

    public bool Act(Islander player)
    {
        if (visit == player.Visits) return false;
        visit = player.Visits;
        var buildings =
            from ground in player.Get<IBuildingGroundService>().Owned
            from entry in Constructing.Wanted(player, ground.Type)
            where Constructing.IsAsked(player, entry.Building)
            select entry.Building;
        var upgrades = Upgrading.Candidates(player).Select(each => each.Next)
            .Where(next => Upgrading.IsAsked(player, next));
        player.Savings = buildings.Concat(upgrades).FirstOrDefault() is { } goal
            ? [.. goal.ConstructionStates.Costs.Where(cost => cost.Item != player.Design.Constants.SoftCurrency)]
            : [];
        return false;
    }

    public IEnumerable<ItemTransaction> Wants(Islander player) => player.Savings;
}
