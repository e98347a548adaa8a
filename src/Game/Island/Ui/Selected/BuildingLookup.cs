using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Island.Buildings;
using Kestrel.Tidewood.Game.Island.Selection;

namespace Kestrel.Tidewood.Game.Island.Ui.Selected;

/// <summary>Finds the building that a button acts on.</summary>
static class BuildingLookup
{
    extension(Toolbox tools)
    {
        /// <summary>Null unless the player has exactly one of the group.</summary>
        public Entity? UniqueBuilding(Id<BuildingGroupType> group) =>
            tools.Get<BuildingRecords>().Own.Where(own => own.Get<Building>().Type.BuildingGroupId == group).ToList()
                is [var only] ? only : null;

        /// <summary>The selected building; without one, the only building of the fallback group.</summary>
        public Entity? SelectedBuilding(Id<BuildingGroupType>? fallback = null) =>
            tools.Get<IBuildingSelection>().Selected.Current
            ?? (fallback is { } group ? tools.UniqueBuilding(group) : null);
    }
}
