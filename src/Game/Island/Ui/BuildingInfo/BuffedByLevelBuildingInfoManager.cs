using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Data.Inventories;
using Kestrel.Tidewood.Game.Events;
using Kestrel.Tidewood.Game.Progression.Buffs;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Island.Ui.BuildingInfo;

/// <summary>What one recipe costs, takes and yields at each level, with the buffs of this very building.</summary>
sealed class BuffedByLevelBuildingInfoManager(BuildingInfoData data) : ABuildingInfoManager(data)
{
    protected override void SetContent()
    {
        var recipes = Design.Levels.Recipes(SelectedLevel.Id).Where(IsInSeason).ToList();
        if (recipes is [])
        {
            Log.Error<BuffedByLevelBuildingInfoManager>($"No recipe ids set for building id {SelectedLevel.Id.Value}");
            return;
        }
        var chooser = Add(new BuildingInfoChooser());
        var first = recipes.FindIndex(recipe => recipe.Id.Value == Data.DefaultItemBalancingId);
        chooser.Setup(recipes.Count, first, index => UpdateTableInfo(chooser, recipes[index]));
    }

    bool IsInSeason(RecipeType recipe) =>
        recipe.RelatedEvent is not { } related || Get<IEventService>().TryGetActiveEventByBalancingId(related, out _);

    void UpdateTableInfo(BuildingInfoChooser chooser, RecipeType recipe)
    {
        chooser.Show(recipe.Icon, TitleOf(recipe), isLocked: !recipe.Requirements.AreMet(Get<IPlayerFacts>()));
        DynamicResourceView[] columns =
        [
            .. recipe.Cost.Select(cost => DynamicResourceView.Of(Design, cost.Item)),
            new("time", null, CreateText("buildingInfo.time")),
            .. recipe.RewardFor(SelectedLevel).Select(reward => DynamicResourceView.Of(Design, reward.Item)),
        ];
        SetScroller(columns, LevelRows(level => Cells(level, recipe.Id)));
    }

    /// <summary>None for the levels below the one that learns the recipe.</summary>
    IEnumerable<LocalizerParams> Cells(BuildingType level, Id<RecipeType> id)
    {
        if (Design.Levels.Recipe(level.Id, id) is not { } recipe) return [];
        var happiness = Design.BuildingGrounds.Find(Data.BuildingGroundId) is { } ground
            ? Get<IPlayerInventoryService>().Amount(ground.Happiness)
            : 0;
        var site = new BuildingSite(level, Data.BuildingGroundId, happiness) { BuildingId = Data.BuildingServerId };
        var buffs = Get<IBuffService>().Active.Current;
        return
        [
            .. from cost in recipe.Cost
               let amount = BuffedValue.Rounded(BuffQuery.ForSpecificBuildingProductionCost(site, cost), buffs)
               select BuildingInfoTableItemData.AmountText(-Math.Abs(amount)),
            recipe.ProductionTime == 0
                ? CreateText("production.instant")
                : CreateDurationDigits(recipe.ProductionTime, maxPrecision: 3, minPrecision: 3),
            .. from reward in recipe.RewardFor(level)
               let amount = BuffedValue.Rounded(BuffQuery.ForSpecificBuildingProductionRewards(site, reward), buffs)
               select BuildingInfoTableItemData.AmountText(amount),
        ];
    }

    /// <summary>The variants of a recipe are told apart by their category.</summary>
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
