using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Data;
using Kestrel.Tidewood.Server.Events;
using Kestrel.Tidewood.Server.Island;
using Kestrel.Tidewood.Server.Quests.OrderBoards;

namespace Kestrel.Tidewood.Server.MysteryIsland;

/// <summary>The island of an event: each run begins it anew, and its end takes all of it away.</summary>
sealed class MysteryIslandFeature(
    DesignData design, Clock clock, Calendar calendar, EventFeature events, GroundFeature grounds,
    RequirementChecker requirements, OrderBoardFeature boards) : Feature
{
    public override IEnumerable<SetUpStep<Player>> PlayerSetUp =>
        design.Start.TakesPartInEvents ? [new("event islands", OpenAll)] : [];

    public override void OnFact(Player player, Fact fact)
    {
        if (fact is not EventEnded ended)
            return;
        foreach (var ground in design.BuildingGrounds.Where(ground => ground.RelatedEventId == ended.Event))
            Remove(player, ground);
    }

    [Command(CommandCode.UnlockBuildingGround)]
    UnlockBuildingGroundResponse Unlock(Player player, UnlockBuildingGroundRequest request)
    {
        if (design.BuildingGrounds.Find(new(request.BuildingGroundId)) is not { RelatedEventId: { } related } type)
            throw new Refused(StatusCode.InvalidBuildingGroundId);
        var run = calendar.RunOf(related) ?? throw new Refused(StatusCode.EventIsNotRunning);
        events.PartIn(player, run.Id); // Only those who take part are told of the end.
        requirements.Require(player, design.Events[related].Requirements);
        if (player.Island.FindGround(type.Id) is not null)
            throw new Refused(StatusCode.AlreadyUnlocked);

        grounds.AddStartGround(player, type.AsOpened);
        var buildings = player.Island.Buildings.Where(each => each.Ground == type.Id);
        return new()
        {
            BuildingGround = player.Island.Ground(type.Id.Value).ToParam(),
            Building = { buildings.Select(building => building.ToParam(clock.Now)) },
            OrderBoard = design.Events[related].EventOrderboardsMetaData is { } named
                ? boards.Show(player, named.OrderboardId)
                : null,
        };
    }

    void OpenAll(Player player)
    {
        foreach (var run in events.OpenTo(player))
            foreach (var ground in design.BuildingGrounds.Where(ground => ground.RelatedEventId == run.Event))
                grounds.AddStartGround(player, ground.AsOpened);
    }

    void Remove(Player player, BuildingGroundType ground)
    {
        var island = player.Island;
        if (island.Grounds.RemoveAll(owned => owned.Type == ground.Id) == 0)
            return;
        island.Buildings.RemoveAll(building => building.Ground == ground.Id);
        foreach (var building in design.Buildings.Where(building => building.IslandTypeId == ground.Id))
            island.Demolished.Remove(building.Id);
        InventoryItemData?[] values = [ground.BuildingSlots, ground.Workers, ground.Happiness, ground.Experience];
        foreach (var item in values.OfType<InventoryItemData>())
            player.Inventory.Adjust(new ItemTransaction(item, -player.Inventory.GetAmount(item)));
    }
}
