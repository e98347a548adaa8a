using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.Selected;

/// <summary>The name of a building's group, and its level.</summary>
sealed class BuildingTitle(Entity building) : Row
{
    protected override void OnCreated()
    {
        var type = building.Get<Building>().Type;
        var name = LocalizerParams.CreateText(Get<IBalancingDataService>().Current.NameKey(type));
        // Until it is unveiled, an upgraded building still counts as what it was.
        var isInConstruction = building.IsIn(BuildingState.ConstructionOrUpgradeFinishedOrNot);
        var level = isInConstruction ? Math.Max(1, type.BuildingLevel - 1) : type.BuildingLevel;
        Add(new Localizer("building.title", name, level));
    }
}
