/*
 * Defines small components that the entity tests share, and checks what World promises about a
 * single entity. Components are set, switched, removed and read through the Entity handle, whose
 * calls return it for chaining. The tests also follow an entity past its destruction, when old
 * handles must do no harm and clean-up components keep its remains findable.
 */
using Kestrel.Tidewood.Engine.Entities;

namespace Kestrel.Tidewood.Engine.Tests.Entities;

/// <summary>
/// Compared by value, which lets a test set an equal Health and expect it not to count as a change.
/// </summary>
record struct Health(int Value);

record struct Speed(float Value);

/// <summary>
/// Carries no data: an entity either has it or not.
/// </summary>
struct Boat;

struct Sail;

/// <summary>
/// ICleanUp makes this component outlast the destruction of its entity.
/// </summary>
sealed record Remains(string Name) : ICleanUp;

public sealed class WorldTests
{
    readonly World world = new();

    [Fact]
    public void An_entity_has_what_it_was_given()
    {
        var boat = world.Create().Set<Boat>().Set(new Health(3)).Set(new List<int> { 1, 2 });

        // A struct has to be changed through Write. The list below is a reference type, so Get
        // returns the object itself and adding to it is enough.
        boat.Write<Health>().Value--;
        boat.Get<List<int>>().Add(3);

        Assert.True(boat.Has<Boat>());
        Assert.Equal(2, boat.Get<Health>().Value);
        Assert.Equal([1, 2, 3], boat.Get<List<int>>());
        Assert.False(boat.TryGet<Speed>(out _));
        var mistake = Assert.Throws<InvalidOperationException>(() => boat.Get<Speed>().Value);
        Assert.Contains("has no Speed", mistake.Message);
    }

    [Fact]
    public void Touching_the_dead_does_nothing()
    {
        var dead = world.Create().Set(new Health(1));
        dead.Destroy();
        // Created right after the destruction. If it took over the dead entity's place, a stale
        // handle that still worked would give it Health.
        var heir = world.Create();

        dead.Set(new Health(5)).Remove<Health>().Destroy();
        // A default handle, which belongs to no world, must be ignored in the same way and still
        // allow chaining.
        default(Entity).Set(new Health(5)).Destroy();

        Assert.False(dead.Exists);
        Assert.True(heir.Exists);
        Assert.False(heir.Has<Health>());
        Assert.Empty(world.With<Health>());
    }

    [Fact]
    public void What_is_switched_off_counts_as_absent_unless_asked_for()
    {
        var boat = world.Create().Set(new Health(7)).Switch<Health>(on: false);

        // With passes over a switched-off component, Without treats it as missing, and Holding
        // finds it. The value stays stored and readable.
        Assert.Empty(world.With<Health>());
        Assert.Equal([boat], world.With<Alive>().Without<Health>());
        Assert.Equal([boat], world.With<Alive>().Holding<Health>());
        Assert.Equal(7, boat.Get<Health>().Value);

        boat.Switch<Health>(on: true);
        Assert.Equal([boat], world.With<Health>());
    }

    [Fact]
    public void Remains_are_found_until_the_last_one_is_removed()
    {
        var boat = world.Create().Set(new Health(1)).Set(new Remains("view"));
        var wrecks = world.With<Remains>().Without<Alive>();
        Assert.Empty(wrecks);

        // Takes away Alive and Health but leaves Remains, so the entity no longer exists and can
        // still be found by what is to be cleared up.
        boat.Destroy();

        Assert.False(boat.Exists);
        Assert.Equal([boat], wrecks);
        Assert.Equal("view", boat.Get<Remains>().Name);
        Assert.Empty(world.With<Health>());

        boat.Remove<Remains>();
        Assert.Empty(wrecks);
        Assert.NotEqual(boat, world.Create());
    }

    [Fact]
    public void References_stay_good_however_many_entities_follow()
    {
        var first = world.Create().Set(new Health(1));
        ref var health = ref first.Write<Health>();
        // Enough entities to make the storage grow. If growing moved the values, the reference
        // would point at an old copy and Get would still return 1.
        for (var i = 0; i < 10_000; i++) world.Create().Set(new Health(0));

        health.Value = 9;

        Assert.Equal(9, first.Get<Health>().Value);
    }
}
