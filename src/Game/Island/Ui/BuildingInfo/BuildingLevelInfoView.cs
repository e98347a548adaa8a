using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;

public enum BuildingInfoType { None, BuffedByLevel, EffectBuffs, EffectResources, ResearchBuilding }

/// <summary>Chooses the kind of table that suits a building.</summary>
sealed class BuildingLevelInfoView : UiNode
{
    public BuildingLevelInfoView(DesignData design, BuildingInfoData data, bool isResearchBuilding)
    {
        var level = design.Buildings[data.BuildingBalancingId];
        ABuildingInfoManager? manager = GetBuildingInfoType(design, level, isResearchBuilding) switch
        {
            BuildingInfoType.BuffedByLevel => new BuffedByLevelBuildingInfoManager(data),
            BuildingInfoType.EffectBuffs => new EffectBuffsBuildingInfoManager(data),
            BuildingInfoType.EffectResources => new EffectResourcesBuildingInfoManager(data),
            BuildingInfoType.ResearchBuilding => new ResearchBuildingInfoManager(data),
            _ => null,
        };
        Active = manager is not null;
        if (manager is null)
            Log.Error<BuildingLevelInfoView>($"No BuildingInfoType found for building id {level.Id.Value}");
        else Add(manager);
    }

    public static BuildingInfoType GetBuildingInfoType(
        DesignData design, BuildingType level, bool isResearchBuilding) =>
        design.Levels.Recipes(level.Id).Count > 0 ? BuildingInfoType.BuffedByLevel
        : DoesBuildingHaveBuffsToShow(design, level) ? BuildingInfoType.EffectBuffs
        : level.FinishStates.Effects.EffectResources.Count > 0 ? BuildingInfoType.EffectResources
        : isResearchBuilding ? BuildingInfoType.ResearchBuilding
        : BuildingInfoType.None;

    static bool DoesBuildingHaveBuffsToShow(DesignData design, BuildingType level) =>
        design.VisibleBuffs(level.FinishStates.Effects).Any();
}
