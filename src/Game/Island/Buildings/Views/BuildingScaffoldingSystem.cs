/*
 * Follows the changes of BuildingState and tells the BuildingView which extra model stands around
 * the building. The model comes from the site definition that BuildingLook.SiteOf finds for the
 * building's ground and type.
 */
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Core;

namespace Kestrel.Tidewood.Game.Island.Buildings.Views;

/// <summary>Puts a scaffold around what is being built, and a ribbon around what waits to be unveiled.</summary>
[RunsIn(SystemGroup.Views, Place.First)]
[RunsAfter<BuildingViewSystem>]
sealed class BuildingScaffoldingSystem : GameSystem
{
    Query Shown => World.With<BuildingView>().With<Building>().With<BuildingState>();

    protected override void OnCreated() => Require(Shown);

    protected override void Update(float delta)
    {
        foreach (var entity in Shown.Changed<BuildingState>())
        {
            var view = entity.Get<BuildingView>();
            var building = entity.Get<Building>();
            if (!entity.IsIn(BuildingState.ConstructionOrUpgradeFinishedOrNot))
            {
                // This is reached on each change to another state, with or without a scaffold; the
                // view ignores it if there is none. On another player's building it goes without
                // the celebration.
                view.RemoveScaffold(isImmediate: entity.Has<OtherPlayerOwnedTag>());
                continue;
            }
            var definition = BuildingLook.SiteOf(Get<IBalancingDataService>().Current, building);
            var isFinished = entity.IsIn(BuildingState.ConstructionOrUpgradeFinished);
            // Without a definition this passes an empty name, which clears the scaffold.
            view.ShowScaffold((isFinished ? definition?.Present : definition?.Scaffold) ?? "");
        }
    }
}
