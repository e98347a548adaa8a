/*
 * Prepares what ApplySeamlessZoomValuesSystem works from. The first system keeps the input of
 * entities that move by themselves in line with their position. The second compares the camera's
 * progress with the one it last handed out and writes targets into SeamlessZoomOutput, without
 * taking a step itself.
 */
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.World.Camera;

namespace Kestrel.Tidewood.Game.World.SeamlessZoom;

[RunsIn(SystemGroup.Movement, Place.Last)]
sealed class SyncWorldPositionToSeamlessZoomInputSystem : GameSystem
{
    Query Movers => World.With<SyncWorldPositionWithSeamlessZoomInputTag>().With<SeamlessZoomInput>()
        .With<WorldPosition>();

    protected override void OnCreated() => Require(Movers);

    protected override void Update(float delta)
    {
        foreach (var mover in Movers.Changed<WorldPosition>())
        {
            var position = mover.Get<WorldPosition>().Value;
            // With both ends equal the zoom has no position to offer but the entity's own; the two
            // scales stay as they were.
            mover.Set(mover.Get<SeamlessZoomInput>() with { OriginalPosition = position, FinalPosition = position });
        }
    }
}

/// <summary>Gives each entity the progress for its kind: all after a change of zoom, else the new ones.</summary>
[RunsIn(SystemGroup.Movement, Place.Last)]
sealed class UpdateCurrentSeamlessZoomTargetSystem : GameSystem
{
    SeamlessZoomProgress applied;

    protected override void OnCreated() => Require<SeamlessZoomInput>();

    protected override void Update(float delta)
    {
        Get<IGameCamera>().ViewPoint.TryGet<SeamlessZoomProgress>(out var progress);
        var all = World.With<SeamlessZoomInput>();
        foreach (var entity in progress == applied ? all.Changed<SeamlessZoomInput>() : all.GetEnumerator())
        {
            var target = entity.Get<SeamlessZoomInput>().Shrinks ? progress.ScaleDown : progress.ScaleUp;
            // A newcomer starts at its target: at progress 1 it gets 1 and 1, and appears in its
            // final arrangement without a transition. Others keep their current value, so a new
            // target turns them around from where they are.
            var current = entity.TryGet<SeamlessZoomOutput>(out var output) ? output.CurrentTransitionProgress : target;
            entity.Set(new SeamlessZoomOutput(current, target));
        }
        applied = progress;
    }
}
