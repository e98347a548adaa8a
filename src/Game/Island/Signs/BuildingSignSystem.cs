using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Buildings.Views;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Signs;

/// <summary>
/// Chooses the sign over each building: what is ready, or how long its site still takes. None is in the way while the
/// player looks for a place to build.
/// </summary>
[RunsIn(SystemGroup.Views)]
sealed class BuildingSignSystem : GameSystem
{
    const float Gap = .25f;

    bool wasPlacing;

    Query Buildings => World.With<BuildingView>().With<BuildingState>().Without<MoveSelectionTag>();

    protected override void OnCreated() => Require<BuildingView>();

    protected override void Update(float delta)
    {
        var isPlacing = Get<ITidewoodGlobalsService>().IsAnySet(TidewoodFlag.PlacementMode | TidewoodFlag.EditMode);
        var affected = isPlacing == wasPlacing
            ? Buildings.Changed<BuildingState, ProductionData>() : Buildings.GetEnumerator();
        foreach (var building in affected)
            building.HangSign(isPlacing ? null : SignFor(building), building.Get<BuildingView>().Height + Gap);
        wasPlacing = isPlacing;
    }

    static UiNode? SignFor(Entity building) =>
        building.IsIn(BuildingState.Collectable) ? ReadySignFor(building)
        : building.IsIn(BuildingState.ConstructionOrUpgrade) ? new TimeSign(building.Get<TimerData>())
        : null;

    /// <summary>The same one while goods pile up, so that it bobs on.</summary>
    static ReadySign ReadySignFor(Entity building)
    {
        var (recipe, _, ready) = building.Get<ProductionData>();
        var sign = building.TryGet<WorldSign>(out var now) && now.Node is ReadySign known ? known : new(recipe.Icon);
        sign.Share = recipe.HasConstantProduction ? (float)ready / recipe.MaxStackSize : null;
        return sign;
    }
}
