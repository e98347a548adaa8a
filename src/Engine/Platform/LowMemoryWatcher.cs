using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Time;

namespace Kestrel.Tidewood.Engine.Platform;

/// <summary>The machine's memory has become scarce.</summary>
public readonly record struct ApplicationLowMemoryEvent : IGameEvent;

/// <summary>Announces when the machine's memory load passes the runtime's threshold.</summary>
public sealed class LowMemoryWatcher(IEventsDispatcher events) : IUpdateCallback
{
    int collections;
    bool isLow;

    public void OnUpdate(float deltaTime)
    {
        // The figures change only with a collection, and asking for them allocates.
        if (GC.CollectionCount(0) == collections) return;
        collections = GC.CollectionCount(0);
        var memory = GC.GetGCMemoryInfo();
        var wasLow = isLow;
        isLow = memory.MemoryLoadBytes >= memory.HighMemoryLoadThresholdBytes;
        if (isLow && !wasLow) events.SendEvent(new ApplicationLowMemoryEvent());
    }
}
