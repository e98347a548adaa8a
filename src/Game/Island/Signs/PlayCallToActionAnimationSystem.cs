/*
 * Plays an entity's animation when it enters a state that calls for the player. Update reduces
 * building states and quest states to one number, and Enter compares that with the last one stored
 * in the animator component, so a change report without a new state plays nothing.
 */
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Motion.States;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Island.Signs;

/// <summary>On an object that stands for a quest.</summary>
public readonly record struct QuestStateData(
    bool IsValid, QuestStateType QuestState, bool CanBeDelivered, int EndTimeStamp = 0, int EndLevel = 0);

/// <summary>Calls the player once when a building has finished, or a quest is completed or can be delivered.</summary>
[RunsIn(SystemGroup.Views)]
sealed class PlayCallToActionAnimationSystem : GameSystem
{
    /// <summary>Outside every real state.</summary>
    const int LastPlayedStateForCanBeDelivered = 1_000_000;

    Query Animated => World.With<CallToActionAnimatorComponent>();

    protected override void OnCreated() => Require(Animated);

    protected override void Update(float delta)
    {
        // None is skipped and leaves the stored state as it was.
        foreach (var building in Animated.With<BuildingState>().Changed<BuildingState>())
            if (building.Get<BuildingState>() is var state and not BuildingState.None)
                Enter(building, (int)state, calls: building.IsIn(BuildingState.AnyFinishedState));

        foreach (var entity in Animated.With<QuestStateData>().Changed<QuestStateData>())
        {
            if (entity.Get<QuestStateData>() is not { IsValid: true } quest) continue;
            var isCompleted = quest.QuestState == QuestStateType.Completed;
            // Delivery gets a number of its own, so a quest that becomes deliverable while its
            // QuestState stays the same still counts as new. A completed quest keeps its real
            // state.
            var state = quest.CanBeDelivered && !isCompleted ? LastPlayedStateForCanBeDelivered : (int)quest.QuestState;
            Enter(entity, state, calls: isCompleted || quest.CanBeDelivered);
        }
    }

    static void Enter(Entity entity, int state, bool calls)
    {
        var animator = entity.Get<CallToActionAnimatorComponent>();
        if (calls && state != animator.LastPlayedState) animator.Value.PlayAnimation();
        // Stored even when nothing plays: a building that goes back to work and finishes again
        // then differs from the last state and calls again.
        entity.Set(animator with { LastPlayedState = state });
    }
}
