/*
 * Stops two strollers who come near each other and turns them face to face for a while. It
 * compares every pair in each update, after StrollSystem has moved people and run down their
 * timers. Both then get a Silence that outlasts their Rest, which keeps them from starting again
 * at once.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;

namespace Kestrel.Tidewood.Game.Island.Strollers;

/// <summary>Lets people who meet stop for a chat.</summary>
[RunsIn(SystemGroup.Simulation)]
[RunsAfter<StrollSystem>]
sealed class ChatSystem : GameSystem
{
    const float Nearest = .45f, Farthest = .8f;

    readonly Random chance = new(3);

    protected override void OnCreated() => Require<Stroller>();

    protected override void Update(float delta)
    {
        // Each pair comes up twice, once in either order. The first talk makes Silence positive,
        // so the second visit finds them closed.
        foreach (var one in World.With<Stroller>())
            foreach (var other in World.With<Stroller>())
                if (one != other && IsOpen(one) && IsOpen(other)) Meet(one, other);
    }

    static bool IsOpen(Entity person) => person.Get<Stroller>() is { Silence: <= 0, IsGoingIn: false };

    void Meet(Entity one, Entity other)
    {
        var way = other.Get<WorldPosition>().Value - one.Get<WorldPosition>().Value;
        if (way.Length() is < Nearest or > Farthest) return;
        var seconds = 4 + chance.NextSingle() * 6;
        Talk(one, way, seconds);
        Talk(other, -way, seconds);
    }

    void Talk(Entity person, Vector3 towards, float seconds)
    {
        person.Set(new DesiredMovementVector(towards));
        // Silence runs on for 20 to 60 seconds after the talk: one of 6 seconds gives a Silence
        // between 26 and 66.
        ref var stroll = ref person.Write<Stroller>();
        (stroll.Rest, stroll.Silence) = (seconds, seconds + 20 + chance.NextSingle() * 40);
    }
}
