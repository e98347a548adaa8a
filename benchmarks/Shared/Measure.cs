using System.Diagnostics;

namespace Kestrel.Tidewood.Benchmarks;

static class Measure
{
    /// <summary>
    /// Microseconds of the quickest round within a second: what the work costs once it is compiled and nobody disturbs
    /// it.
    /// </summary>
    public static double Time(Action work)
    {
        const int Calls = 20;
        var begin = Stopwatch.GetTimestamp();
        var best = double.MaxValue;
        while (Stopwatch.GetElapsedTime(begin).TotalSeconds < 1)
        {
            var start = Stopwatch.GetTimestamp();
            for (var call = 0; call < Calls; call++) work();
            best = Math.Min(best, Stopwatch.GetElapsedTime(start).TotalMicroseconds / Calls);
        }
        return best;
    }

    /// <summary>
    /// The median milliseconds of each action. They run alternately, so that a busy machine slows all alike.
    /// </summary>
    public static double[] InTurns(int rounds, params Action[] works)
    {
        var times = works.Select(_ => new List<double>()).ToArray();
        for (var round = 0; round < rounds; round++)
            for (var i = 0; i < works.Length; i++) times[i].Add(Once(works[i]));
        return [.. times.Select(Median)];
    }

    public static double Median(IEnumerable<double> values)
    {
        var sorted = values.Order().ToArray();
        return sorted[sorted.Length / 2];
    }

    /// <summary>Milliseconds.</summary>
    public static double Once(Action work)
    {
        var start = Stopwatch.GetTimestamp();
        work();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>Bytes that so many calls leave behind, once everything is warm.</summary>
    public static long Allocated(Action work, int calls)
    {
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var call = 0; call < calls; call++) work();
        return GC.GetAllocatedBytesForCurrentThread() - before;
    }

    /// <summary>All memory that is still in use.</summary>
    public static double Megabytes() => GC.GetTotalMemory(forceFullCollection: true) / 1e6;
}
