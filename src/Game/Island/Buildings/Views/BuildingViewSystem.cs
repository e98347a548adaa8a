/*
 * Keeps each BuildingView in step with its entity. A new view first gets a request to jump to the
 * present progress, then changes of the building or its state choose the look, and changes of the
 * rotation turn the view. Show also sets the product template that
 * AnimationTimelineBridgeObjectSpawnerSystem passes on. Models that the library lacks are replaced
 * before the view sees them.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.World;

namespace Kestrel.Tidewood.Game.Island.Buildings.Views;

/// <summary>Gives each building the model for what it is and does, and a placeholder if that is missing.</summary>
[RunsIn(SystemGroup.Views, Place.First)]
[RunsAfter<SceneObjectSpawnSystem>]
sealed class BuildingViewSystem : GameSystem
{
    readonly HashSet<string> missing = [];

    Query Shown => World.With<BuildingView>().With<Building>();

    protected override void OnCreated()
    {
        Require(Shown);
        // Offers the placeholder of the building's size first and the general fallback second.
        Get<GameSystems>().Find<SceneObjectSpawnSystem>()!.Substitutes = entity =>
            [PlaceholderFor(entity), Get<ITemplateAssetReferenceService>().FallbackBuildingReference];
    }

    protected override void Update(float delta)
    {
        foreach (var building in Shown.Changed<BuildingView>()) JumpToPresent(building);
        foreach (var building in Shown.Changed<Building, BuildingState>()) Show(building);
        foreach (var building in Shown.With<WorldRotation>().Changed<WorldRotation>())
            building.Get<BuildingView>().Turn(building.Get<WorldRotation>());
    }

    /// <summary>A new view doesn't act out how its building came to be where it is.</summary>
    void JumpToPresent(Entity building)
    {
        var now = Get<ITimeService>().CurrentUtcTimestampDouble;
        // With 25 of 100 seconds left this is 1 - .25 = .75. Without a timer the state counts as
        // complete.
        var progress = building.TryGet<TimerData>(out var timer)
            ? 1 - (timer.EndTimestamp - now) / timer.DurationInSeconds
            : 1;
        // While this request is on the entity, AnimationTimelineBridgeSystem skips it, so the
        // animation doesn't play on towards the state as well.
        building.Set(new AnimationTimelineForceProgress(
            ForceMode.RandomProgressInNewStateIfNotManualUpdatedOtherwiseProgressInNewState, progress));
    }

    void Show(Entity building)
    {
        building.TryGet<BuildingState>(out var state);
        var recipe = building.TryGet<ProductionData>(out var production) ? production.Recipe : null;
        var look = BuildingLook.Of(Get<IBalancingDataService>().Current, building.Get<Building>(), state, recipe);
        // BuildingModel needs its models in the library, so this has to come before view.Show. A
        // missing product is simply left out, as the building can be shown without it.
        if (IsMissing(look.Model)) look = look with { Model = PlaceholderFor(building) };
        if (look.Product != "" && IsMissing(look.Product)) look = look with { Product = "" };
        var view = building.Get<BuildingView>();
        view.Show(look, building.Get<Building>().Type);
        // Grows depends on the model just shown, so this must follow view.Show. A model with
        // growth stages already shows the progress and gets no pile.
        var pilesUp = recipe is { RecipeObjectSpawnMethod: SpawnMethod.InPlace, HasConstantProduction: false }
            && !view.Model.Grows;
        var product = recipe?.AnimationObject is { Length: > 0 } own ? own : "product/crate";
        // Set even when empty, so that the template of an earlier recipe doesn't remain.
        building.Set(new ProductionAnimationObjectAssetReference(pilesUp ? product : ""));
    }

    bool IsMissing(string model)
    {
        if (Get<ModelLibrary>().Contains(model)) return false;
        // Add is true only the first time, so each missing model is logged once, however often its
        // building changes.
        if (missing.Add(model)) Log.Error<BuildingViewSystem>($"There is no model \"{model}\".");
        return true;
    }

    /// <summary>
    /// An entity without a Building has no size to go by and gets the general fallback.
    /// </summary>
    string PlaceholderFor(Entity entity) => entity.TryGet<Building>(out var building)
        ? Get<ITemplateAssetReferenceService>()
            .GetPlaceholderBuildingDefinitionBySize(building.Type.XExtend, building.Type.YExtend)
        : Get<ITemplateAssetReferenceService>().FallbackBuildingReference;
}
