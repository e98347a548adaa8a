using System.Collections.Concurrent;
using System.Diagnostics;

namespace Kestrel.Tidewood.Server.Bench;

/// <summary>How long the same thing took again and again, in microseconds.</summary>
sealed class Times
{
    readonly ConcurrentBag<double> times = [];

    public double Median => At(0.5);

    public async Task Add(Func<Task> work)
    {
        var start = Stopwatch.GetTimestamp();
        await work();
        times.Add(Stopwatch.GetElapsedTime(start).TotalMicroseconds);
    }

    /// <summary>So large a share of them took less.</summary>
    public double At(double share) => times.Order().ElementAt((int)(times.Count * share));
}
