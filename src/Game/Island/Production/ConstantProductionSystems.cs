using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;
using Kestrel.Tidewood.Game.Island.Selection;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.Island.Visits;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Progression.Levels;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Production;

/// <summary>Knows what a building makes by itself, as a house brings rent.</summary>
abstract class ConstantProductionSystem : GameSystem
{
    protected RecipeType? ConstantRecipeOf(Entity building) =>
        Get<IBalancingDataService>().Current.Levels.ConstantRecipe(building.Get<Building>().Type.Id);

    protected bool IsLocked(RecipeType recipe) => !recipe.Requirements.AreMet(Get<IPlayerFacts>());
}

/// <summary>Starts the constant productions that the player has just become ready for.</summary>
sealed class StartConstantProductionSystem : ConstantProductionSystem
{
    protected override void OnCreated()
    {
        Stage.Events.AddListener<BuildingGroundLevelUpEvent>(_ => IsOn = true);
        Stage.Events.AddListener<MysteryIslandUnlockedEvent>(_ => IsOn = true);
        Stage.Events.AddListener<PlayerLevelUpEvent>(_ => IsOn = true);
        Stage.Events.AddListener<FeatureUnlockChangedEvent>(_ => IsOn = true);
        Stage.Events.AddListener<ReturnToOwnArchipelagoEvent>(_ => IsOn = true);
        // A start that got lost with the connection is made up for.
        Get<INetworkService>().IsConnected.Watch(isConnected => IsOn = isConnected);
    }

    protected override void Update(float delta)
    {
        IsOn = false;
        foreach (var building in World.With<Building>().Without<ProductionData>().Without<OtherPlayerOwnedTag>())
            if (building.IsIn(BuildingState.Idle) && ConstantRecipeOf(building) is { } recipe && !IsLocked(recipe))
                Guard.InBackground(() => Get<IProductionService>().StartProductionAsync(building, recipe, 1));
    }
}

/// <summary>A tap doesn't select such a building while it is locked, or while products wait to be collected.</summary>
sealed class HandleConstantProductionBuildingSelectableSystem : ConstantProductionSystem
{
    Query Buildings => World.With<Building>().With<BuildingState>();

    protected override void OnCreated() => Require(Buildings);

    protected override void Update(float delta)
    {
        foreach (var building in Buildings.Changed<Building, BuildingState>())
        {
            if (building.Has<OtherPlayerOwnedTag>() || ConstantRecipeOf(building) is not { } recipe) continue;
            if (building.IsIn(BuildingState.Collectable) || (building.IsIn(BuildingState.Idle) && IsLocked(recipe)))
                building.Set<IgnoreSelectionByTapTag>();
            else building.Remove<IgnoreSelectionByTapTag>();
        }
    }
}

/// <summary>Tapping a locked one shows the level that unlocks it.</summary>
sealed class HandleLockedConstantProductionBuildingTappedSystem : ConstantProductionSystem
{
    Query Tapped =>
        World.With<InteractableInput>().With<Building>().With<IgnoreSelectionByTapTag>().With<PlayerOwnedTag>();

    protected override void OnCreated() => Require(Tapped);

    protected override void Update(float delta)
    {
        foreach (var building in Tapped)
        {
            if (ConstantRecipeOf(building) is not { } recipe || !IsLocked(recipe)) continue;
            var text = recipe.Requirements?.MinIslandLevel is { } level
                ? LocalizerParams.CreateText("production.constantLocked", level)
                : recipe.LockedText;
            Get<IFloatingTextService>().ShowText(building.Get<InteractableInput>().Point, text);
        }
    }
}
