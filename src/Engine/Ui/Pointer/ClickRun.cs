using System.Numerics;

namespace Kestrel.Tidewood.Engine.Ui.Pointer;

/// <summary>Clicks one after another at the same place, as of somebody who is impatient.</summary>
sealed class ClickRun
{
    const double LongestPause = .8;

    /// <summary>Window pixels from one click to the next.</summary>
    const float Drift = 8;

    double last = double.NegativeInfinity;
    Vector2 place;

    /// <summary>In which frame the first of them came.</summary>
    public double Start { get; private set; }

    /// <param name="pressedAt">When the button went down: frames may be late.</param>
    public void Add(Vector2 point, double pressedAt, double now) =>
        (Start, last, place) = (StartWith(point, pressedAt, now), pressedAt, point);

    /// <summary>The same if another click came now. It may begin a new run.</summary>
    public double StartWith(Vector2 point, double pressedAt, double now) =>
        pressedAt - last <= LongestPause && Vector2.Distance(point, place) <= Drift ? Start : now;
}
