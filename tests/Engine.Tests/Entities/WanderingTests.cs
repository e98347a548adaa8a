/*
 * Checks the random wandering of an entity around an origin point. Fish creates one with fixed
 * step length and rest time, so that chance decides the direction alone. The tests do not wait for
 * the movement itself: they read the chosen destination, put the fish there by hand and let frames
 * pass to watch the rest that follows.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;

namespace Kestrel.Tidewood.Engine.Tests.Entities;

public sealed class WanderingTests : IDisposable
{
    readonly EntityGame game = new();

    public WanderingTests() => game.Systems.AddShared();

    public void Dispose() => game.Dispose();

    [Fact]
    public void A_wanderer_steps_within_its_range_and_rests_after_each_arrival()
    {
        var fish = Fish(at: default);
        // Directions are random, so many rounds are walked, each from where the last one ended.
        // That brings the fish near the edge of its range, where a careless step would leave it.
        for (var i = 0; i < 30; i++)
        {
            game.Frames();
            var destination = fish.Get<MovementDestination>().Value;
            Assert.Equal(3, Vector3.Distance(destination, fish.Get<WorldPosition>().Value), .001);
            // The origin point is left at zero, so the length of the destination is its distance
            // from there.
            Assert.InRange(destination.Length(), 0, 10);

            fish.Set(new WorldPosition(destination));
            // After five frames the fish still rests and has no destination. One more frame below,
            // and the one that opens the next round, must be enough for it to choose again.
            game.Frames(2 + 3);
            Assert.True(fish.Has<MoveRandomlyCooldown>() && !fish.Has<MovementDestination>());
            game.Frames();
        }
    }

    [Fact]
    public void One_that_has_strayed_goes_straight_back_into_its_range()
    {
        var fish = Fish(at: new(50, 0, 0));
        game.Frames();
        // From 50 away the way back is at least 40, so the step length of 3 does not hold for a
        // stray.
        Assert.InRange(fish.Get<MovementDestination>().Value.Length(), 0, 10);
    }

    Entity Fish(Vector3 at) => game.World.Create().Set(new WorldPosition(at)).Set<MoveRandomlyTag>()
        .Set<MovementOriginPoint>().Set(new MovementRange(10))
        .Set(new RandomMovementDistance(3, 3)).Set(new MovementCooldownConfigData(1, 1));
}
