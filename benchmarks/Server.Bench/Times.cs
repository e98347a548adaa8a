using System.Collections.Concurrent;
using System.Diagnostics;

namespace Kestrel.Tidewood.Server.Bench;

/// <summary>How long the same thing took again and again, in microseconds.</summary>
sealed class Times(string name)
{
    readonly ConcurrentBag<double> times = [];

    public double Median => At(0.5);

    public async Task Add(Func<Task> work)
    {
        var start = Stopwatch.GetTimestamp();
        await work();
        times.Add(Stopwatch.GetElapsedTime(start).TotalMicroseconds);
    }

    public override string ToString() => $"{name}: {Median:0} µs, 99 of 100 within {At(0.99):0} µs";

    double At(double share) => times.Order().ElementAt((int)(times.Count * share));
}
