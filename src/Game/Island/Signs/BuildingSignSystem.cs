using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Buildings.Views;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Island.Signs;

/// <summary>Chooses the sign over each building: what is ready, or how long its site still takes.</summary>
[RunsIn(SystemGroup.Views)]
sealed class BuildingSignSystem : GameSystem
{
    const float Gap = .25f;

    Query Buildings => World.With<BuildingView>().With<BuildingState>().Without<MoveSelectionTag>();

    protected override void OnCreated() => Require<BuildingView>();

    protected override void Update(float delta)
    {
        foreach (var building in Buildings.Changed<BuildingState, BuildingParam>())
            building.HangSign(SignFor(building), building.Get<BuildingView>().Height + Gap);
    }

    static UiNode? SignFor(Entity building) =>
        building.IsIn(BuildingState.Collectable) ? new ReadySign(building.Get<ProductionData>().Recipe.Icon)
        : building.IsIn(BuildingState.ConstructionOrUpgrade) ? new TimeSign(building.Get<TimerData>())
        : null;
}
