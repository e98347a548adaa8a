/*
 * Turns questions about event islands into conditions that can be watched. Each one joins the
 * island service's answers with the id of the island in view, and all are built by Condition,
 * which names the events that may change an answer.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Events.MysteryIsland;

/// <summary>Questions about the island of an event that can be watched.</summary>
public sealed class MysteryIslandConditions(Toolbox tools, IEventsDispatcher events)
{
    IMysteryIslandService Islands => tools.Get<IMysteryIslandService>();

    public IConditionCheck ActiveMysteryIslandUnlockedCondition() => Condition(() =>
        Islands.TryGetActiveIslandDefinition(out var island) && Islands.IsIslandUnlocked(island.BuildingGround.Id));

    public IConditionCheck IsViewOnActiveUnlockedMysteryIslandCondition(bool doesMysteryIslandNeedToBeUnlocked) =>
        Condition(() => Islands.TryGetActiveIslandDefinition(out var island) && IsViewOn(island.BuildingGround.Id)
            && (!doesMysteryIslandNeedToBeUnlocked || Islands.IsIslandUnlocked(island.BuildingGround.Id)));

    /// <summary>
    /// The expected value is compared with both parts together: false holds if the ground is
    /// locked, and also if the player looks at another island.
    /// </summary>
    public IConditionCheck MysteryIslandViewIsUnlockedCondition(
        Id<BuildingGroundType> ground, bool expectedValue = true) =>
        Condition(() => (Islands.IsIslandUnlocked(ground) && IsViewOn(ground)) == expectedValue);

    bool IsViewOn(Id<BuildingGroundType> ground) =>
        tools.Get<ITidewoodGlobalsService>().ActiveIslandViewId == ground.Value;

    /// <summary>
    /// One list of events serves all the questions. A question that depends on something else needs
    /// its event added here, or its watchers won't hear of the change.
    /// </summary>
    EventCondition Condition(Func<bool> isTrue) => new EventCondition(events, isTrue)
        .On<MysteryIslandUnlockedEvent>().On<EventStartedEvent>().On<EventEndedEvent>()
        .On<IslandViewChangedEvent>().On<BuildingGroundDataUpdatedEvent>()
        .On<OtherPlayerDataUpdatedEvent>().On<ReturnToOwnArchipelagoEvent>();
}
