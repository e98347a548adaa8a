using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;

namespace Kestrel.Tidewood.Engine.Motion.States;

/// <param name="LastPlayedState">What the animation was last played for; 0 at first.</param>
public readonly record struct CallToActionAnimatorComponent(CallToActionAnimator Value, int LastPlayedState = 0);

/// <summary>Draws the player's eye to its view. Asked while the view is hidden, it acts once that is shown.</summary>
public sealed class CallToActionAnimator(TimelinePlayer director) : ARegisterComponentInEntity
{
    /// <summary>Hidden after this share of it, the animation counts as seen.</summary>
    const double SeenShare = .75;

    Action? actionOnActivation;

    float Duration => director.Timeline?.Duration ?? 0;

    public void PlayAnimation()
    {
        if (IsEnabled) director.Play();
        else actionOnActivation = PlayAnimation;
    }

    /// <summary>Leaves the end pose.</summary>
    public void StopAnimation()
    {
        director.Show(Duration);
        director.Stop();
    }

    protected internal override void RegisterComponents(Entity entity) =>
        entity.Set(new CallToActionAnimatorComponent(this));

    protected internal override void DeregisterComponents(Entity entity) =>
        entity.Remove<CallToActionAnimatorComponent>();

    protected override void OnEnabled()
    {
        var pending = actionOnActivation;
        actionOnActivation = null;
        pending?.Invoke();
    }

    protected override void OnDisabled()
    {
        if (director.Time > 0)
            actionOnActivation = director.Time / Duration > SeenShare ? StopAnimation : PlayAnimation;
    }
}
