using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Scrolling;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Tutorial.Presentation;

/// <summary>An arrow that nudges towards a control, or a hand that taps it. It goes along with the control.</summary>
sealed class UiFloatingArrowBehaviour : UiNode, IUpdated
{
    const float Length = 96, Gap = 9, Nudge = 18, Speed = 4, SecondsBetweenChoices = .2f, SecondsToSettle = .2f;

    /// <summary>The finger tip, as a share of the hand's picture from its middle.</summary>
    static readonly Vector2 FingerTip = new(-.08f, -.42f);

    readonly TutorialPointerType type;
    UiNode? target;
    Vector2? offset;
    float? degrees;
    (Rect Target, Vector2 Room, Vector2 Side, float Scale) chosen;
    float seconds, chosenAt;

    public UiFloatingArrowBehaviour(TutorialPointerType type)
    {
        this.type = type;
        Name = "tutorial pointer";
        Width = Length;
        Height = Length;
        Align = Align.Start;
        Interactable = false;
        Opacity = 0;
    }

    /// <summary>The control that it points at.</summary>
    public UiNode? Target => target;

    /// <summary>All that it covers as it moves, in layout units.</summary>
    public Rect Reach { get; private set; }

    /// <inheritdoc cref="ITutorialPresentation.ShowUiFloatingPointer"/>
    public void SetArrowPositionAndRotation(UiNode newTarget, Vector2? positionOffset, float? rotation)
    {
        if (newTarget != target) (Opacity, seconds, chosen) = (0, 0, default);
        target = newTarget;
        offset = positionOffset;
        degrees = rotation;
        if (IsEnabled) Update(0);
    }

    public void Update(float delta)
    {
        seconds += delta;
        // A click beside a button at sea would sail away from what the arrow leads to.
        BlocksPointer = Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.AtSea);
        if (target is not { IsInSight: true } || Get<IUiStackingService>().IsDimmed(target) || IsScrolledAway(target))
            (Opacity, seconds, chosen) = (0, 0, default);
        // A dialog that opens has yet to find its place, and what stands beside the control as well.
        if (target is null || seconds < SecondsToSettle) return;
        if (Opacity == 0) Tween.Scale(this, 1, .25f, Ease.OutBack, from: .3f);
        Opacity = 1;
        var window = Get<UiRoot>();
        var bounds = target.WindowBounds * (1 / window.Unit);
        var side = offset ?? (type == TutorialPointerType.Hand ? Vector2.Zero : ChooseSide(target, bounds, window));
        var scale = chosen.Scale is 0 ? 1 : chosen.Scale;
        var (length, gap, nudge) = (Length * scale, Gap * scale, Nudge * scale);
        if (Width != length) (Width, Height) = (length, length);
        Position = new(CornerAt(nudge * MathF.Abs(MathF.Sin(seconds * Speed))), 0);
        var (rest, end) = (CornerAt(0), CornerAt(nudge));
        Reach = new(Vector2.Min(rest, end), new Vector2(length) + Vector2.Abs(end - rest));
        var turn = degrees ?? (type == TutorialPointerType.Hand ? 0 : Towards(side));
        Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(turn));

        Vector2 CornerAt(float push) => (type == TutorialPointerType.Hand
            ? bounds.Center + side * bounds.Size / 2 - FingerTip * Length + new Vector2(push / 2, push)
            : bounds.Center + side * (bounds.Size / 2 + new Vector2(DistanceAt(push))))
            - new Vector2(length / 2);

        // From the control's edge to the arrow's middle.
        float DistanceAt(float push) =>
            scale < 1 ? push - nudge - length / 2 - gap : push + length / 2 + gap;
    }

    /// <summary>On a button, which may be orange itself, it has another colour.</summary>
    protected override Picture Look(int width, int height) => type == TutorialPointerType.Hand
        ? new Icon("pointer", width)
        : new Arrow(width, chosen.Scale is > 0 and < 1 ? Palette.Violet : Palette.Orange);

    protected override void OnEnabled() => Update(0);

    /// <summary>Looks again when the control has moved, but not in every frame of that.</summary>
    Vector2 ChooseSide(UiNode control, Rect bounds, UiRoot window)
    {
        if (chosen.Target == bounds && chosen.Room == window.Size) return chosen.Side;
        if (chosen != default && seconds - chosenAt < SecondsBetweenChoices) return chosen.Side;
        chosenAt = seconds;
        var (side, scale) = ArrowSide.Find(control, bounds, window, new(Length + Gap + Nudge, Length));
        chosen = (bounds, window.Size, side, scale);
        return chosen.Side;
    }

    /// <summary>Beyond the end of a list, it would point at whatever is there.</summary>
    static bool IsScrolledAway(UiNode control) => control.FindAbove<ScrollView>() is { } list
        && !list.WindowBounds.Overlaps(control.WindowBounds);

    static float Towards(Vector2 side) => float.RadiansToDegrees(MathF.Atan2(-side.Y, -side.X));
}
