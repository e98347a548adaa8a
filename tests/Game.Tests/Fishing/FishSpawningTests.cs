/*
 * Checks how the list of fishing slots becomes fish in the world: which appear, which stay and
 * which go. List hands a new list to the fishing service and runs a moment, because the fish
 * follow only when time passes. Ids and Find then read the entities by their server ids. Slot
 * builds entries that last 600 seconds, so they do not expire unless a test sleeps.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Fishing;
using Kestrel.Tidewood.Game.Fishing.Fish;
using Kestrel.Tidewood.Game.Fishing.Territories;
using Kestrel.Tidewood.Game.World;

namespace Kestrel.Tidewood.Game.Tests.Fishing;

public sealed class FishSpawningTests : IDisposable
{
    readonly TestIsland island = new(sample: 8);

    IFishingService Fishing => island.Get<IFishingService>();

    Query Fish => island.Get<Engine.Entities.World>().With<FishTag>();

    public void Dispose() => island.Dispose();

    [Fact]
    public void The_fish_follow_the_newest_list_and_show_only_at_sea()
    {
        List(Slot(101), Slot(102), Slot(103));
        var (staying, moving, hooked) = (Find(101), Find(102), Find(103).Set<FishHookedTag>());

        // Replaced by the next list before any time passes, so fish 104 must never appear.
        Fishing.SetFishingSlotData([Slot(104)]);
        // Fish 101 stays and 102 moves. 103 is missing but hooked, so it remains. 105 is listed
        // twice and appears once, while 106 lies in a territory that is not open yet.
        List(Slot(101), Slot(102, "harbourBank"), Slot(105), Slot(105), Slot(106, "abyss"));

        Assert.Equal([101, 102, 103, 105], Ids());
        // The same entities, not new ones with the same ids.
        Assert.Equal([staying, moving, hooked], [Find(101), Find(102), Find(103)]);
        Assert.InRange(moving.Place.Z, 90, 100);
        Assert.True(staying.Get<DisabledByType>().Value.HasFlag(HideReasons.NotInFishingMode));
        Fishing.StartFishing();
        island.Player.RunFor(.1);
        Assert.False(staying.Get<DisabledByType>().Value.HasFlag(HideReasons.NotInFishingMode));

        List();
        Assert.Equal([103], Ids());
    }

    [Fact]
    public void Expired_fish_are_replaced_but_one_on_the_hook_stays()
    {
        island.Player.Until(() => !Fish.IsEmpty);
        var first = Ids();
        Find(first[0]).Set<FishHookedTag>();

        island.Player.Sleep(TimeSpan.FromMinutes(16));
        // As many new fish as there were at first, so the hooked one gets a successor too although
        // it stays.
        island.Player.Until(() => Ids().Except(first).Count() == first.Length);

        Assert.Equal([first[0]], Ids().Intersect(first));
    }

    [Fact]
    public void A_list_that_comes_before_its_territory_waits_for_it()
    {
        island.Player.Until(() => !Fish.IsEmpty);
        List(Slot(101, "abyss"));
        Assert.Empty(Ids());

        // The server says nothing from here on, so fish 101 can only come from the list that was
        // kept, once the buff opens its territory.
        island.Wire.IsSilent = true;
        island.Get<Game.Progression.Buffs.IBuffService>().AddBuff(TestIsland.Design.Buffs["territory-3"].Id);
        island.Player.WaitsForOutsideWork = false;
        island.Player.RunFor(.1);

        Assert.Equal([101], Ids());
    }

    [Fact]
    public void All_fish_swim_in_open_water()
    {
        var design = TestIsland.Design;
        var waters = new FishingTerritory(design, design.FishingTerritories[^1], waterLevel: 0);
        island.Player.Ui.Stage.Root.Add(waters);

        // The radius is reduced by 1 as tolerance at the rim. Names are selected so that a failure
        // tells which points touch an obstacle.
        Assert.Empty(
            from point in design.FishingSpawnPoints
            where waters.Find<SeaObstacles>()!.Touches(point.Position.ToVector3(), (float)point.Radius - 1)
            select point.Name);
    }

    FishingSlotParam Slot(int id, string point = "pierShallows") => new()
    {
        Id = id,
        SpawnPointId = TestIsland.Design.FishingSpawnPoints[point].Id.Value,
        FishableContainerId = TestIsland.Design.FishableContainers[0].Id.Value,
        EndTime = island.Get<ITimeService>().CurrentUtcTimestampInt + 600,
    };

    void List(params FishingSlotParam[] slots)
    {
        Fishing.SetFishingSlotData(slots);
        island.Player.RunFor(.1);
    }

    /// <summary>
    /// Sorted, as the tests compare whole sequences; a fish that appeared twice would show up as a
    /// repeated id.
    /// </summary>
    int[] Ids() => [.. Fish.Select(fish => fish.Get<FishServerId>().Value).Order()];

    /// <summary>
    /// Throws if the id is missing or present twice, so a lookup is a check as well.
    /// </summary>
    Entity Find(int id) => Fish.Single(fish => fish.Get<FishServerId>().Value == id);
}
