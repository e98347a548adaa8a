using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;

namespace Kestrel.Tidewood.Game.Tutorial.Presentation;

/// <summary>An arrow that nudges towards a control, or a hand that taps it. It goes along with the control.</summary>
sealed class UiFloatingArrowBehaviour : UiNode, IUpdated
{
    const float Length = 96, Gap = 9, Nudge = 18, Speed = 4, SecondsBetweenChoices = .2f;

    /// <summary>The finger tip, as a share of the hand's picture from its middle.</summary>
    static readonly Vector2 FingerTip = new(-.08f, -.42f);

    readonly TutorialPointerType type;
    UiNode? target;
    Vector2? offset;
    float? degrees;
    (Rect Target, Vector2 Room, Vector2 Side) chosen;
    float seconds, chosenAt;

    public UiFloatingArrowBehaviour(TutorialPointerType type)
    {
        this.type = type;
        Name = "tutorial pointer";
        Width = Length;
        Height = Length;
        Align = Align.Start;
        Interactable = false;
    }

    /// <summary>The control that it points at.</summary>
    public UiNode? Target => target;

    /// <inheritdoc cref="ITutorialPresentation.ShowUiFloatingPointer"/>
    public void SetArrowPositionAndRotation(UiNode newTarget, Vector2? positionOffset, float? rotation)
    {
        if (newTarget != target) (seconds, chosen) = (0, default);
        target = newTarget;
        offset = positionOffset;
        degrees = rotation;
        if (IsEnabled) Update(0);
    }

    public void Update(float delta)
    {
        seconds += delta;
        if (target is not { IsEnabled: true })
        {
            Opacity = 0;
            return;
        }
        Opacity = 1;
        var window = Get<UiRoot>();
        var bounds = target.WindowBounds * (1 / window.Unit);
        var side = offset ?? (type == TutorialPointerType.Hand ? Vector2.Zero : ChooseSide(target, bounds, window));
        var push = Nudge * MathF.Abs(MathF.Sin(seconds * Speed));
        var place = type == TutorialPointerType.Hand
            ? bounds.Center + side * bounds.Size / 2 - FingerTip * Length + new Vector2(push / 2, push)
            : bounds.Center + side * (bounds.Size / 2 + new Vector2(Length / 2 + Gap + push));
        Position = new(place - new Vector2(Length / 2), 0);
        var turn = degrees ?? (type == TutorialPointerType.Hand ? 0 : Towards(side));
        Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(turn));
    }

    protected override Picture Look(int width, int height) =>
        type == TutorialPointerType.Hand ? new Icon("pointer", width) : new Arrow(width, Palette.Orange);

    protected override void OnEnabled()
    {
        Update(0);
        Tween.Scale(this, 1, .25f, Ease.OutBack, from: .3f);
    }

    /// <summary>Looks again when the control has moved, but not in every frame of that.</summary>
    Vector2 ChooseSide(UiNode control, Rect bounds, UiRoot window)
    {
        if (chosen.Target == bounds && chosen.Room == window.Size) return chosen.Side;
        if (chosen != default && seconds - chosenAt < SecondsBetweenChoices) return chosen.Side;
        chosenAt = seconds;
        chosen = (bounds, window.Size, ArrowSide.Find(control, bounds, window, Length + Gap + Nudge));
        return chosen.Side;
    }

    static float Towards(Vector2 side) => float.RadiansToDegrees(MathF.Atan2(-side.Y, -side.X));
}
