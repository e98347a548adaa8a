using System.Diagnostics.CodeAnalysis;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Quests;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Events;

/// <summary>The server has opened the island of an event, and all that came with it is applied.</summary>
public sealed record MysteryIslandUnlockedEvent(Id<BuildingGroundType> BuildingGroundId) : IGameEvent;

/// <summary>An island that exists only while its event runs, and the board of its customers.</summary>
public sealed record MysteryIslandDefinition(
    EventType Event, BuildingGroundType BuildingGround, Id<OrderboardSlotType> OrderBoard);

public interface IMysteryIslandService
{
    /// <summary>Its event runs, and the player has opened it. During a visit: the visited player has.</summary>
    bool IsIslandUnlocked(Id<BuildingGroundType> ground);

    /// <summary>Its event runs, and a tap on the lock would open it.</summary>
    bool IsIslandUnlockable(Id<BuildingGroundType> ground);

    bool TryGetActiveIslandDefinition([NotNullWhen(true)] out MysteryIslandDefinition? island);
}
