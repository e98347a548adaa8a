using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;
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
        if (tools.TryGetUniqueBuildingEntity(group, out var building))
            return await tools.IsBuildingUpgradableAsync(building);
        Log.Error<IsBuildingUpgradableCondition>($"No entity found for buildings of group id: {group.Value}");
        return false;
    }
}
