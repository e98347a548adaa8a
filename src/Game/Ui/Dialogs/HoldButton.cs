using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui.Pointer;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Dialogs;

/// <summary>Runs its action only after it has been held for a while: for what can't be undone.</summary>
public sealed class HoldButton : Button
{
    const float SecondsToHold = 1, SecondsToForget = .25f;

    static readonly Property<HoldButton, float> Held =
        new(button => button.held, (button, share) => button.held = share, Blend.Number);

    float held;

    public HoldButton() => Colors = Palette.Red;

    public override void OnPress(PointerEvent pointer)
    {
        base.OnPress(pointer);
        if (IsAvailable && !IsBusy) Fill(1, SecondsToHold * (1 - held)).OnEnd(() => InBackground(PressAsync));
    }

    public override void OnRelease(PointerEvent pointer)
    {
        base.OnRelease(pointer);
        Fill(0, SecondsToForget);
    }

    public override void OnClick(PointerEvent pointer)
    {
        if (held < 1) Get<IFloatingTextService>().ShowText(this, LocalizerParams.CreateText("dialogs.hold"));
    }

    protected override void DrawSelf(UiCanvas canvas, Tint tint, float unit)
    {
        base.DrawSelf(canvas, tint, unit);
        if (held == 0) return;
        var place = WindowBounds;
        var size = Vector2.Round(Size * unit);
        var filling = Plates.Button(Palette.Orange, Radius, State) with { Shadow = 0 };
        canvas.PushClip(place with { Width = place.Width * held });
        DrawPicture(canvas, new Plate((int)size.X, (int)size.Y, filling) { Unit = unit }, default, tint);
        canvas.PopClip();
    }

    Tween Fill(float to, float seconds) => Tween.Change(this, Held, to, seconds, Ease.Linear);
}
