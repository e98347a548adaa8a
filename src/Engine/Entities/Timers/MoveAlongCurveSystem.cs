/*
 * Moves entities along a quadratic Bézier curve, reading progress from the remaining time that
 * TickTimerSystem has just written; once that time stops changing, the position is left alone.
 */
using System.Numerics;

namespace Kestrel.Tidewood.Engine.Entities.Timers;

/// <summary>A flight from one point to another, bent towards a third. It takes as long as the entity's timer.</summary>
public record struct CurveMovementData(Vector3 OriginPoint, Vector3 CurvePoint, Vector3 DestinationPoint);

[RunsIn(SystemGroup.Movement)]
[RunsAfter<TickTimerSystem>]
public sealed class MoveAlongCurveSystem : GameSystem
{
    Query Flying => World.With<CurveMovementData>().With<TimerData>().With<TimerRemainingTime>().With<WorldPosition>();

    protected override void OnCreated() => Require(Flying);

    protected override void Update(float delta)
    {
        foreach (var flying in Flying.Changed<TimerRemainingTime>())
        {
            var (origin, curve, destination) = flying.Get<CurveMovementData>();
            var duration = flying.Get<TimerData>().DurationInSeconds;
            // With 1 of 4 seconds remaining, progress is 0.75. A timer without duration goes
            // straight to the destination.
            var progress = duration > 0 ? (float)(1 - flying.Get<TimerRemainingTime>().Value / duration) : 1;
            // Halfway, the weights are 1/4, 1/2 and 1/4, so the curve point attracts the path
            // without lying on it.
            var (rising, falling) = (Vector3.Lerp(origin, curve, progress), Vector3.Lerp(curve, destination, progress));
            flying.Set(new WorldPosition(Vector3.Lerp(rising, falling, progress)));
        }
    }
}
