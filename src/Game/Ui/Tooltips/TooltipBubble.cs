using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Ui.Tooltips;

/// <summary>The box around a tooltip: as large as its content, within bounds. It fades in and out.</summary>
sealed class TooltipBubble : SpeechBubble
{
    const float FadeSeconds = .1f;

    public TooltipBubble(TooltipController source, UiNode content)
    {
        Name = "tooltip";
        Source = source;
        (MinWidth, MinHeight) = (100, 100);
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
        PointAt(Source.At.WindowBounds, prefersBelow: Source.At is Button && Source.At.FindAbove<View>() is not null);
        Tween.Fade(this, 1, FadeSeconds);
        Tween.Scale(this, 1, .2f, Ease.OutBack, from: .9f);
    }
}
