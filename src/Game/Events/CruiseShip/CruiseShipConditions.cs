using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;

namespace Kestrel.Tidewood.Game.Events.CruiseShip;

/// <summary>Questions about the player's mission that can be watched.</summary>
public sealed class CruiseShipConditions(ICruiseShipService cruise, IEventsDispatcher events)
{
    public IConditionCheck HasCompletedCruiseShipQuestCondition() =>
        When(cruise.HasCompletedMission).On<CruiseShipQuestUpdatedEvent>();

    /// <summary>Also while it is overdue, or waits to be collected.</summary>
    public IConditionCheck HasCruiseShipQuestInProgressCondition() =>
        When(cruise.HasActiveMission).On<CruiseShipQuestUpdatedEvent>();

    public IConditionCheck HasFailedCruiseShipQuestCondition() =>
        When(cruise.HasFailedMission).On<CruiseShipMissionFailedEvent>();

    EventCondition When(Func<bool> isTrue) => new EventCondition(events, isTrue).On<GuildCruiseShipMissionsUpdated>();
}
