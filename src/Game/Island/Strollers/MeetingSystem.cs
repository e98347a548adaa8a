/*
 * Settles what happens when two strollers come close, after StrollSystem has moved them. Very near
 * ones are held apart by letting one wait, and those a little further off may stop to talk. Both
 * outcomes are written into the timers of Stroller, which StrollSystem counts down and obeys.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Movement;

namespace Kestrel.Tidewood.Game.Island.Strollers;

/// <summary>People who meet stop for a chat. In a crowd, one lets the other go first.</summary>
[RunsIn(SystemGroup.Simulation)]
[RunsAfter<StrollSystem>]
sealed class MeetingSystem : GameSystem
{
    const float Crowded = .25f, Nearest = .45f, Farthest = .8f;

    readonly Random chance = new(3);

    protected override void OnCreated() => Require<Stroller>();

    protected override void Update(float delta)
    {
        // Each pair is visited in both orders, so whatever the first visit does must rule out the
        // second.
        foreach (var one in World.With<Stroller>())
            foreach (var other in World.With<Stroller>())
                if (one != other) Meet(one, other);
    }

    void Meet(Entity one, Entity other)
    {
        var way = other.Get<WorldPosition>().Value - one.Get<WorldPosition>().Value;
        var stroll = one.Get<Stroller>();
        var others = other.Get<Stroller>();
        switch (way.Length())
        {
            // At a distance of .2, one gets a Rest of 1 second. The reversed visit then sees that
            // Rest and lets the other walk on.
            case < Crowded when stroll.Rest <= 0 && others.Rest <= 0:
                one.Write<Stroller>().Rest = 1;
                break;
            // Between .25 and .45 nothing happens, as they are too near to talk but not crowded.
            case > Nearest and < Farthest when stroll.LikesToTalk && others.LikesToTalk:
                var seconds = 4 + chance.NextSingle() * 6;
                Talk(one, way, seconds);
                Talk(other, -way, seconds);
                break;
        }
    }

    void Talk(Entity person, Vector3 towards, float seconds)
    {
        person.Set(new DesiredMovementVector(towards));
        ref var stroll = ref person.Write<Stroller>();
        stroll.Rest = seconds;
        // Counted from the start of the talk, so 20 to 60 seconds remain after it.
        stroll.Silence = seconds + 20 + chance.NextSingle() * 40;
    }
}
