using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;

namespace Kestrel.Tidewood.Game.Island.Ui.Selected;

/// <summary>Tells how to move the lifted building, and offers to put it away or demolish it instead.</summary>
sealed class EditModeHud(Entity building) : Column
{
    protected override void OnCreated()
    {
        var name = Get<IBalancingDataService>().Current.NameKey(building.Get<Building>().Type);
        AlignY = Align.End;
        Spacing = 18;
        var buttons = Get<BuildingHudParts>().Create(BuildingHudPlace.EditMode, building);
        Add(new Row { Spacing = 18, Children = [.. buttons] });
        Add(new HintPlate(name, "editMode.hint"));
    }
}
