using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;

namespace Kestrel.Tidewood.Engine.Ui.Scrolling;

/// <summary>How a cell comes into a list whose entries appear one after another.</summary>
public abstract class AAppearanceAnimation
{
    public abstract Task PlayAppearanceAnimationAsync(UiNode cell);

    /// <summary>The cell stays unseen until its animation plays.</summary>
    public abstract void Hide(UiNode cell);

    /// <summary>The cell is there at once.</summary>
    public abstract void Show(UiNode cell);
}

/// <summary>The cell grows from nothing.</summary>
public sealed class ScaleTweenAppearanceAnimation(float seconds = .15f, Ease ease = Ease.OutBack) : AAppearanceAnimation
{
    public static readonly ScaleTweenAppearanceAnimation Default = new();

    public override Task PlayAppearanceAnimationAsync(UiNode cell) =>
        Tween.Scale(cell, 1, seconds, ease, from: 0).Ended;

    public override void Hide(UiNode cell) => cell.Scale = Vector3.Zero;

    public override void Show(UiNode cell) => cell.Scale = Vector3.One;
}
