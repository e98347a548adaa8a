/*
 * Checks the things that lie on the ground to be picked up: driftage from the tide, the eggs of an
 * event, and the points in the design where such things may lie. The first two tests play on an
 * entered island and find the things of one system with Lying, which compares the id that each
 * entity carries. Sleep moves the time on, and four hours bring the next tide. The last test reads
 * only the design and needs no island.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Input;
using Kestrel.Tidewood.Game.Events.SpawnPoints;
using Kestrel.Tidewood.Game.Tests.Island;
using Kestrel.Tidewood.Game.Tutorial.Guidances;
using Kestrel.Tidewood.Game.World.Camera;
using Kestrel.Tidewood.Game.World.Ground;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Tests.Events;

public sealed class CollectibleTests
{
    [Fact]
    public void What_the_tide_brings_is_picked_up_with_a_tap_and_the_next_tide_brings_more()
    {
        using var island = new TestIsland(design: TestIsland.DesignWithStory.StartingAt(5)).Enter();
        var player = island.Player;
        player.Until(() => Lying(island, "driftage").Count == 3, what: "the start of the home beach");
        var barrel = new ViewAssetReference(CollectibleView.KeyOf("found/barrel"));
        var hasSeenBarrel = false;

        // Goes on until a barrel was among the things. The round is finished even then, so at
        // least one further tide is seen.
        while (!hasSeenBarrel)
        {
            // Lying returns a list of its own, so things can vanish from the world during the
            // loop.
            foreach (var thing in Lying(island, "driftage"))
            {
                // Read before the tap, because the thing doesn't exist any more afterwards.
                var isBarrel = thing.Get<ViewAssetReference>() == barrel;
                var worms = island.Amount("worm");
                island.FlyToAndTap(thing);
                if (isBarrel)
                {
                    player.Wait<SpawnSystemRewardDialog>();
                    player.RunFor(.6);
                    player.Press(Key.Enter);
                    Assert.Equal(worms + 2, island.Amount("worm"));
                    hasSeenBarrel = true;
                }
                player.Until(() => !thing.Exists, what: "the picking up");
                player.RunFor(.5);
            }
            player.Sleep(TimeSpan.FromHours(4));
            player.Until(() => Lying(island, "driftage").Count == 3, what: "the next tide");
        }
    }

    [Fact]
    public void An_egg_hunt_hides_eggs_shows_the_way_to_one_and_takes_only_its_own_away()
    {
        using var island = new TestIsland(sample: 12).Enter();
        var (player, design) = (island.Player, TestIsland.Design);
        var spawns = island.Get<ISpawnSystemDefinitionService>();
        island.Ask(new CreateEventCheatRequest { BalancingId = design.Events["eggHunt"].Id.Value, Duration = 600 });
        player.Until(() => Lying(island, "eggHunt").Count == 10, what: "the eggs");

        spawns.FocusOnRandomSpawnPointInZoneInBackground(design.SpawnSystemDefinitions["eggHunt"].Id, zoneId: 3);
        // The flight is over once the camera is less than 1 away from some egg of zone 3; which
        // egg is left to chance.
        player.Until(() => Lying(island, "eggHunt").Exists(egg => egg.Get<SpawnZoneId>().Value == 3
            && (egg.Get<WorldPosition>().Value - island.Get<IGameCamera>().Position).Length() < 1), what: "the flight");

        // It ends, and the tide comes in, while the player is away.
        island.VisitNewcomer();
        player.Sleep(TimeSpan.FromHours(4));
        player.RunFor(3);
        island.ReturnHome();
        player.Until(() => Lying(island, "eggHunt").Count == 0, what: "the end of the hunt");
        Assert.NotEmpty(Lying(island, "driftage"));
        // The tide that came in during the absence must not put two things on one point.
        Assert.Distinct(Lying(island, "driftage").Select(SpawnSystemPointEntityIdentifier.Of));
        Assert.True(spawns.IsSpawnDefinitionActive(design.SpawnSystemDefinitions["driftage"].Id));
    }

    [Fact]
    public void Every_point_lies_on_dry_land_where_nobody_builds()
    {
        var design = TestIsland.Design;
        var grounds = design.BuildingGrounds.Select(ground => (ground.Layout, Coast: new Coast(ground))).ToList();

        Assert.All(design.SpawnSystemPoints, point => Assert.Contains(grounds, ground =>
        {
            var place = point.Position.ToVector2() - ground.Layout.OriginPosition.ToVector2();
            // The place is counted from the origin of the ground. Shore is negative on land, so
            // the point must lie more than .5 inside the coast, and on no tile of the building
            // layout. One ground that fits is enough.
            return ground.Coast.Shore(place.X, place.Y) < -.5f && !ground.Layout.HasTile((int)place.X, (int)place.Y);
        }));
    }

    static List<Entity> Lying(TestIsland island, string system) =>
    [
        .. island.Get<Engine.Entities.World>().With<SpawnSystemInteractableItemTag>().Where(point =>
            point.Get<SpawnSystemDefinitionId>().Value == TestIsland.Design.SpawnSystemDefinitions[system].Id.Value),
    ];
}
