/*
 * Shows one recipe at a time in a table of the building's levels. SetContent collects the standing
 * level's recipes that are in season and gives their number to a chooser, which calls back with an
 * index at once and again after each press of an arrow. Each callback runs UpdateTableInfo, which
 * fills the chooser's caption, the header and the rows for that recipe.
 */
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Island.Production;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;

/// <summary>What one recipe costs, takes and yields at each level. The arrows step through the recipes.</summary>
sealed class BuffedByLevelBuildingInfoManager(BuildingInfoData data)
    : ABuildingInfoManager(data, () => new BuffedByLevelBuildingInfoTableItemView())
{
    protected override ABuildingInfoTableHeader CreateHeader() =>
        new BuffedByLevelBuildingInfoTableHeader(SelectedLevel) { Design = Design };

    protected override void SetContent()
    {
        var events = Get<IEventService>();
        var recipes = Design.Levels.Recipes(SelectedLevel.Id).Where(recipe => recipe.IsInSeason(events)).ToList();
        // Leaves before a chooser exists, so no callback runs and neither the header nor the rows
        // are filled.
        if (recipes is [])
        {
            Log.Error<BuffedByLevelBuildingInfoManager>($"No recipe ids set for building id {SelectedLevel.Id.Value}");
            return;
        }
        var chooser = Add(new BuildingInfoChooser());
        // Gives -1 also when the building is making a recipe that is out of season by now, since
        // the list no longer has it.
        var first = recipes.FindIndex(recipe => recipe.Id.Value == Data.DefaultItemBalancingId);
        chooser.Setup(recipes.Count, first, index => UpdateTableInfo(chooser, recipes[index]));
    }

    void UpdateTableInfo(BuildingInfoChooser chooser, RecipeType recipe)
    {
        // A locked recipe is only marked as such; its table is filled like the others.
        chooser.Show(recipe.Icon, TitleOf(recipe), isLocked: !recipe.Requirements.AreMet(Get<IPlayerFacts>()));
        // Must come before SetScroller, which copies the ids into each row's data.
        BalancingIds = [recipe.Id.Value];
        Header.SetupInfo(BalancingIds);
        SetScroller();
    }

    static LocalizerParams TitleOf(RecipeType recipe)
    {
        var name = CreateText(recipe.NameKey());
        if (!recipe.UseRecipeCategoryWhenShowingName) return name;
        return recipe.RecipeCategory switch
        {
            RecipeCategory.Fine => CreateText("buildingInfo.recipe", name, CreateText("buildingInfo.fine")),
            RecipeCategory.Instant => CreateText("buildingInfo.recipe", name, CreateText("production.instant")),
            _ => name,
        };
    }
}
