using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.World.Modes;

public sealed record TidewoodFlagsChangedEvent(TidewoodFlag OldFlags, TidewoodFlag NewFlags) : IGameEvent;

public sealed record IslandViewChangedEvent(int OldIslandId, int NewIslandId) : IGameEvent;

/// <summary>The modes of the island, and which island the camera looks at.</summary>
public interface ITidewoodGlobalsService
{
    TidewoodFlag ActiveFlags { get; }

    /// <summary>The ground that is looked at; 0 over open sea.</summary>
    int ActiveIslandViewId { get; }

    /// <summary>Turns modes on until the result is disposed and nobody else holds them.</summary>
    IDisposable Enter(TidewoodFlag flags);

    /// <summary>
    /// Set, Add and Remove are one holder together, for modes that one feature begins and another ends. They leave
    /// alone what was entered.
    /// </summary>
    void Set(TidewoodFlag flags);

    void Add(TidewoodFlag flags);

    void Remove(TidewoodFlag flags);

    bool IsAnySet(TidewoodFlag flags);

    bool AreAllSet(TidewoodFlag flags);

    void SetIslandViewId(int islandViewId);
}

sealed class TidewoodGlobalsService : GameService, ITidewoodGlobalsService
{
    readonly HeldFlags<TidewoodFlag> held = new();
    TidewoodFlag switchedOn;

    public TidewoodGlobalsService() => held.Watch(_ => Announce());

    public TidewoodFlag ActiveFlags { get; private set; }

    public int ActiveIslandViewId { get; private set; }

    public IDisposable Enter(TidewoodFlag flags) => held.Hold(flags);

    public void Set(TidewoodFlag flags)
    {
        switchedOn = flags;
        Announce();
    }

    public void Add(TidewoodFlag flags) => Set(switchedOn | flags);

    public void Remove(TidewoodFlag flags) => Set(switchedOn & ~flags);

    public bool IsAnySet(TidewoodFlag flags) => ActiveFlags.IsAnySet(flags);

    public bool AreAllSet(TidewoodFlag flags) => ActiveFlags.AreAllSet(flags);

    public void SetIslandViewId(int islandViewId)
    {
        if (islandViewId == ActiveIslandViewId) return;
        var old = ActiveIslandViewId;
        ActiveIslandViewId = islandViewId;
        Events.SendEvent(new IslandViewChangedEvent(old, islandViewId));
    }

    void Announce()
    {
        var flags = switchedOn | held.Current;
        if (flags == ActiveFlags) return;
        var old = ActiveFlags;
        ActiveFlags = flags;
        Events.SendEvent(new TidewoodFlagsChangedEvent(old, flags));
    }
}
