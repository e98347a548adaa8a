using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Text;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Effects;

/// <summary>A text that pops up, rises and fades, and keeps inside the window. A dark plate sets it off.</summary>
sealed class FloatingText : Panel
{
    const float Rise = 60, WayUp = 1.4f * Rise, RiseSeconds = 1.1f, SecondsPerLetter = .045f, EdgeMargin = .05f;
    const float SecondsToLeave = .15f;

    readonly Localizer label = new() { Style = TextStyles.On(Palette.Ink, 33) };
    Tween? flight;

    public FloatingText()
    {
        Name = "floating text";
        Align = Align.Start;
        MaxWidth = 760;
        Style = Plates.Badge with { Colors = Palette.Ink.WithAlpha(235), Radius = 30 };
        Padding = new(27, 9);
        BlocksPointer = false;
        Children = [label];
    }

    public RichText Text => label.Text;

    public double ShownAt { get; private set; }

    /// <param name="words">What the player is still reading, and it mustn't cover.</param>
    public Task PlayAsync(Vector2 windowPoint, LocalizerParams text, IEnumerable<UiNode> words)
    {
        label.Shows = text;
        ShownAt = Stage.Loop.Now;
        var ui = Get<UiRoot>();
        var start = new Vector3(Place(windowPoint / ui.Unit, Measure(ui.Size), ui.Size, words.Select(BoundsOf)), 0);
        // Once the player has noticed it, a sentence stays long enough to be read.
        var seconds = RiseSeconds + Text.Text.Length * SecondsPerLetter;
        flight = new Sequence(this)
            .Append(Tween.Move(this, start - new Vector3(0, Rise, 0), RiseSeconds, Ease.OutCubic, from: start))
            .Insert(0, Tween.Fade(this, 1, .1f, from: 0))
            .Insert(0, Tween.Scale(this, 1, .35f, Ease.OutBack, from: .4f))
            .Insert(seconds, Tween.Move(this, start - new Vector3(0, WayUp, 0), .35f, Ease.InQuad))
            .Insert(seconds, Tween.Fade(this, 0, .35f, Ease.InQuad));
        return flight.Ended;

        Rect BoundsOf(UiNode node) => node.WindowBounds * (1 / ui.Unit);
    }

    /// <summary>Ends it at once.</summary>
    public void Cut() => flight?.Complete();

    public void Leave() => Tween.Fade(this, 0, SecondsToLeave).OnEnd(Cut);

    /// <summary>Above the point, as far as the window has room for the text and its way up.</summary>
    static Vector2 Place(Vector2 point, Vector2 size, Vector2 window, IEnumerable<Rect> words)
    {
        var margin = window.X * EdgeMargin;
        var x = MathF.Max(margin, MathF.Min(point.X - size.X / 2, window.X - margin - size.X));
        var y = MathF.Max(WayUp, point.Y - size.Y);
        foreach (var kept in words)
            if (new Rect(x, y - WayUp, size.X, size.Y + WayUp).Overlaps(kept))
                y = kept.Y >= size.Y + WayUp ? kept.Y - size.Y : kept.Bottom + WayUp;
        return new(x, y);
    }
}
