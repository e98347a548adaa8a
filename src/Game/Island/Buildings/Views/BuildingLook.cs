using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Drawing;

namespace Kestrel.Tidewood.Game.Island.Buildings.Views;

/// <summary>Which models show a building. Empty keys show nothing.</summary>
/// <param name="Around">A scaffold, or the cover that waits to be pulled off.</param>
/// <param name="IsWorking">Its chimney smokes.</param>
readonly record struct BuildingLook(string Model, string Around, bool IsWorking)
{
    public static BuildingLook Of(
        DesignData design, ModelLibrary models, Building building, BuildingState state, RecipeType? recipe)
    {
        var type = building.Type;
        var size = $"{type.XExtend}x{type.YExtend}";
        return state switch
        {
            BuildingState.Construction => new("", Known($"scaffold/{size}"), false),
            BuildingState.Upgrade => new(Dressed(design.Levels.Before(type) ?? type), Known($"scaffold/{size}"), false),
            BuildingState.ConstructionFinished or BuildingState.UpgradeFinished when type.ConstructionTime > 0 =>
                new("", Known($"cover/{size}"), false),
            _ => new(Ripened(recipe is { View: not "" } ? recipe.View : Dressed(type)), "", IsAtWork()),
        };

        string Known(string key) => models.Contains(key) ? key : "";

        string Dressed(BuildingType level) =>
            level.AvailableSkins.Contains(building.Skin) && design.Skins.Find(building.Skin) is { } skin
                ? skin.ViewFor(level.BuildingLevel)
                : level.View;

        // A fountain plays always.
        bool IsAtWork() => (state & BuildingState.RunningProduction) != 0 || design.Levels.Recipes(type.Id).Count == 0;

        // Fields have a look for each stage; all else always looks finished.
        string Ripened(string view) => state switch
        {
            BuildingState.Idle when models.Contains($"{view}/bare") => $"{view}/bare",
            BuildingState.Production when models.Contains($"{view}/half") => $"{view}/half",
            _ => view,
        };
    }
}
