using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Taps;
using Kestrel.Tidewood.Game.World.Modes;

namespace Kestrel.Tidewood.Game.Island.Selection;

/// <summary>A tap selects a building that has no other answer to it. A second one, or one beside it, ends that.</summary>
[RunsIn(SystemGroup.Reaction)]
sealed class SelectByTapSystem : GameSystem
{
    const BuildingState Selectable = BuildingState.Idle | BuildingState.ConstructionOrUpgrade | BuildingState.Production;

    protected override void OnCreated() => Require<InteractableInput>();

    protected override void Update(float delta)
    {
        var selection = Get<IBuildingSelection>();
        var before = selection.Selected.Current;
        selection.Deselect();
        if (Get<ITidewoodGlobalsService>().ActiveFlags is not (TidewoodFlag.None or TidewoodFlag.Visiting)) return;
        foreach (var building in World.With<InteractableInput>().With<Building>().Without<OpenViewOnTap>())
            if (building != before && building.IsIn(Selectable)) selection.Select(building);
    }
}
