using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Effects;

/// <summary>Says something short at a place of the window: why a press did nothing, or what it brought.</summary>
public interface IFloatingTextService
{
    void ShowText(UiNode at, LocalizerParams text);

    void ShowText(Vector2 windowPoint, LocalizerParams text);
}

/// <summary>The text rises, stays a moment and fades; it keeps inside the window.</summary>
sealed class FloatingTextService : GameService, IFloatingTextService
{
    const float Rise = 70, EdgeMargin = .05f;

    public void ShowText(UiNode at, LocalizerParams text) => ShowText(at.WindowBounds.Center, text);

    public void ShowText(Vector2 windowPoint, LocalizerParams text) =>
        Engine.Core.Guard.InBackground(() => ShowAsync(windowPoint, text));

    async Task ShowAsync(Vector2 windowPoint, LocalizerParams text)
    {
        var ui = Get<UiRoot>();
        var label = ui[UiStackingCategory.InGameNotification].Add(new Localizer
        {
            Name = "floating text", Shows = text, Align = Align.Start, MaxWidth = 700, Opacity = 0,
            Style = TextStyles.On(Palette.Orange, 34),
        });
        var size = label.Measure(ui.Size);
        var middle = windowPoint / ui.Unit;
        var start = new Vector3(
            Math.Clamp(middle.X - size.X / 2, ui.Size.X * EdgeMargin, Math.Max(ui.Size.X * EdgeMargin, ui.Size.X * (1 - EdgeMargin) - size.X)),
            Math.Max(Rise, middle.Y - size.Y), 0);
        _ = Tween.Fade(label, to: 1, seconds: .12f);
        _ = Tween.Scale(label, to: 1, seconds: .25f, Ease.OutBack, from: .6f);
        await Tween.Move(label, to: start - new Vector3(0, Rise * .7f, 0), seconds: .9f, Ease.OutCubic, from: start);
        _ = Tween.Move(label, to: start - new Vector3(0, Rise, 0), seconds: .4f, Ease.InQuad);
        await Tween.Fade(label, to: 0, seconds: .4f);
        label.Destroy();
    }
}
