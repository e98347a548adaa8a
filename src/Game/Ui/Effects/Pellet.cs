/*
 * Shows an icon, with or without a text, that flies between two points and sheds sparkles on its
 * way. It starts inactive; FlyAsync activates it and runs the leap and the rush one after the
 * other, while Update emits into the trail it was given, wherever the pellet is by then. Callers
 * speak of middles, which Corner turns into the corner that Position holds.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Ui.Effects;

/// <summary>A piece of a gain on its way: it leaps out of where it was won, then rushes to its counter.</summary>
sealed class Pellet : UiNode, IUpdated
{
    public const float Diameter = 72;

    const float LeapSeconds = .32f, RushSeconds = .6f;

    readonly Sparkles trail;

    public Pellet(string icon, LocalizerParams? text, Sparkles trail)
    {
        this.trail = trail;
        (Name, Align, Width, Height, Active) = ("pellet", Align.Start, Diameter, Diameter, false);
        Children = [new IconView(icon, Diameter)];
        if (text is null) return;
        var style = TextStyles.On(Palette.Ink, 32);
        Add(new Localizer { Shows = text, Style = style, AlignY = Align.End, Margin = new(-60, 0, -60, -18) });
    }

    Vector2 Middle => new Vector2(Position.X, Position.Y) + new Vector2(Diameter / 2);

    /// <summary>
    /// The target is asked for once, after the leap: a counter that moves during the leap is still
    /// met, one that moves during the rush is not followed.
    /// </summary>
    public async Task FlyAsync(Vector2 from, Vector2 leap, Func<Vector2> target)
    {
        Active = true;
        var (start, turn) = (Corner(from), Corner(from + leap));
        _ = Tween.Scale(this, to: 1, LeapSeconds, Ease.OutBack, from: .2f);
        await Tween.Move(this, to: turn, LeapSeconds, Ease.OutQuad, from: start);

        // On in the direction of the leap, then round to the counter.
        var end = Corner(target());
        // After a leap of 100 upwards, the first control point lies 150 above the turn, and the
        // second a fifth of the way back from the end.
        var path = new Bezier(turn, turn + (turn - start) * 1.5f, end + (turn - end) * .2f, end);
        await Tween.Fly(this, path, RushSeconds,
            progress: time => Ease.InQuad.Evaluate(time, RushSeconds),
            scale: time => 1 - .4f * Ease.InCubic.Evaluate(time, RushSeconds));
    }

    public void Update(float delta) => trail.EmitFor(delta, Middle);

    static Vector3 Corner(Vector2 middle) => new(middle - new Vector2(Diameter / 2), 0);
}
