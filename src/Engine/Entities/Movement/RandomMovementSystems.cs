/*
 * Keeps wanderers in a cycle of travel, arrival and rest, steered by the components they carry.
 * The systems record their changes in World.EndSimulation, which plays after the Movement group,
 * so queries see them in the next frame. The destination that was reached goes and the rest comes
 * in the same playback, so no new destination is chosen in between. Once the rest is removed, the
 * wanderer matches Choosing again.
 */
using System.Numerics;

namespace Kestrel.Tidewood.Engine.Entities.Movement;

/// <summary>Gives a wanderer that neither travels nor rests a destination: one step away, within its range.</summary>
public sealed class SetRandomMovementPositionInRangeSystem : GameSystem
{
    const int MaxTries = 10;

    readonly Random random = new(1);

    Query Choosing => World.With<MoveRandomlyTag>().With<WorldPosition>()
        .With<MovementOriginPoint>().With<MovementRange>().With<RandomMovementDistance>()
        .Without<MovementDestination>().Without<MoveRandomlyCooldown>();

    protected override void OnCreated() => Require(Choosing);

    protected override void Update(float delta)
    {
        foreach (var wanderer in Choosing)
        {
            var destination = new MovementDestination(Choose(wanderer));
            World.EndSimulation.Do(() => wanderer.Set(destination));
        }
    }

    Vector3 Choose(Entity wanderer)
    {
        var position = wanderer.Get<WorldPosition>().Value;
        var origin = wanderer.Get<MovementOriginPoint>().Value;
        var range = wanderer.Get<MovementRange>().Value;
        var (shortest, longest) = wanderer.Get<RandomMovementDistance>();
        // From outside the range a single step may not lead back in, so the tries are skipped and
        // the wanderer heads straight for a point inside.
        if (Vector3.Distance(origin, position) <= range)
            for (var i = 0; i < MaxTries; i++)
            {
                var candidate = position + RandomMovement.Heading(random.Next(359)) * random.Between(shortest, longest);
                if (Vector3.Distance(origin, candidate) <= range) return candidate;
            }
        // Also reached when all tries fail; the step length then no longer counts. With a range of
        // 2 and steps of 5 to 6 no try can succeed, since two points in range lie at most 4 apart.
        return random.RandomPointInRange(origin, range);
    }
}

public sealed class StartRandomMoveCooldownSystem : GameSystem
{
    readonly Random random = new(2);

    Query Arrived => World.With<MoveRandomlyTag>().With<MovementDestinationReachedTag>()
        .With<MovementCooldownConfigData>();

    protected override void OnCreated() => Require(Arrived);

    protected override void Update(float delta)
    {
        foreach (var wanderer in Arrived)
        {
            var (shortest, longest) = wanderer.Get<MovementCooldownConfigData>();
            // For 2 to 6 seconds, a draw of .25 gives 2 + 4 * .25 = 3.
            var rest = new MoveRandomlyCooldown(0, random.Between(shortest, longest));
            World.EndSimulation.Do(() => wanderer.Set(rest));
        }
    }
}

/// <summary>A rest runs out even if the entity has stopped wandering.</summary>
public sealed class HandleMoveRandomlyCooldownSystem : GameSystem
{
    protected override void OnCreated() => Require<MoveRandomlyCooldown>();

    protected override void Update(float delta)
    {
        foreach (var resting in World.With<MoveRandomlyCooldown>())
        {
            ref var rest = ref resting.Write<MoveRandomlyCooldown>();
            rest.CurrentCooldown += delta;
            if (rest.CurrentCooldown >= rest.TotalCooldown) EndRest(resting);
        }
    }

    /// <summary>
    /// Apart from the loop, so that a closure is allocated just for rests that end.
    /// </summary>
    void EndRest(Entity resting) => World.EndSimulation.Do(() => resting.Remove<MoveRandomlyCooldown>());
}
