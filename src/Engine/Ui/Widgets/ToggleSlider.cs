using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Pointer;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>A toggle with a knob that slides. It can be tapped or swiped, and its knob can be dragged.</summary>
public sealed class ToggleSlider : Toggle, IDraggable
{
    const float Length = 126, Thickness = 66, Travel = Length - Thickness;

    readonly Panel filling = new() { Style = Plates.Filling(Palette.Green), Opacity = 0, BlocksPointer = false };
    readonly Panel knob = new()
    {
        Style = Plates.Pill, Width = Thickness, AlignX = Layout.Align.Start, BlocksPointer = false,
    };
    Tween? activeTween;
    float share, startingShare;
    bool isKnobHeld;

    public ToggleSlider()
    {
        Width = Length;
        Height = Thickness;
        Align = Layout.Align.Center;
        Children = [filling, knob];
    }

    float AnimationSeconds => Get<UiRoot>().ToggleSliderAnimationDuration;

    /// <summary>Sets the state at once: no animation, no sound, no notification.</summary>
    public void Setup(bool isOn)
    {
        SetSilently(isOn);
        activeTween?.Kill();
        ShowShare(isOn ? 1 : 0);
    }

    /// <summary>Slides to an end with the sound, but notifies no listener.</summary>
    public void SetValueWithAnimation(bool isOn)
    {
        if (isOn == IsOn) ShowState();
        else SetSilently(isOn);
        PlaySound(isOn);
    }

    /// <summary>A tap toggles, and so does a swipe towards the other end. No other swipe does.</summary>
    public override void OnClick(PointerEvent pointer)
    {
        var expected = IsOn ? SwipeDirection.Left : SwipeDirection.Right;
        var direction = pointer.GetSwipeDirection();
        if (direction == SwipeDirection.None || direction == expected) base.OnClick(pointer);
        else if (IsAvailable) SetValueWithAnimation(IsOn);
    }

    /// <summary>Vertical drags are left to a surrounding list.</summary>
    public bool OnDragBegin(PointerEvent pointer)
    {
        var way = Vector2.Abs(pointer.Position - pointer.Start);
        if (!IsAvailable || IsBusy || way.X < way.Y) return false;
        activeTween?.Kill();
        startingShare = share;
        isKnobHeld = FromWindow(pointer.Start).X - share * Travel is >= 0 and <= Thickness;
        OnDrag(pointer);
        return true;
    }

    public void OnDrag(PointerEvent pointer)
    {
        if (!isKnobHeld) return;
        var way = FromWindow(pointer.Position).X - FromWindow(pointer.Start).X;
        ShowShare(Math.Clamp(startingShare + way / Travel, 0, 1));
    }

    /// <summary>A dragged knob goes to the nearer end. The listener is told, even if nothing has changed.</summary>
    public void OnDragEnd(PointerEvent pointer)
    {
        var endsOn = share > .5f;
        if (!IsEnabled) ShowState();
        else if (share == startingShare) OnClick(pointer);
        else if (endsOn != IsOn) base.OnClick(pointer);
        else
        {
            SetValueWithAnimation(IsOn);
            InBackground(() => ChangedAsync(IsOn));
        }
    }

    protected override void ShowState()
    {
        activeTween?.Kill();
        if (IsEnabled)
            activeTween = Tween.Value(this, share, IsOn ? 1 : 0, AnimationSeconds, ShowShare);
        else ShowShare(IsOn ? 1 : 0);
    }

    protected override Picture? Look(int width, int height) => new Plate(width, height, Plates.Groove);

    void ShowShare(float value)
    {
        share = value;
        knob.Position = new(share * Travel, 0, 0);
        filling.Opacity = share;
    }
}
