using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Ui.Localization;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Progression;

/// <summary>By a level-up, or by a game state.</summary>
public sealed record PlayerLevelChangedEvent(int NewLevel) : IGameEvent;

public sealed record PlayerShiftLevelChangedEvent : IGameEvent;

public sealed record IslandNameChangedEvent(Id<BuildingGroundType> IslandId) : IGameEvent;

/// <summary>The local player's identity, level and profile.</summary>
public interface IPlayerService
{
    /// <summary>0 before the first login.</summary>
    IValue<long> PlayerId { get; }

    IValue<string> PlayerName { get; }

    /// <summary>Names the player's page in the community; empty if there is none.</summary>
    string PlayerCommunityPageId { get; }

    /// <summary>0 before the first login.</summary>
    IValue<int> PlayerLevel { get; }

    int MaxPlayerLevel { get; }

    /// <summary>How far the player is on the way to the next level, as counters show it.</summary>
    IValue<LevelProgress> Progress { get; }

    /// <summary>Above 1 for players who have paid.</summary>
    IValue<int> ShiftLevel { get; }

    bool IsPlayerPayUser => ShiftLevel.Current > 1;

    void SetPlayerShiftLevel(int newLevel);

    /// <summary>In the players' own tournament; from 1.</summary>
    IValue<int> PlayerLeague { get; }

    /// <summary>How many league levels share one trophy.</summary>
    int PlayerSubLeagueAmount { get; }

    void SetPlayerLeague(LeagueParam league);

    IValue<PlayerVisualParam> Visual { get; }

    /// <summary>When the account will be deleted, in server time; 0 = never.</summary>
    IValue<int> GdprDeletionTime { get; }

    void SetGdprDeletionTime(int time);

    /// <summary>The name that its owner gave it, or its own.</summary>
    IValue<LocalizerParams> IslandName(Id<BuildingGroundType> island);

    /// <summary>The same within a sentence, such as "on Parrot Key".</summary>
    LocalizerParams IslandPlace(Id<BuildingGroundType> island);

    /// <summary>A visited player's names stand in for the own ones.</summary>
    /// <param name="islands">Null when the visit is over.</param>
    void ShowVisitedIslandNames(IEnumerable<IslandParam>? islands);
}
