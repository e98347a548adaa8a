/*
 * Advances each entity's own clock by the frame time, sets a uniform world scale from it, and
 * removes both process components through EndSimulation once the target is reached.
 */
using System.Numerics;

namespace Kestrel.Tidewood.Engine.Entities.Timers;

public record struct ScaleEntityProcessData(float StartingScale, float TargetScale);

/// <summary>In seconds.</summary>
public record struct ScaleEntityProcessTime(float TotalTime, float CurrentTime = 0);

/// <summary>Lets entities grow or shrink until they have their target scale.</summary>
[RunsIn(SystemGroup.Movement)]
public sealed class ScaleEntityOverTimeSystem : GameSystem
{
    Query Growing => World.With<ScaleEntityProcessData>().With<ScaleEntityProcessTime>().With<WorldScale>();

    protected override void OnCreated() => Require(Growing);

    protected override void Update(float delta)
    {
        foreach (var growing in Growing)
        {
            ref var time = ref growing.Write<ScaleEntityProcessTime>();
            // Capped so that progress can't pass 1: at 0.9 of 1 second, a frame of 0.2 gives 1,
            // not 1.1.
            time.CurrentTime = Math.Min(time.CurrentTime + delta, time.TotalTime);
            var (start, target) = growing.Get<ScaleEntityProcessData>();
            // Without a total time the target scale is set in the first update, which also avoids
            // dividing by zero.
            var progress = time.TotalTime > 0 ? time.CurrentTime / time.TotalTime : 1;
            growing.Set(new WorldScale(new Vector3(float.Lerp(start, target, progress))));
            if (progress < 1) continue;
            World.EndSimulation.Remove<ScaleEntityProcessData>(growing);
            World.EndSimulation.Remove<ScaleEntityProcessTime>(growing);
        }
    }
}
