using System.Numerics;

namespace Kestrel.Tidewood.Engine.Ui.Pointer;

/// <summary>Clicks one after another at the same place, as of somebody who is impatient.</summary>
sealed class ClickRun
{
    const double LongestPause = .8;

    /// <summary>Window pixels from one click to the next.</summary>
    const float Drift = 8;

    double start, last = double.NegativeInfinity;
    Vector2 place;

    public void Add(Vector2 point, double now) => (start, last, place) = (StartWith(point, now), now, point);

    /// <summary>When the run began that a click would belong to: it may be the first of a new one.</summary>
    public double StartWith(Vector2 point, double now) =>
        now - last <= LongestPause && Vector2.Distance(point, place) <= Drift ? start : now;
}
