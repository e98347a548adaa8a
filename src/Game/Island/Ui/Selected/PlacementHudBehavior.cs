/*
 * Builds a HintPlate for the previewed building once, on creation, and adds a row of costs below
 * the hint when the source is Construct.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Placing;

namespace Kestrel.Tidewood.Game.Island.Ui.Selected;

/// <summary>Tells how to set down the preview building, and what that costs.</summary>
sealed class PlacementHudBehavior(BuildingType building, PlaceBuildingType source) : UiNode
{
    protected override void OnCreated()
    {
        // The lock is read once here, so a plate already shown keeps its hint.
        var hint = Get<EditModeLock>().IsUnlocked ? "placing.hint" : "placing.hint.locked";
        var plate = Add(new HintPlate(Get<IBalancingDataService>().Current.NameKey(building), hint));
        // For a source other than Construct, the plate stays at name and hint.
        if (source != PlaceBuildingType.Construct) return;
        plate.Lines.Add(new Row
        {
            Spacing = 24, Gather = Align.Center,
            Children = [.. building.ConstructionStates.Costs.Select(cost => new ItemRequirementDisplay(cost, 78))],
        });
    }
}
