using System.Numerics;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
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

/// <summary>The text pops up, rises and fades, and keeps inside the window.</summary>
sealed class FloatingTextService : GameService, IFloatingTextService
{
    const float Rise = 60, EdgeMargin = .05f;

    static readonly TextStyle Style = TextStyles.On(Palette.Ink, 36) with { Shadow = 4 };

    readonly Dictionary<(Vector2, LocalizerParams), Localizer> showing = [];

    public void ShowText(UiNode at, LocalizerParams text) =>
        ShowText(new Vector2(at.WindowBounds.Center.X, at.WindowBounds.Y), text);

    public void ShowText(Vector2 windowPoint, LocalizerParams text) =>
        Guard.InBackground(() => ShowAsync(windowPoint, text));

    async Task ShowAsync(Vector2 windowPoint, LocalizerParams text)
    {
        // Whoever presses again hears it again, not twice at once.
        if (showing.TryGetValue((windowPoint, text), out var before)) before.Destroy();
        var ui = Get<UiRoot>();
        var label = new Localizer
        {
            Name = "floating text", Shows = text, Align = Align.Start, MaxWidth = 700, Style = Style,
        };
        showing[(windowPoint, text)] = label;
        try
        {
            ui[UiStackingCategory.InGameNotification].Add(label);
            var start = new Vector3(Place(windowPoint / ui.Unit, label.Measure(ui.Size), ui.Size), 0);
            _ = Tween.Fade(label, to: 1, seconds: .1f, from: 0);
            _ = Tween.Scale(label, to: 1, seconds: .35f, Ease.OutBack, from: .4f);
            await Tween.Move(label, to: start - new Vector3(0, Rise, 0), seconds: 1.1f, Ease.OutCubic, from: start);
            _ = Tween.Move(label, to: start - new Vector3(0, 1.4f * Rise, 0), seconds: .35f, Ease.InQuad);
            await Tween.Fade(label, to: 0, seconds: .35f, Ease.InQuad);
        }
        finally
        {
            label.Destroy();
            if (showing.GetValueOrDefault((windowPoint, text)) == label) showing.Remove((windowPoint, text));
        }
    }

    /// <summary>Above the point, as far as the window has room for the text and its way up.</summary>
    static Vector2 Place(Vector2 point, Vector2 size, Vector2 window)
    {
        var margin = window.X * EdgeMargin;
        var x = MathF.Max(margin, MathF.Min(point.X - size.X / 2, window.X - margin - size.X));
        return new(x, MathF.Max(1.4f * Rise, point.Y - size.Y));
    }
}
