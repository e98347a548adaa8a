using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Island.Selection;

namespace Kestrel.Tidewood.Game.Island.Buildings.Conditions;

/// <summary>
/// Questions about the player's buildings, for HUDs, quests and the tutorial. Those about a group are only answered on
/// demand; the others tell when their answer may have changed.
/// </summary>
public sealed class BuildingConditions(Toolbox tools, IEventsDispatcher events)
{
    DesignData Design => tools.Get<IBalancingDataService>().Current;

    Query Buildings => tools.Get<BuildingRecords>().Own;

    Query Selected => tools.Get<Engine.Entities.World>().With<InteractableObjectSelectedTag>();

    Entity? Moving => tools.Get<Engine.Entities.World>().With<MoveSelectionTag>().Only;

    public IConditionCheck HasBuildingOfGroup(Id<BuildingGroupType> group) => When(() => Of(group).Any());

    public IConditionCheck HasSpaceForBuilding(BuildingType building, bool shouldHaveSpace = true) => When(() =>
        tools.Get<BuildingSpace>().HasRoom(building.IslandTypeId ?? Design.BuildingGrounds[0].Id, building)
        == shouldHaveSpace);

    public IConditionCheck IsAnyBuildingOfGroupFinishedConstructing(
        Id<BuildingGroupType> group, bool expected = true) =>
        When(() => IsAnyIn(group, BuildingState.ConstructionOrUpgradeFinished) == expected);

    public IConditionCheck IsAnyBuildingOfGroupFinishedProducing(Id<BuildingGroupType> group, bool expected = true) =>
        When(() => !Buildings.IsEmpty && IsAnyIn(group, BuildingState.ProductionFinished) == expected);

    /// <param name="expected">False asks whether any of them is not idle.</param>
    public IConditionCheck IsAnyBuildingOfGroupIdle(Id<BuildingGroupType> group, bool expected = true) =>
        When(() => Of(group).Any(building => building.IsIn(BuildingState.Idle) == expected));

    /// <summary>False either way while no building at all has a running timer.</summary>
    public IConditionCheck IsAnyBuildingOfGroupProducing(Id<BuildingGroupType> group, bool expected = true) =>
        When(() => !Buildings.With<TimerData>().IsEmpty && IsAnyIn(group, BuildingState.Production) == expected);

    public IConditionCheck IsBuildingOnState(Id<BuildingType> level, BuildingState state) =>
        When(() => tools.Get<Engine.Entities.World>().With<Building>().With<BuildingState>()
            .Any(building => building.Get<Building>().Type.Id == level && building.Get<BuildingState>() == state))
        .On<BuildingStateChangeEvent>();

    public IConditionCheck IsBuildingUpgradableCondition(Id<BuildingGroupType> group) =>
        new IsBuildingUpgradableCondition(tools, events, group);

    public IConditionCheck GridObjectSelectedCondition(bool whenSelected = true) =>
        OnSelection(() => !Selected.IsEmpty == whenSelected);

    public IConditionCheck SelectedBuildingStateCondition(
        BuildingState expected, CheckMode mode = CheckMode.IsAnySet) =>
        OnSelection(() => IsSelectedIn(expected, mode)).On<BuildingStateChangeEvent>();

    public IConditionCheck IsSelectedBuildingMovableCondition() => SelectedIs(type => type.IsMovable);

    public IConditionCheck IsSelectedBuildingDestructibleCondition() => SelectedIs(type => type.IsDestructible);

    public IConditionCheck IsSelectedBuildingStorableCondition() => SelectedIs(IsStorable);

    public IConditionCheck IsSelectedBuildingAProductionBuildingCondition(bool expected = true) =>
        SelectedIs(type => type.IsProductionBuilding(Design, tools.Get<IEventService>()) == expected);

    public IConditionCheck IsSelectedBuildingUpgradableCondition(bool expected = true) =>
        SelectedIs(type => Design.Levels.After(type) is not null == expected);

    public IConditionCheck SelectedBuildingHasMoreThanOneLevel() =>
        SelectedIs(type => Design.Levels.Of(type.BuildingGroupId).Count() > 1);

    public IConditionCheck SelectedBuildingHasSkins() => SelectedIs(type => type.AvailableSkins.Count > 0);

    public IValue<bool> IsMovingBuildingOverUnoccupiedTilesCondition() => tools.Get<IBuildingPlacement>().Fits;

    public IConditionCheck IsMovingBuildingDestructibleCondition() => MovingIs(type => type.IsDestructible);

    public IConditionCheck IsMovingBuildingStorableCondition() => MovingIs(IsStorable);

    /// <summary>Its kind may be stored, and its storage is unlocked.</summary>
    public bool IsStorable(BuildingType building) => building.IsStorable
        && tools.Get<IRequirementDialogService>().StorageLimitReachedStrategy(building.StorageInventoryGroupId)
            ?.IsUnlocked() == true;

    bool IsSelectedIn(BuildingState expected, CheckMode mode)
    {
        var selected = Selected.With<BuildingState>();
        if (selected.Only is not { } building) return selected.IsEmpty && mode == CheckMode.IsNotSet;
        var shared = building.Get<BuildingState>() & expected;
        return mode switch
        {
            CheckMode.IsAnySet => shared != 0,
            CheckMode.AreAllSet => shared == expected,
            _ => shared == 0,
        };
    }

    IEnumerable<Entity> Of(Id<BuildingGroupType> group) =>
        Buildings.Where(building => building.Get<Building>().Type.BuildingGroupId == group);

    bool IsAnyIn(Id<BuildingGroupType> group, BuildingState states) => Of(group).Any(building => building.IsIn(states));

    EventCondition When(Func<bool> isTrue) => new(events, isTrue);

    EventCondition OnSelection(Func<bool> isTrue) =>
        When(isTrue).On<GridObjectSelectedEvent>().On<GridObjectUnselectedEvent>();

    EventCondition SelectedIs(Func<BuildingType, bool> check) =>
        OnSelection(() => Selected.With<Building>().Only is { } building && check(building.Get<Building>().Type));

    EventCondition MovingIs(Func<BuildingType, bool> check) =>
        When(() => Moving is { } building && check(building.Get<Building>().Type))
            .On<MovementStartedEvent>().On<MovementEndedEvent>();
}

/// <summary>How the selected building's state is compared with the expected states.</summary>
public enum CheckMode { IsAnySet, AreAllSet, IsNotSet }
