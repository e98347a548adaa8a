/*
 * Finds out which kind of table suits a building and holds that table as its child.
 * GetBuildingInfoType sorts the level by its design data, and the constructor turns the result
 * into a manager, or into none if there is nothing to show. Without a manager the view is
 * inactive.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Island.Production;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;

public enum BuildingInfoType { None, BuffedByLevel, EffectBuffs, EffectResources, ResearchBuilding }

/// <summary>Chooses the kind of table that suits a building.</summary>
sealed class BuildingLevelInfoView : UiNode
{
    /// <param name="events">An event's building has nothing to tabulate while that isn't running.</param>
    public BuildingLevelInfoView(
        DesignData design, BuildingInfoData data, bool isResearchBuilding, IEventService events)
    {
        var level = design.Buildings[data.BuildingBalancingId];
        var type = GetBuildingInfoType(design, level, isResearchBuilding);
        var hasResearch = design.Researches.Find(new(data.DefaultItemBalancingId)) is not null;
        // A case whose condition fails ends in the last arm. A building whose recipes are out of
        // season thus gets no table, and since its type isn't None, nothing is logged either.
        ABuildingInfoManager? manager = type switch
        {
            BuildingInfoType.BuffedByLevel when level.IsProductionBuilding(design, events) =>
                new BuffedByLevelBuildingInfoManager(data),
            BuildingInfoType.EffectBuffs => new EffectBuffsBuildingInfoManager(data),
            BuildingInfoType.EffectResources => new EffectResourcesBuildingInfoManager(data),
            // Without a research to look up, the research building has nothing to tabulate.
            BuildingInfoType.ResearchBuilding when hasResearch => new ResearchBuildingInfoManager(data),
            _ => null,
        };
        Active = manager is not null;
        if (manager is not null) Add(manager);
        else if (type == BuildingInfoType.None)
            Log.Error<BuildingLevelInfoView>($"No BuildingInfoType found for building id {level.Id.Value}");
    }

    /// <summary>
    /// The first test that holds decides, so their order matters: a level with both recipes and
    /// visible buffs gets the recipe table, and a research building gets its own only if it has no
    /// recipes, visible buffs or resources.
    /// </summary>
    public static BuildingInfoType GetBuildingInfoType(
        DesignData design, BuildingType level, bool isResearchBuilding) =>
        design.Levels.Recipes(level.Id).Count > 0 ? BuildingInfoType.BuffedByLevel
        : DoesBuildingHaveBuffsToShow(design, level) ? BuildingInfoType.EffectBuffs
        : level.FinishStates.Effects.EffectResources.Count > 0 ? BuildingInfoType.EffectResources
        : isResearchBuilding ? BuildingInfoType.ResearchBuilding
        : BuildingInfoType.None;

    /// <summary>
    /// Counts only what VisibleBuffs returns, so a level whose buffs it leaves out goes on to the
    /// test for resources.
    /// </summary>
    static bool DoesBuildingHaveBuffsToShow(DesignData design, BuildingType level) =>
        design.VisibleBuffs(level.FinishStates.Effects).Any();
}
