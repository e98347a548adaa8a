using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Services;

static class Timeouts
{
    /// <summary>Waits for work, but no longer than so many seconds. Tells whether it has ended.</summary>
    public static async Task<bool> EndsWithinAsync(this GameLoop loop, double seconds, Task work)
    {
        var end = loop.Now + seconds;
        await loop.Until(() => work.IsCompleted || loop.Now >= end);
        return work.IsCompleted;
    }
}
