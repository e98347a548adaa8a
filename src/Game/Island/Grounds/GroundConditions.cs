using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Grounds;

/// <summary>True once the player has so many expansions on a ground.</summary>
public sealed class HasUnlockedExpansionsCondition : EventCondition
{
    public HasUnlockedExpansionsCondition(Stage stage, Id<BuildingGroundType> ground, int minimum)
        : base(stage.Events, () => Count(stage, ground) >= minimum) =>
        On<BuildingGroundDataUpdatedEvent>();

    static int Count(Stage stage, Id<BuildingGroundType> ground) =>
        stage.Tools.Get<IBuildingGroundService>()[ground].Current.Unlocked.Count;
}

/// <summary>Whether the camera is over an unlocked island: a certain one, or any. False over open sea.</summary>
public sealed class IslandViewUnlockedCondition : EventCondition
{
    public IslandViewUnlockedCondition(Stage stage, Id<BuildingGroundType>? island = null, bool expectedValue = true)
        : base(stage.Events, () => CheckCondition(stage, island, expectedValue)) =>
        On<IslandViewChangedEvent>().On<FeatureUnlockChangedEvent>().On<UnlockedFeaturesUpdatedEvent>();

    static bool CheckCondition(Stage stage, Id<BuildingGroundType>? island, bool expectedValue)
    {
        var viewId = stage.Tools.Get<ITidewoodGlobalsService>().ActiveIslandViewId;
        if (viewId == 0) return false;
        var ground = stage.Tools.Get<IBalancingDataService>().Current.BuildingGrounds.Find(island ?? new(viewId));
        if (ground?.IslandTypeId.Value != viewId) return !expectedValue;
        var isUnlocked = ground.IsAlwaysUnlocked
            || (ground.UnlockFeatureId is { } id && stage.Tools.Get<IFeatureUnlockService>().IsFeatureUnlocked(id));
        return isUnlocked == expectedValue;
    }
}
