using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Buildings.Views;
using Kestrel.Tidewood.Game.Ui.Elements;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Signs;

/// <summary>Chooses the sign over each building: what is ready or finished, or how long its site still takes.</summary>
[RunsIn(SystemGroup.Views)]
sealed class BuildingSignSystem : GameSystem
{
    /// <summary>
    /// The share of a building's height where the tip of a bubble ends: it lies on its own roof rather than on what
    /// stands behind.
    /// </summary>
    const float BubbleHeight = .75f;

    bool wasPlacing;

    Query Buildings =>
        World.With<BuildingView>().With<BuildingState>().Without<MoveSelectionTag>().Or<OtherPlayerOwnedTag>();

    protected override void OnCreated() => Require<BuildingView>();

    protected override void Update(float delta)
    {
        var isPlacing = Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.PlacementMode | TidewoodFlag.EditMode);
        // A building that was moved gets its sign back.
        var affected = isPlacing == wasPlacing
            ? Buildings.Changed<BuildingState, ProductionData>() : Buildings.GetEnumerator();
        foreach (var building in affected)
        {
            var sign = SignFor(building);
            var height = building.Get<BuildingView>().Height * (sign is ReadySign ? BubbleHeight : 1);
            building.HangSign(sign, height, isInFront: sign is TimeSign);
            if (sign is TimeSign time) building.Set(new TimerLocalizerView(time.Text));
            else building.Remove<TimerLocalizerView>();
        }
        wasPlacing = isPlacing;
    }

    UiNode? SignFor(Entity building) =>
        building.IsIn(BuildingState.Collectable) ? ReadySignFor(building)
        : building.IsIn(BuildingState.ConstructionOrUpgrade) ? new TimeSign(building.Get<TimerData>())
        : building.IsIn(BuildingState.ConstructionOrUpgradeFinished) ? UnveilSignFor(building)
        : building.TryGet<ProductionData>(out var earning) && earning.Recipe.HasConstantProduction
            ? ReadySignFor(building)
        : null;

    /// <summary>Shows the building, since its icon may be that of its harvest.</summary>
    static ReadySign UnveilSignFor(Entity building)
    {
        var type = building.Get<Building>().Type;
        var model = new BuildingModelLoader { Width = 90, Height = 90 };
        model.LoadBuildingModel(building);
        return new(type.ConstructionIndicator == "" ? model : new IconView(type.ConstructionIndicator, 72))
        {
            AsksForClick = true, Components = [new UiElementRegisterer(UiElementType.ConstructionDoneIndicator)],
        };
    }

    /// <summary>The same one while goods pile up, so that it bobs on.</summary>
    static ReadySign ReadySignFor(Entity building)
    {
        var (recipe, _, ready) = building.Get<ProductionData>();
        var sign = building.TryGet<WorldSign>(out var now) && now.Node is ReadySign known && known.Icon == recipe.Icon
            ? known
            : new(recipe.Icon) { Components = [new UiElementRegisterer(UiElementType.ProductionIndicator)] };
        sign.Share = recipe.HasConstantProduction ? (float)ready / recipe.MaxStackSize : null;
        return sign;
    }
}
