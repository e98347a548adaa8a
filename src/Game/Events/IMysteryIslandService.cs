using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Events;

/// <summary>The server has opened the island of an event, and all that came with it is applied.</summary>
public sealed record MysteryIslandUnlockedEvent(Id<BuildingGroundType> BuildingGroundId) : IGameEvent;

/// <summary>The islands that exist only while their event runs.</summary>
public interface IMysteryIslandService
{
    /// <summary>Its event runs, and the player has opened it.</summary>
    bool IsIslandUnlocked(Id<BuildingGroundType> ground);

    /// <summary>Its event runs, and a tap on the lock would open it.</summary>
    bool IsIslandUnlockable(Id<BuildingGroundType> ground);
}

/// <summary>While the calendar is empty, no such island is ever there.</summary>
sealed class NoMysteryIslands : IMysteryIslandService
{
    public bool IsIslandUnlocked(Id<BuildingGroundType> ground) => false;

    public bool IsIslandUnlockable(Id<BuildingGroundType> ground) => false;
}
