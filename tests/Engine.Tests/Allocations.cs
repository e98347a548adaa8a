namespace Kestrel.Tidewood.Engine.Tests;

static class Allocations
{
    /// <summary>
    /// The fewest bytes that one run of the work allocates. The runtime now and then books bytes of its own on the
    /// thread, when it compiles or collects; what the work itself allocates shows in every run.
    /// </summary>
    public static long Of(Action work)
    {
        var fewest = long.MaxValue;
        for (var run = 0; run < 20 && fewest > 0; run++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            work();
            fewest = Math.Min(fewest, GC.GetAllocatedBytesForCurrentThread() - before);
        }
        return fewest;
    }
}
