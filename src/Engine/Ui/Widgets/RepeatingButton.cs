using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Pointer;

namespace Kestrel.Tidewood.Engine.Ui.Widgets;

/// <summary>
/// Runs its action when it is pressed down, and again and again until it is let go, faster and faster.
/// </summary>
sealed class RepeatingButton(SignShape sign) : SignButton(sign, Palette.Blue), IUpdated
{
    const float FirstPause = .4f, LaterPause = .12f, Quickening = .93f, ShortestPause = .02f;

    float pause, left;
    bool isHeld;

    /// <summary>Asked before each repetition. A new press always counts.</summary>
    public Func<bool> MayRepeat { get; init; } = () => true;

    public override void OnPress(PointerEvent pointer)
    {
        base.OnPress(pointer);
        isHeld = true;
        left = FirstPause;
        pause = LaterPause;
        InBackground(PressAsync);
    }

    public override void OnRelease(PointerEvent pointer)
    {
        base.OnRelease(pointer);
        isHeld = false;
    }

    /// <summary>The action already ran on pointer down.</summary>
    public override void OnClick(PointerEvent pointer) { }

    public void Update(float delta)
    {
        if (!isHeld || !IsAvailable || !MayRepeat()) return;
        for (left -= delta; left <= 0 && IsAvailable && MayRepeat(); left += pause)
        {
            InBackground(ActionAsync);
            pause = MathF.Max(ShortestPause, pause * Quickening);
        }
    }
}
