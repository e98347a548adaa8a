/*
 * Shows a plate at the lower edge with the name of the building in hand, a hint and one display
 * for each cost. It is all built once in OnCreated, so another building type needs a new bar,
 * which ModeBar makes when the type in hand changes.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Painting;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Data.Displays;
using Kestrel.Tidewood.Game.Island.Placing;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.Selected;

/// <summary>Tells how to set down the building in the player's hand, and what that costs.</summary>
sealed class PlacementBar(BuildingType building) : UiNode
{
    protected override void OnCreated()
    {
        var name = Get<IBalancingDataService>().Current.NameKey(building);
        var row = new Row { Spacing = 24 };
        row.Add(new Column
        {
            AlignY = Align.Center,
            Children =
            [
                new Localizer(name) { Style = TextStyles.Heading },
                new Localizer("placing.hint") { Style = TextStyles.Soft },
            ],
        });
        // The costs come from the placement service, not from the building type, and are read just
        // this once.
        foreach (var cost in Get<IBuildingPlacement>().Costs) row.Add(new ItemRequirementDisplay(cost));
        Add(new Panel
        {
            Style = Plates.Dialog, AlignX = Align.Center, AlignY = Align.End, Padding = new(36, 15), Children = [row],
        });
    }
}
