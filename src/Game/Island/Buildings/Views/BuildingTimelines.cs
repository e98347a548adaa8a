/*
 * Builds the two timelines that BuildingView plays. Work puts all states on one time axis: States
 * names the range of each, and the gaps between the ranges are the transitions. Its keyed tracks
 * drive Pace and Growth of the BuildingModel, and the tracks from AppearsAt have no target of
 * their own. CallToAction only scales the figure it is given.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Motion.States;
using Kestrel.Tidewood.Engine.Motion.Tracks;
using Kestrel.Tidewood.Engine.Scene;

namespace Kestrel.Tidewood.Game.Island.Buildings.Views;

/// <summary>The animations that all buildings share.</summary>
static class BuildingTimelines
{
    // The machines start between idle and producing, and run out between producing and ready.
    const float IdleEnd = .2f, WorkStart = .8f, WorkEnd = 1.8f, PartialEnd = 1.9f, ReadyStart = 3, ReadyEnd = 3.1f;
    /// <summary>
    /// Cooldown begins after ReadyEnd, when Growth is back at 0, so a harvested field is bare. Its
    /// range ends at 3.25, short of the full 3.3, where a looping player would start over.
    /// </summary>
    const float CooldownStart = 3.15f, Duration = 3.3f;

    /// <summary>Short enough to look like a jump, even on a timer of hours.</summary>
    const float Instant = 1e-5f;

    /// <summary>
    /// The setters of the model refresh what is visible, so moving the timeline is enough to update
    /// it.
    /// </summary>
    static readonly Property<BuildingModel, float>
        Pace = new(model => model.Pace, (model, value) => model.Pace = value, Blend.Number),
        Growth = new(model => model.Growth, (model, value) => model.Growth = value, Blend.Number);

    /// <summary>
    /// Producing is the only range that ends with Follow. It shares WorkEnd with the partial state,
    /// during which Pace and Growth both stay at 1.
    /// </summary>
    static readonly TimelineRange[] States =
    [
        new(nameof(AnimationTimelineState.Idle), 0, IdleEnd, RangeEnd.Freeze),
        new(nameof(AnimationTimelineState.Producing), WorkStart, WorkEnd, RangeEnd.Follow),
        new(nameof(AnimationTimelineState.ConstantProductionPartial), WorkEnd, PartialEnd, RangeEnd.Freeze),
        new(nameof(AnimationTimelineState.ReadyToCollect), ReadyStart, ReadyEnd, RangeEnd.Freeze),
        new(nameof(AnimationTimelineState.Cooldown), CooldownStart, Duration - .05f, RangeEnd.Freeze),
    ];

    /// <summary>One round of work, with a free track for each product that piles up meanwhile.</summary>
    public static Timeline Work(BuildingModel model, int products) => new(Duration)
    {
        Ranges = States,
        Tracks =
        [
            Track.Keys(model, Pace,
                new(0, 0), new(IdleEnd, 0), new(WorkStart, 1), new(PartialEnd, 1), new(ReadyStart, 0)),
            Track.Keys(model, Growth,
                new(0, 0), new(IdleEnd, 0), new(WorkStart, .001f), new(WorkEnd, 1, Ease.Linear),
                new(ReadyEnd, 1), new(ReadyEnd + Instant, 0)),
            .. Enumerable.Range(1, products).Select(number => AppearsAt((float)number / products)),
        ],
    };

    /// <summary>Two hops for joy.</summary>
    public static Timeline CallToAction(SceneObject figure) => new(.9f)
    {
        Tracks =
        [
            Track.Keys(figure, ObjectProperties.Scale,
                new(0, Vector3.One), new(.12f, new(1.07f, .88f, 1.07f)), new(.3f, new(.95f, 1.12f, .95f)),
                new(.48f, new(1.04f, .94f, 1.04f)), new(.66f, new(.98f, 1.05f, .98f)), new(.9f, Vector3.One)),
        ],
    };

    /// <summary>
    /// The track holds scale zero until its moment and then jumps to full size.
    /// </summary>
    static AnimationTrack AppearsAt(float progress)
    {
        // With three products the progress is 1/3, 2/3 and 1, which gives about 1.13, 1.47 and
        // 1.8, so the last one appears just as the work ends.
        var time = float.Lerp(WorkStart, WorkEnd, progress);
        // Without the middle key, the product would grow slowly from time 0 on.
        return new(ObjectProperties.Scale,
            new(0, Vector3.Zero), new(time - Instant, Vector3.Zero), new(time, Vector3.One));
    }
}
