/*
 * Counts when enabled and again whenever the island in view, the seen buildings or the ground data
 * change, so nobody has to call it.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildMenu;

/// <summary>Counts on a badge how much is new in the build menu of the island in view.</summary>
sealed class ConstructionHudIndicatorHandler(CountBadge badge, Func<Id<BuildingGroundType>?> island) : Component
{
    protected override void OnEnabled()
    {
        Listen<IslandViewChangedEvent>(_ => UpdateUnseenBuildingIndicator());
        Listen<BuildingSeenStatusUpdatedEvent>(_ => UpdateUnseenBuildingIndicator());
        Listen<BuildingGroundDataUpdatedEvent>(_ => UpdateUnseenBuildingIndicator());
        // The listeners hear only later changes, so the first count is taken here.
        UpdateUnseenBuildingIndicator();
    }

    /// <summary>
    /// The island is asked for anew at each count; without one the badge gets 0.
    /// </summary>
    void UpdateUnseenBuildingIndicator() => badge.Count = island() is { } id
        ? Get<IBuildingSeenStatusService>().GetAmountOfUnseenBuildingsOnIsland(id)
        : 0;
}
