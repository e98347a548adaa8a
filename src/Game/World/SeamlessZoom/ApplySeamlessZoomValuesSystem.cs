/*
 * Steps the progress of entities towards its target and derives position and scale from it, easing
 * between the two arrangements in SeamlessZoomInput. UpdateCurrentSeamlessZoomTargetSystem has to
 * set the targets first, hence the order of the two systems. Update hands entities to Advance,
 * which stores the new progress and calls Move and Scale; a second pass calls Move again where a
 * position has changed.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Motion;

namespace Kestrel.Tidewood.Game.World.SeamlessZoom;

/// <summary>
/// Moves and scales entities between their two arrangements. Those at rest in the usual one belong to their features;
/// all others are put back if somebody moves them.
/// </summary>
[RunsIn(SystemGroup.Movement, Place.Last)]
[RunsAfter<UpdateCurrentSeamlessZoomTargetSystem>]
sealed class ApplySeamlessZoomValuesSystem : GameSystem
{
    /// <summary>The overshoot of scales, whatever the settings say for positions.</summary>
    const float ScaleAmplitude = 2;

    ISeamlessZoomService settings = null!;
    /// <summary>
    /// Set by Advance while an entity is short of its target, so that the next frame visits them
    /// all and not just the changed ones.
    /// </summary>
    bool isAnyUnderway;

    Query All => World.With<SeamlessZoomInput>().With<SeamlessZoomOutput>();

    protected override void OnCreated()
    {
        settings = Get<ISeamlessZoomService>();
        Require(All);
    }

    protected override void Update(float delta)
    {
        // A frame of .015 s and a duration of .3 s give .05, so 20 frames lead from 0 to 1, or 10
        // where Advance doubles the step.
        var step = delta / settings.SeamlessZoomDuration;
        var affected = isAnyUnderway ? All.GetEnumerator() : All.Changed<SeamlessZoomInput, SeamlessZoomOutput>();
        isAnyUnderway = false;
        foreach (var entity in affected) Advance(entity, step);
        Get<Scenery>().IsRearranging = isAnyUnderway;
        foreach (var entity in All.With<WorldPosition>().Changed<WorldPosition>())
            if (entity.Get<SeamlessZoomOutput>().CurrentTransitionProgress is > 0 and var progress)
                Move(entity, progress);
    }

    void Advance(Entity entity, float step)
    {
        var (current, target) = entity.Get<SeamlessZoomOutput>();
        // The frame that arrives at 0 still writes position and scale, as current was above 0
        // before its step; only later frames stop here.
        if (current == 0 && target == 0) return;
        if (entity.Has<WorldPosition>() && entity.Has<WorldScale>()) step *= 2;
        // Stopping at the target keeps the comparison below exact: .95 plus .1 towards 1 gives 1,
        // not 1.05.
        current = current < target ? MathF.Min(current + step, target) : MathF.Max(current - step, target);
        isAnyUnderway |= current != target;
        entity.Set(new SeamlessZoomOutput(current, target));
        if (entity.Has<WorldPosition>()) Move(entity, current);
        if (entity.Has<WorldScale>()) Scale(entity, current);
    }

    void Move(Entity entity, float progress)
    {
        if (entity.Has<SyncWorldPositionWithSeamlessZoomInputTag>()) return;
        var input = entity.Get<SeamlessZoomInput>();
        var eased = Ease(progress, settings.EaseAmplitude, settings.EasePeriod);
        entity.Set(new WorldPosition(Vector3.Lerp(input.OriginalPosition, input.FinalPosition, eased)));
    }

    void Scale(Entity entity, float progress)
    {
        var input = entity.Get<SeamlessZoomInput>();
        var scale = Vector3.Lerp(input.OriginalScale, input.FinalScale, Ease(progress, ScaleAmplitude, period: 0));
        // Lerp goes on past its ends, so an eased value of 1.1 between scales 1 and 0 would give
        // -.1 and turn the object inside out.
        entity.Set(new WorldScale(Vector3.Max(scale, Vector3.Zero)));
    }

    /// <summary>One curve for both directions, so that turning around never jumps.</summary>
    float Ease(float progress, float amplitude, float period)
    {
        var duration = settings.SeamlessZoomDuration;
        return settings.SeamlessZoomEase.Evaluate(progress * duration, duration, amplitude, period);
    }
}
