using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Engine.Ui.Pointer;

/// <summary>What the window has shown in the last second, so that a press counts for what the player saw.</summary>
sealed class RecentFrames(UiRoot root)
{
    /// <summary>Seconds between two of them: a quick screen shows more than it takes.</summary>
    const double Pause = 1 / 40d;

    /// <summary>Seconds of a flight after which the eye follows.</summary>
    const double LongFlight = 1;

    readonly ShownFrame[] frames = [.. Enumerable.Range(0, 48).Select(_ => new ShownFrame())];
    int newest;

    public ShownFrame Newest => Back(0);

    /// <summary>It stays as it is until another one is kept.</summary>
    public ShownFrame Kept { get; private set; } = new();

    /// <param name="isNeeded">Something was pressed, and will be compared with what is there now.</param>
    public void Take(double now, bool isNeeded)
    {
        if (now - Newest.Time < Pause && !isNeeded) return;
        newest = (newest + 1) % frames.Length;
        if (Newest == Kept) frames[newest] = new();
        Newest.Take(root, root.Stage.Tools.Get<WorldCamera>(), now, before: Back(1));
    }

    /// <summary>What the window showed at that time; the oldest one if that is too long ago.</summary>
    public ShownFrame At(double time) => Back(StepsTo(time));

    /// <summary>
    /// Keeps the view of the world that was aimed at, at that time. While the camera flies, that is the one from which
    /// it has set out, unless that is too long ago.
    /// </summary>
    public void KeepWorldAt(double time)
    {
        var seen = StepsTo(time);
        var start = seen;
        while (Back(start).IsInFlight && start < frames.Length - 1) start++;
        if (Back(start).IsInFlight || time - Back(start).Time > LongFlight) start = seen;
        var hasFlown = Enumerable.Range(0, start).Any(steps => Back(steps).IsInFlight);
        Kept = hasFlown ? Back(start) : Newest;
    }

    int StepsTo(double time)
    {
        var steps = 0;
        while (Back(steps).Time > time && steps < frames.Length - 1) steps++;
        return steps;
    }

    ShownFrame Back(int steps) => frames[(newest - steps + frames.Length) % frames.Length];
}
