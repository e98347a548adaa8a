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
    const float Rise = 60, LastRise = 24, RiseSeconds = 1.1f, SecondsPerLetter = .045f;

    /// <summary>Between it and what it is about, and around a point where something was clicked.</summary>
    const float Gap = 12, AroundPoint = 36;

    /// <summary>As a share of the window's width.</summary>
    const float EdgeMargin = .05f;

    const float SecondsToLeave = .15f;

    static readonly Vector2[] Sides = [-Vector2.UnitY, Vector2.UnitY, -Vector2.UnitX, Vector2.UnitX];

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

    /// <summary>In window pixels.</summary>
    public Rect About { get; private set; }

    /// <param name="inWindow">What it is about.</param>
    /// <param name="words">What it mustn't cover, in window pixels as well.</param>
    public Task PlayAsync(Rect inWindow, LocalizerParams text, IEnumerable<Rect> words)
    {
        label.Shows = text;
        ShownAt = Stage.Loop.Now;
        About = inWindow;
        var ui = Get<UiRoot>();
        var scale = 1 / ui.Unit;
        var rest = new Vector3(
            FindPlace(inWindow * scale, Measure(ui.Size), ui.Size, [.. words.Select(each => each * scale)]), 0);
        // Once the player has noticed it, a sentence stays long enough to be read.
        var seconds = RiseSeconds + Text.Text.Length * SecondsPerLetter;
        flight = new Sequence(this)
            .Append(Tween.Move(this, rest, RiseSeconds, Ease.OutCubic, from: rest + new Vector3(0, Rise, 0)))
            .Insert(0, Tween.Fade(this, 1, .1f, from: 0))
            .Insert(0, Tween.Scale(this, 1, .35f, Ease.OutBack, from: .4f))
            .Insert(seconds, Tween.Move(this, rest - new Vector3(0, LastRise, 0), .35f, Ease.InQuad))
            .Insert(seconds, Tween.Fade(this, 0, .35f, Ease.InQuad));
        return flight.Ended;
    }

    /// <summary>Ends it at once.</summary>
    public void Cut() => flight?.Complete();

    public void Leave() => Tween.Fade(this, 0, SecondsToLeave).OnEnd(Cut);

    /// <summary>Above, below or beside it: the first place that covers the fewest words.</summary>
    static Vector2 FindPlace(Rect about, Vector2 size, Vector2 window, IReadOnlyList<Rect> words)
    {
        if (about.IsEmpty) about = about.Grown(AroundPoint);
        var way = (about.Size + size) / 2 + new Vector2(Gap);
        var margin = new Vector2(window.X * EdgeMargin, LastRise);
        return Sides
            .Select(side => Vector2.Clamp(about.Center + side * way - size / 2, margin, window - margin - size))
            .MinBy(place => words.Select(new Rect(place, size).Within).Sum(hidden => hidden.Width * hidden.Height));
    }
}
