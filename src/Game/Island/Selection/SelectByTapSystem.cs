using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Selection;

/// <summary>A tap selects a building that has no other answer to it. The next tap, wherever it is, ends that.</summary>
[RunsIn(SystemGroup.Reaction)]
sealed class SelectByTapSystem : GameSystem
{
    protected override void OnCreated() => Require<Tapped>();

    protected override void Update(float delta)
    {
        var (modes, selection) = (Get<ITidewoodGlobalsService>().ActiveFlags, Get<IBuildingSelection>());
        if (selection.Selected.Current is not null) selection.Deselect();
        else if (modes is TidewoodFlag.None or TidewoodFlag.Visiting)
            foreach (var building in World.With<Tapped>().With<Building>().Without<OpenViewOnTap>())
                if (building.IsIn(BuildingState.Idle | BuildingState.ConstructionOrUpgrade | BuildingState.Production))
                    selection.Select(building);
    }
}
