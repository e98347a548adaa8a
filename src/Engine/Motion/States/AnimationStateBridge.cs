using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;

namespace Kestrel.Tidewood.Engine.Motion.States;

/// <summary>A timeline has a <see cref="TimelineRange"/> of this name for each state that it shows.</summary>
public enum AnimationTimelineState { Idle, Producing, ReadyToCollect, Cooldown, ConstantProductionPartial }

/// <summary>On an entity whose animation follows an outside progress, such as that of its timer.</summary>
public readonly record struct TimeScaledAnimationTag;

/// <summary>
/// Keeps a view's timeline in the range of its current state, which loops, freezes or follows a progress. It also works
/// on views without an entity.
/// </summary>
public sealed class AnimationStateBridge(TimelinePlayer director) : ARegisterComponentInEntity
{
    Entity? entity;

    public TimelinePlayer Director => director;

    public AnimationTimelineState AnimationTimelineState { get; private set; }

    /// <summary>The timeline plays on until it reaches the new state's range.</summary>
    public void SetAnimationState(AnimationTimelineState state)
    {
        director.Range = state.ToString();
        Store(state);
    }

    /// <summary>Leaves the current range at once, and plays on from its end.</summary>
    public void SetAnimationStateAndJumpToEndOfCurrentState(AnimationTimelineState state)
    {
        director.LeaveRangeFor(state.ToString());
        Store(state);
    }

    /// <param name="randomizeProgressIfNotTimeManualUpdated">Keeps equal views from looping in step.</param>
    public void SetAnimationStateAndJumpToProgress(
        AnimationTimelineState state, double progress, bool randomizeProgressIfNotTimeManualUpdated = false)
    {
        var range = state.ToString();
        if (randomizeProgressIfNotTimeManualUpdated && director.Timeline?.Range(range)?.AtEnd != RangeEnd.Follow)
            progress = (Stage.Tools.Find<Random>() ?? new(0)).NextDouble() * TimelinePlayer.LatestEntry;
        director.EnterRange(range, progress);
        Store(state);
    }

    /// <summary>From 0 to 1. Only a range that follows takes notice.</summary>
    public void SetProgressForManualUpdate(double progress)
    {
        director.Progress = double.IsNaN(progress) ? 1 : progress;
        if (director.IsFollowing) director.Show(director.CurrentRange!.At(director.Progress));
    }

    protected internal override void RegisterComponents(Entity linked)
    {
        entity = linked.Set(this);
        StartPlaying();
        Store(AnimationTimelineState);
    }

    protected internal override void DeregisterComponents(Entity linked)
    {
        linked.Remove<AnimationStateBridge>().Remove<TimeScaledAnimationTag>();
        entity = null;
    }

    protected override void OnCreated() => StartPlaying();

    /// <summary>A view that is hidden from the start is linked before it is created.</summary>
    void StartPlaying()
    {
        if (director.IsPlaying) return;
        director.Play();
        director.Range = AnimationTimelineState.ToString();
    }

    void Store(AnimationTimelineState state)
    {
        AnimationTimelineState = state;
        if (director.CurrentRange?.AtEnd == RangeEnd.Follow) entity?.Set<TimeScaledAnimationTag>();
        else entity?.Remove<TimeScaledAnimationTag>();
    }
}
