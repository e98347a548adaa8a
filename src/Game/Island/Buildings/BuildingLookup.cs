using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Entities;
using Kestrel.Tidewood.Game.Data.Checks;
using Kestrel.Tidewood.Game.Island.Selection;

namespace Kestrel.Tidewood.Game.Island.Buildings;

/// <summary>Questions that buttons and conditions ask about the building that they act on.</summary>
static class BuildingLookup
{
    extension(Toolbox tools)
    {
        /// <summary>False unless the player has exactly one of the group.</summary>
        public bool TryGetUniqueBuildingEntity(Id<BuildingGroupType> group, out Entity building)
        {
            var own = tools.Get<BuildingRecords>().Own;
            building = own.Where(each => each.Get<Building>().Type.BuildingGroupId == group).ToList() is [var only]
                ? only
                : default;
            return building.Exists;
        }

        /// <summary>The selected building; without one, the only building of the fallback group.</summary>
        public bool TryGetSelectedBuildingEntity(Id<BuildingGroupType>? fallback, out Entity building)
        {
            building = tools.Get<IBuildingSelection>().Selected.Current ?? default;
            return building.Exists || (fallback is { } group && tools.TryGetUniqueBuildingEntity(group, out building));
        }

        /// <summary>Whether nothing but costs and builders stands in the way.</summary>
        public async Task<bool> IsBuildingUpgradableAsync(Entity building) =>
            !building.IsBuildingUnderConstruction
            && (!building.IsIn(BuildingState.RunningProduction) || building.IsInConstantProduction())
            && await tools.Get<IRequirementService>().Buildings
                .UpgradeRequirementCheck(building.Get<Building>().Type.Id)
                .WithoutCostCheck().WithoutMissingResourcesDialog().WithoutBuildSlotCheck().IsMetAsync();
    }
}
