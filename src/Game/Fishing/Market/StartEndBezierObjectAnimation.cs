/*
 * Flies copies of one icon between points of the window, as for the stars of a sold fish.
 * PlayAnimationAsync starts the flights one by one and waits for them together, while
 * AnimateBezierObjectAsync adds, moves and removes a single icon.
 */
using System.Numerics;
using Kestrel.Tidewood.Engine.Motion;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;

namespace Kestrel.Tidewood.Game.Fishing.Market;

/// <summary>One flight, in window pixels.</summary>
readonly record struct StartEndBezierObjectAnimationPoints(
    Vector2 StartPoint, Vector2 EndPoint,
    Vector2 AnimationStartControlPointOffset = default, Vector2 AnimationEndControlPointOffset = default);

/// <summary>A layer on which icons fly one after another, each along its own curve.</summary>
sealed class StartEndBezierObjectAnimation(string icon) : UiNode
{
    const float TotalFlyingTime = 1.5f, IconSize = 60;

    /// <summary>Ends when all have landed, or when the layer is gone.</summary>
    public async Task PlayAnimationAsync(IReadOnlyList<StartEndBezierObjectAnimationPoints> points, float delaySeconds)
    {
        List<Task> flights = [];
        foreach (var flight in points)
        {
            // No pause before the first flight: with three points and .3 seconds they start at
            // about 0, .3 and .6.
            if (flights.Count > 0) await Stage.Loop.Delay(delaySeconds);
            if (IsEnabled) flights.Add(AnimateBezierObjectAsync(flight));
        }
        await Task.WhenAll(flights);
    }

    async Task AnimateBezierObjectAsync(StartEndBezierObjectAnimationPoints points)
    {
        var flying = Add(new IconView(icon, IconSize) { Align = Align.Start });
        // With both offsets left at zero the control points fall on the ends, and the path is a
        // straight line.
        var path = new Bezier(
            Local(points.StartPoint), Local(points.StartPoint + points.AnimationStartControlPointOffset),
            Local(points.EndPoint + points.AnimationEndControlPointOffset), Local(points.EndPoint));
        // The scale goes from .8 up to 1.5 at half time, .75 seconds, and back to .8.
        var swell = (float elapsed) => .8f + .7f * MathF.Sin(MathF.PI * elapsed / TotalFlyingTime);
        // WhenAny doesn't throw if the tween is cancelled, so the icon is removed in that case
        // too.
        await Task.WhenAny(Tween.Fly(flying, path, TotalFlyingTime, scale: swell).Ended);
        flying.Destroy();
    }

    /// <summary>
    /// Takes off half the icon's size, 30, so that its centre and not its corner follows the path.
    /// </summary>
    Vector3 Local(Vector2 windowPoint) => new(FromWindow(windowPoint) - new Vector2(IconSize / 2), 0);
}
