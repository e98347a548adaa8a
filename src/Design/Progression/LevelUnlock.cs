using Kestrel.Tidewood.Design.Island;

namespace Kestrel.Tidewood.Design.Progression;

public enum LevelUnlockKind { Feature, Building, Recipe, Expansion, Reward }

/// <summary>Something that a new player level brings, as the level-up dialog lists it.</summary>
/// <param name="Kind">In the order of the list.</param>
/// <param name="NameKey">The text that names it.</param>
/// <param name="Icon">Its picture; buildings show their model instead.</param>
/// <param name="Amount">How many of a reward, or how many more of a building may be built.</param>
/// <param name="IsNew">The player couldn't have it before.</param>
public sealed record LevelUnlock(LevelUnlockKind Kind, string NameKey, string Icon, long Amount = 1, bool IsNew = true)
{
    public Id<BuildingType>? Building { get; init; }
    public Id<RecipeType>? Recipe { get; init; }
    public ItemId? Item { get; init; }
}

/// <summary>Found in the requirements of everything else, so that no list needs to be kept.</summary>
public static class LevelUnlocks
{
    public static IReadOnlyList<LevelUnlock> UnlocksAt(this DesignData design, int level) =>
    [
        .. from feature in design.FeatureUnlocks
           where !feature.DoNotShowInLevelUpDialog && LevelOf(feature.Requirements) == level
           select new LevelUnlock(LevelUnlockKind.Feature, feature.NameKey(), feature.Icon),
        .. design.BuildingGroups.SelectMany(group => Buildings(design, group, level)),
        .. from recipe in design.Recipes
           where !recipe.DoNotShowInLevelUpDialog && LevelOf(design, recipe) == level
           select new LevelUnlock(LevelUnlockKind.Recipe, recipe.NameKey(), recipe.Icon) { Recipe = recipe.Id },
        .. from ground in design.BuildingGrounds
           let count = ground.Expansion.Count(expansion => expansion.Requirements.Any(one => LevelOf(one) == level))
           where count > 0
           select new LevelUnlock(LevelUnlockKind.Expansion, ground.NameKey(), ground.Icon, count),
        .. from reward in design.PlayerLevels.Find(new Id<PlayerLevelType>(level))?.Rewards ?? []
           let item = design.Items[reward.Item]
           select new LevelUnlock(LevelUnlockKind.Reward, design.NameKey(item), design.IconOf(item), reward.Amount)
           {
               IsNew = false,
               Item = reward.Item,
           },
    ];

    /// <summary>A new building, a new level of it, or room for more of the same.</summary>
    static IEnumerable<LevelUnlock> Buildings(DesignData design, BuildingGroupType group, int level)
    {
        var more = (group.MaxAmountAt(level) ?? 0) - (group.MaxAmountAt(level - 1) ?? 0);
        foreach (var building in design.Levels.Of(group.Id).Where(building => !building.DoNotShowInLevelUpDialog))
        {
            var (opensAt, isFirst) = (LevelOf(building.ConstructionStates.Requirements), building.BuildingLevel == 1);
            if (opensAt == level || (isFirst && opensAt < level && more > 0))
                yield return new(LevelUnlockKind.Building, group.NameKey(), group.Icon)
                {
                    Amount = isFirst ? Math.Max(1, more) : 1,
                    IsNew = opensAt == level,
                    Building = building.Id,
                };
        }
    }

    static int LevelOf(Requirements? requirements) => requirements?.MinPlayerLevel ?? 1;

    /// <summary>A recipe also waits for the building that makes it.</summary>
    static int LevelOf(DesignData design, RecipeType recipe) => design.Levels.Of(recipe.BuildingGroupId)
        .Where(building => building.BuildingLevel <= recipe.MinBuildingLevel)
        .Select(building => LevelOf(building.ConstructionStates.Requirements))
        .Append(LevelOf(recipe.Requirements)).Max();
}
