using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;

namespace Kestrel.Tidewood.Game.Island.Buildings.Views;

/// <summary>What moves a building's model.</summary>
enum BuildingWork
{
    /// <summary>It is always in motion and fully grown, like a fountain.</summary>
    None,

    /// <summary>It works by itself, like a house: only its smoke stops.</summary>
    Constant,

    /// <summary>It works when the player starts it: machines, smoke and crops follow the production.</summary>
    OnDemand,
}

/// <summary>Which model shows a building, and how that is animated.</summary>
/// <param name="IsWaiting">It could work, but has nothing to do.</param>
readonly record struct BuildingLook(string Model, BuildingWork Work, bool IsWaiting = false)
{
    /// <summary>The model of what it is making, shown in addition to its own; empty for none.</summary>
    public string Product { get; init; } = "";

    public static BuildingLook Of(DesignData design, Building building, BuildingState state, RecipeType? recipe)
    {
        var type = building.Type;
        var recipes = design.Levels.Recipes(type.Id);
        var work = state == BuildingState.None || recipes.Count == 0 ? BuildingWork.None
            : recipes.All(offered => offered.HasConstantProduction) ? BuildingWork.Constant
            : BuildingWork.OnDemand;
        return state switch
        {
            BuildingState.Construction when SiteOf(design, building) is { ConstructionSite: not "" } site =>
                new(site.ConstructionSite, BuildingWork.None),
            BuildingState.Upgrade => new(Skinned(design.Levels.Before(type) ?? type), work),
            _ => new(Skinned(type), work, IsWaiting: state == BuildingState.Idle && work == BuildingWork.OnDemand)
            {
                Product = recipe is { RecipeObjectSpawnMethod: SpawnMethod.Additional } ? recipe.View : "",
            },
        };

        string Skinned(BuildingType level) =>
            level.AvailableSkins.Contains(building.Skin) && design.Skins.Find(building.Skin) is { } skin
                ? skin.GetTemplateReferenceForLevel(level.BuildingLevel)
                : level.View;
    }

    public static GenericBuildingDefinition? SiteOf(DesignData design, Building building) =>
        GenericBuildingDefinition.TryGetReferencesBySize(design.BuildingGrounds[building.Ground], building.Type);
}
