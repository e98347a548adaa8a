using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Engine.Motion.Steps;

/// <summary>Plays a tween at the right moment. Disabled in the middle of it, the view shows its end state.</summary>
/// <param name="animation">Makes the tween; null if it is handed over later by <see cref="SetTweenAnimation"/>.</param>
public abstract class APlayTweenAnimation(Func<Tween>? animation) : Component
{
    Tween? tween;

    public void SetTweenAnimation(Func<Tween> create)
    {
        EndTween();
        animation = create;
        if (IsEnabled) PreWarmTween();
    }

    /// <summary>Plays the tween from its beginning.</summary>
    public void TriggerAnimation()
    {
        if (!IsAnimationValid()) return;
        PreWarmTween();
        tween!.Restart();
    }

    protected override void OnEnabled() => PreWarmTween();

    protected override void OnDisabled() => EndTween();

    bool IsAnimationValid()
    {
        if (animation is null) Log.Error<APlayTweenAnimation>($"_tweenAnimation is not set for {Object.Name}");
        return animation is not null;
    }

    void EndTween()
    {
        tween?.Complete();
        tween = null;
    }

    void PreWarmTween() => tween ??= animation?.Invoke().Pause();
}

public sealed class PlayTweenAnimationOnEnable(Func<Tween>? animation = null) : APlayTweenAnimation(animation)
{
    protected override void OnEnabled() => TriggerAnimation();
}

public sealed class PlayTweenAnimationOnUiButtonClick(Pressable button, Func<Tween>? animation = null)
    : APlayTweenAnimation(animation)
{
    protected override void OnEnabled()
    {
        base.OnEnabled();
        button.Clicked += TriggerAnimation;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        button.Clicked -= TriggerAnimation;
    }
}
