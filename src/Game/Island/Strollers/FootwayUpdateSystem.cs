/*
 * Keeps Footways in step with the viewed ground and what stands on it. It remembers the ground and
 * building count of the last survey and surveys again only when these or the buildings' components
 * have changed. It runs first in its group, so that the stroller systems work with the new map.
 */
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Grounds;

namespace Kestrel.Tidewood.Game.Island.Strollers;

/// <summary>
/// Finds the footways of the viewed island anew when its buildings or its land change. People walk only there.
/// </summary>
[RunsIn(SystemGroup.Simulation, Place.First)]
sealed class FootwayUpdateSystem : GameSystem
{
    BuildingGround? known;
    int count;

    Query Standing => World.With<Building>().With<GridTransform>().Without<MoveSelectionTag>();

    protected override void OnCreated() => Require(Standing);

    protected override void Update(float delta)
    {
        var grounds = Get<IBuildingGroundService>();
        var ground = grounds.Shown(grounds.ViewedGround.Current).Current;
        // Strollers hold tiles of the ground they were made for, which mean nothing in another
        // place.
        if (known is not null && !ground.IsSamePlaceAs(known))
            foreach (var stroller in World.With<Stroller>()) stroller.Destroy();
        if (ground == known && Standing.Count == count
            && !Standing.HasChanged<GridTransform>() && !Standing.HasChanged<Building>()) return;
        known = ground;
        count = Standing.Count;
        Get<Footways>().Survey(ground, Standing);
    }
}
