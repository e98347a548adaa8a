/*
 * Checks which entities a World query yields, in what order, and what happens when the world
 * changes during a walk. Tests create entities through a shared World field, tag them with
 * component types, and compare the query itself with the expected list. A query stays live: it is
 * built once and answers from the world's state at the moment it is read. Loops over entities and
 * over chunks are tested apart, since they take in changes at different moments.
 */
using Kestrel.Tidewood.Engine.Entities;

namespace Kestrel.Tidewood.Engine.Tests.Entities;

public sealed class QueryTests
{
    readonly World world = new();

    [Fact]
    public void Queries_ask_for_all_any_or_none()
    {
        var boat = world.Create().Set<Boat>();
        var sail = world.Create().Set<Sail>();
        var both = world.Create().Set<Boat>().Set<Sail>();
        var none = world.Create();

        Assert.Equal([both], world.With<Boat>().With<Sail>());
        Assert.Equal([boat], world.With<Boat>().Without<Sail>());
        Assert.Equal([boat, sail, both], world.With<Boat>().Or<Sail>());
        // Or<Sail> widens the term before it, here the Without, so having either component
        // excludes an entity. Were it a demand for Sail, sail and both would appear too.
        Assert.Equal([none], world.With<Alive>().Without<Boat>().Or<Sail>());
        // A query over Everything with nothing but an exclusion is refused with an exception.
        Assert.Throws<InvalidOperationException>(() => world.Everything.Without<Boat>().Count);
    }

    [Fact]
    public void Order_is_that_of_creation_whenever_a_component_came()
    {
        var boats = Enumerable.Range(0, 4).Select(_ => world.Create().Set<Boat>()).ToArray();
        boats[1].Destroy();
        var last = world.Create();
        // Built before a Sail exists, so the later asserts also show that the query picks up
        // matches that arrive afterwards.
        var sails = world.With<Sail>();
        Assert.Null(sails.First);

        // Sail arrives in the order last, 3, 0, 2, and boats[0] then loses and regains it. None of
        // that may show in the result.
        foreach (var boat in new[] { last, boats[3], boats[0], boats[2] }) boat.Set<Sail>();
        boats[0].Remove<Sail>().Set<Sail>();

        Assert.Equal([boats[0], boats[2], boats[3], last], sails);
        Assert.Equal(boats[0], sails.First);
    }

    [Fact]
    public void Only_answers_for_exactly_one()
    {
        var boats = world.With<Boat>();
        Assert.Null(boats.Only);

        var boat = world.Create().Set<Boat>();
        Assert.Equal(boat, boats.Only);
        Assert.True(boats.Contains(boat));
        Assert.False(boats.Contains(default));

        world.Create().Set<Boat>();
        Assert.Null(boats.Only);
    }

    [Fact]
    public void Disabled_entities_appear_only_on_request()
    {
        var boat = world.Create().Set<Boat>().Set<Disabled>();

        Assert.Empty(world.With<Boat>());
        Assert.Equal([boat], world.Everything.With<Boat>());
    }

    [Fact]
    public void A_loop_walks_those_of_its_beginning_that_still_match()
    {
        var boats = Enumerable.Range(0, 5).Select(_ => world.Create().Set<Boat>()).ToArray();
        var seen = new List<Entity>();

        // Pass one destroys boats[1] and takes Boat from boats[0], pass two takes it from
        // boats[3], so three passes remain: 0, 2 and 4. The three boats created meanwhile are not
        // visited, but count afterwards: boats 2 and 4 plus 3 new ones make 5.
        foreach (var boat in world.With<Boat>())
        {
            seen.Add(boat);
            world.Create().Set<Boat>();
            if (boat == boats[0]) boats[1].Destroy();
            if (boat == boats[2]) boats[3].Remove<Boat>();
            foreach (var inner in world.With<Boat>())
                if (inner == boats[0]) inner.Remove<Boat>();
        }

        Assert.Equal([boats[0], boats[2], boats[4]], seen);
        Assert.Equal(5, world.With<Boat>().Count);
    }

    [Fact]
    public void Neighbours_can_be_walked_as_arrays()
    {
        for (var i = 0; i < 1000; i++) world.Create().Set(new Health(i)).Set(new Speed(1));
        world.With<Speed>().First?.Destroy();

        foreach (var chunk in world.With<Health>().With<Speed>().Chunks())
        {
            var healths = chunk.Write<Health>();
            var speeds = chunk.Get<Speed>();
            // Both spans share one index per entity, so each Health i becomes i + 1. With entity 0
            // destroyed, the survivors hold 2 to 1000.
            for (var i = 0; i < healths.Length; i++) healths[i].Value += (int)speeds[i].Value;
            world.Create().Set(new Health(1000)).Set(new Speed(1));
        }

        var healthsNow = world.With<Health>().Select(entity => entity.Get<Health>().Value);
        // Take(999) cuts off the entities created during the walk, which come last in creation
        // order.
        Assert.Equal(Enumerable.Range(2, 999), healthsNow.Take(999));
    }

    [Fact]
    public void A_walk_in_runs_skips_who_leaves_meanwhile()
    {
        var boats = Enumerable.Range(0, 4).Select(_ => world.Create().Set<Boat>()).ToArray();
        // The gap left here ends the first run at boats[0]. The removal of boats[2] therefore
        // happens before the second run is handed out, which then holds boats[3] alone.
        boats[1].Set<Sail>().Destroy();
        var seen = new List<Entity>();

        foreach (var chunk in world.With<Boat>().Chunks())
        {
            seen.AddRange(chunk.Entities);
            world.Create().Set<Boat>();
            boats[2].Remove<Boat>();
        }

        Assert.Equal([boats[0], boats[3]], seen);
    }
}
