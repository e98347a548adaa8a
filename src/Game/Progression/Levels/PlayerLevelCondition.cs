/*
 * Tells whether the player's level is at least, or below, a given one, and reports anew when that
 * may have changed. It listens to level changes and to the start and end of a level-up only while
 * it has listeners of its own, and evaluates itself afresh on each event.
 */
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Progression.Levels;

public enum PlayerLevelCompareType { EqualOrHigherThan = 0, LowerThan = 1 }

/// <summary>Compares the player's level. It is false either way while a level-up is being celebrated.</summary>
public sealed class PlayerLevelCondition(
    Toolbox tools, int level, PlayerLevelCompareType compareType = PlayerLevelCompareType.EqualOrHigherThan)
    : AScriptableCondition
{
    /// <summary>
    /// With level 5 asked for, a player at 5 meets EqualOrHigherThan. LowerThan needs the first
    /// comparison to be false, so it holds at 4 and fails at 5.
    /// </summary>
    public override bool IsConditionTrue() =>
        !tools.Get<ILevelUpService>().LevelUpInProgress.Current
        && (tools.Get<IPlayerService>().PlayerLevel.Current >= level)
            == (compareType == PlayerLevelCompareType.EqualOrHigherThan);

    public override bool CanConditionChange() => true;

    public override string ToString() => $"PlayerLevel{compareType}{level}";

    /// <summary>A game state sets the level without any level-up.</summary>
    protected override void OnFirstConditionListenerAdded()
    {
        tools.Get<IEventsDispatcher>().AddListener<PlayerLevelUpProcessStatusChangedEvent>(Report);
        tools.Get<IEventsDispatcher>().AddListener<PlayerLevelChangedEvent>(Report);
    }

    protected override void OnLastConditionListenerRemoved()
    {
        tools.Get<IEventsDispatcher>().RemoveListener<PlayerLevelUpProcessStatusChangedEvent>(Report);
        tools.Get<IEventsDispatcher>().RemoveListener<PlayerLevelChangedEvent>(Report);
    }

    void Report(IGameEvent _) => ConditionUpdated(IsConditionTrue());
}
