using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Entities.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.World.SeamlessZoom;

namespace Kestrel.Tidewood.Game.Island.Overview;

/// <summary>Higher ones are laid out first on the map; -1 shrinks away where it stands.</summary>
readonly record struct ZoomPriority(int Value);

/// <summary>How many buildings of its type the map keeps; -1 for any number.</summary>
readonly record struct ZoomMaxAmount(int Value);

/// <summary>Lets every building take part in the seamless zoom, as its group says.</summary>
[RunsIn(SystemGroup.Sync)]
sealed class BuildingZoomSetupSystem : GameSystem
{
    Query New => World.With<Building>().With<WorldPosition>().Without<SeamlessZoomInput>().Without<MoveSelectionTag>();

    protected override void OnCreated() => Require(New);

    protected override void Update(float delta)
    {
        foreach (var building in New)
        {
            var type = building.Get<Building>().Type;
            var group = Get<IBalancingDataService>().Current.BuildingGroups[type.BuildingGroupId];
            var finalScale = type.IsOutskirtBuilding ? (float)group.OutskirtBuildingSeamlessZoomScale : 1;
            building.Set(SeamlessZoomInput.InPlace(building.Get<WorldPosition>().Value, finalScale))
                .Set<WorldScale>().Set<DisableOnZeroScaleTag>();
            if (type.IsOutskirtBuilding) continue;
            building.Set(new ZoomPriority(group.SeamlessZoomPriority ?? PriorityOf(group.Category)));
            building.Set(new ZoomMaxAmount(group.SeamlessZoomMaxAmount ?? -1));
        }
    }

    static int PriorityOf(BuildingCategory category) => category switch
    {
        BuildingCategory.Town => 30,
        BuildingCategory.Production => 20,
        BuildingCategory.Homes => 10,
        _ => -1,
    };
}
