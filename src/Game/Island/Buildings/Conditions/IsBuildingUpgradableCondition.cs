using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Progression.Levels;

namespace Kestrel.Tidewood.Game.Island.Buildings.Conditions;

/// <summary>Whether only costs and builders keep the only building of a group from being upgraded.</summary>
sealed class IsBuildingUpgradableCondition(Toolbox tools, IEventsDispatcher events, Id<BuildingGroupType> group)
    : AScriptableCondition
{
    IDisposable[] subscriptions = [];
    bool isWaiting, isUpgradable;

    /// <summary>As of the last check.</summary>
    public override bool IsConditionTrue() => isUpgradable;

    public override bool CanConditionChange() => true;

    protected override void OnFirstConditionListenerAdded()
    {
        subscriptions =
        [
            events.AddListener<PlayerLevelUpEvent>(_ => Guard.InBackground(CheckAsync)),
            events.AddListener<InventoryChangedEvent>(_ => Guard.InBackground(CheckAsync)),
            events.AddListener<BuildingStateChangeEvent>(_ => Guard.InBackground(CheckAsync)),
        ];
        Guard.InBackground(CheckAsync);
    }

    protected override void OnLastConditionListenerRemoved()
    {
        foreach (var subscription in subscriptions) subscription.Dispose();
    }

    /// <summary>All changes of one frame lead to one evaluation.</summary>
    async Task CheckAsync()
    {
        if (isWaiting) return;
        isWaiting = true;
        await tools.Get<GameLoop>().NextFrame();
        isWaiting = false;
        isUpgradable = await IsBuildingUpgradableAsync();
        ConditionUpdated(isUpgradable);
    }

    async Task<bool> IsBuildingUpgradableAsync()
    {
        var ofGroup = tools.Get<BuildingRecords>().Own.Where(own => own.Get<Building>().Type.BuildingGroupId == group);
        if (ofGroup.ToList() is not [var building])
        {
            Log.Error<IsBuildingUpgradableCondition>($"No entity found for buildings of group id: {group.Value}");
            return false;
        }
        return !building.IsIn(BuildingState.ConstructionOrUpgrade)
            && !building.IsOccupiedIn(BuildingState.RunningProduction)
            && await tools.Get<IRequirementService>().Buildings
                .UpgradeRequirementCheck(building.Get<Building>().Type.Id)
                .WithoutCostCheck().WithoutMissingResourcesDialog().WithoutBuildSlotCheck().IsMetAsync();
    }
}
