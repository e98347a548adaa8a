/*
 * Shows a building's name, description and facts in a framed sheet. The texts come from the
 * current balancing data, read once when the dialog is created.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Ui.Upgrades;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui;

/// <summary>Tells what a building is and does.</summary>
sealed class BuildingInfoDialog(BuildingType building) : View<bool>
{
    protected override void OnCreated()
    {
        var design = Get<IBalancingDataService>().Current;
        var sheet = new BuildingSheet(building);
        sheet.Add(new Localizer(design.DescriptionKey(building)));
        // There is no next level to compare with here. The sheet draws a fact without a Next as a
        // single value, with no arrow.
        foreach (var fact in LevelChange.Between(design, building, next: null)) sheet.Add(fact);
        Add(new DialogFrame
        {
            Width = 1230, Icon = "book", Title = new Localizer(design.NameKey(building)), Children = [sheet],
        });
    }
}
