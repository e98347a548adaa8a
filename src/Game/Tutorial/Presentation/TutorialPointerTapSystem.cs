using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Tutorial.Presentation;

/// <summary>The player has clicked a pointer in the world instead of what it points at.</summary>
public sealed record TutorialPointerTappedEvent : IGameEvent;

/// <summary>On a pointer: what a click on it means.</summary>
readonly record struct TutorialPointerTarget(Entity Thing);

[RunsIn(SystemGroup.Input)]
sealed class TutorialPointerTapSystem : GameSystem
{
    Query Tapped => World.With<InteractableInput>().With<TutorialArrowTag>();

    protected override void OnCreated() => Require(Tapped);

    protected override void Update(float delta)
    {
        if (Get<ITidewoodGlobalsService>().ActiveFlags == TidewoodFlag.None) Announce(new TutorialPointerTappedEvent());
        foreach (var pointer in Tapped.With<TutorialPointerTarget>())
        {
            // Those that forward their taps had their turn already.
            var thing = pointer.Get<TutorialPointerTarget>().Thing;
            if (thing.TryGet<InteractionForward>(out var forward)) thing = forward.TargetEntity;
            thing.Set(pointer.Get<InteractableInput>());
        }
    }
}
