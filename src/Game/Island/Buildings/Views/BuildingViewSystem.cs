using Kestrel.Tidewood.Engine.Drawing;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Island.Buildings.Views;

/// <summary>Lets buildings look like what they are and do.</summary>
[RunsIn(SystemGroup.Views, Place.First)]
[RunsAfter<SceneObjectSpawnSystem>]
sealed class BuildingViewSystem : GameSystem
{
    Query Shown => World.With<BuildingView>().With<Building>();

    protected override void OnCreated() => Require(Shown);

    protected override void Update(float delta)
    {
        foreach (var building in Shown.Changed<Building, BuildingState>()) Show(building);
    }

    void Show(Entity building)
    {
        building.TryGet<BuildingState>(out var state);
        building.TryGet<ProductionData>(out var production);
        building.Get<BuildingView>().Show(BuildingLook.Of(
            Get<IBalancingDataService>().Current, Get<ModelLibrary>(),
            building.Get<Building>(), state, production.Recipe));
    }
}
