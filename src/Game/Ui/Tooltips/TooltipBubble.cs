using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Ui.Tooltips;

/// <summary>The box around a tooltip: as large as its content, within bounds. It fades in and out.</summary>
sealed class TooltipBubble : SpeechBubble
{
    const float FadeSeconds = .1f;

    /// <summary>Layout units of a button's height that a key's name leaves free, and the most that it covers.</summary>
    const float LabelHeight = 57, MostOverlap = 69;

    readonly bool namesOnlyKey;

    public TooltipBubble(TooltipController source, UiNode content)
    {
        Name = "tooltip";
        Source = source;
        namesOnlyKey = content is KeyLabel;
        if (namesOnlyKey) Padding = new(21, 9);
        else (MinWidth, MinHeight) = (100, 100);
        (MaxWidth, MaxHeight) = (800, 400);
        Opacity = 0;
        content.AlignY = Align.Center;
        Add(content);
    }

    public TooltipController Source { get; }

    public void Leave() => InBackground(async () =>
    {
        try
        {
            await Tween.Fade(this, 0, FadeSeconds);
        }
        finally
        {
            Destroy();
        }
    });

    protected override void OnStarted()
    {
        // Above a dialog's button it would hide the question.
        var prefersBelow = Source.At is Button && Source.At.FindAbove<View>() is not null;
        var bounds = Source.At.WindowBounds;
        PointAt(namesOnlyKey && !prefersBelow ? LowerPartOf(bounds) : bounds, prefersBelow);
        Tween.Fade(this, 1, FadeSeconds);
        Tween.Scale(this, 1, .2f, Ease.OutBack, from: .9f);
    }

    /// <summary>A key's name lies on its own button, since the HUD's buttons stand too close for it.</summary>
    Rect LowerPartOf(Rect button)
    {
        var unit = Get<UiRoot>().Unit;
        var overlap = new Vector2(0, Math.Clamp(button.Size.Y - LabelHeight * unit, 0, MostOverlap * unit));
        return new(button.Position + overlap, button.Size - overlap);
    }
}
