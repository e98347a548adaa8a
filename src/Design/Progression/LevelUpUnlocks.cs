/*
 * Works out what one level of the player or of an island brings, by comparing that level with the
 * requirements of features, buildings, recipes and expansions. Both GetLevelUpUnlockData overloads
 * build a Search; they differ in how a requirement becomes a level, where the rewards come from
 * and whether building limits count. Find joins the groups of entries, working out recipes first
 * because they may absorb a reward. GetAllUnlockData repeats the island search for each level,
 * lazily, so enumerating it again scans the design again.
 */
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Quests;

namespace Kestrel.Tidewood.Design.Progression;

/// <summary>What a level brings is found in the requirements of everything else, so that no list is kept.</summary>
public static class LevelUpUnlocks
{
    /// <summary>For a level of the player.</summary>
    public static IReadOnlyList<LevelUpUnlockData> GetLevelUpUnlockData(this DesignData design, int level) =>
        new Search(design, level, requirements => requirements?.MinPlayerLevel ?? 1, CountsLimits: true)
            .Find(design.PlayerLevels.Find(new Id<PlayerLevelType>(level))?.Rewards ?? []);

    /// <summary>For a level of an island.</summary>
    public static IReadOnlyList<LevelUpUnlockData> GetLevelUpUnlockData(
        this DesignData design, Id<BuildingGroundType> island, int level)
    {
        // A level without a record is still searched; it just brings no rewards.
        var record = design.IslandLevels.Where(levels => levels.BuildingGroundId == island)
            .SelectMany(levels => levels.Levels).FirstOrDefault(known => known.Level == level);
        return new Search(design, level, IslandLevelOf, CountsLimits: false).Find(record?.Rewards ?? []);

        // Requirements that are missing, or that name another island or none, give 0 and so match
        // no level from 1 up. The player's search gives 1 for missing ones, which puts them at
        // level 1.
        int IslandLevelOf(Requirements? wanted) =>
            wanted?.IslandBuildingGroundId == island ? wanted.MinIslandLevel ?? 0 : 0;
    }

    /// <summary>What all levels of an island bring, level by level.</summary>
    public static IEnumerable<(int Level, LevelUpUnlockData Unlock)> GetAllUnlockData(
        this DesignData design, Id<BuildingGroundType> island) =>
        from levels in design.IslandLevels
        where levels.BuildingGroundId == island
        from record in levels.Levels
        from unlock in design.GetLevelUpUnlockData(island, record.Level)
        select (record.Level, unlock);

    /// <param name="CountsLimits">Whether the level also decides how many of a building there may be.</param>
    sealed record Search(DesignData Data, int Level, Func<Requirements?, int> LevelOf, bool CountsLimits)
    {
        public IReadOnlyList<LevelUpUnlockData> Find(IReadOnlyList<ItemTransaction> rewards)
        {
            var recipes = Recipes(rewards).ToList();
            // Only entries of type RecipeRewardMerged pass this test here. Their items are left
            // out of the plain rewards below, or the same goods would be listed twice.
            var merged = recipes.Where(recipe => recipe.IsRewardOrCurrency).Select(recipe => recipe.Item).ToList();
            return
            [
                .. Features(),
                .. Data.BuildingGroups.Select(Building).OfType<LevelUpUnlockData>(),
                .. recipes,
                .. Expansions(),
                .. rewards.Where(reward => !merged.Contains(reward.Item)).Select(Reward),
            ];
        }

        IEnumerable<LevelUpUnlockData> Features() =>
            from feature in Data.FeatureUnlocks
            where !feature.DoNotShowInLevelUpDialog && LevelOf(feature.Requirements) == Level
            select new LevelUpUnlockData(LevelUpUnlockType.Features, feature.NameKey(), feature.Icon)
            {
                DescriptionKey = feature.DescriptionKey(),
                ShouldShowNewBadge = true,
            };

        /// <summary>One entry a group: a new building, a new level of it, room for more, or several of these.</summary>
        LevelUpUnlockData? Building(BuildingGroupType group)
        {
            var levels = Data.Levels.Of(group.Id).Where(building => !building.DoNotShowInLevelUpDialog).ToList();
            var opened = levels.Find(building => OpensAt(building) == Level);
            // It must have opened at an earlier level; otherwise the limit that comes with a
            // brand-new building would be counted as room for more.
            var first = levels.Find(building => building.BuildingLevel == 1 && OpensAt(building) < Level);
            // A missing limit counts as 0 and a falling one adds nothing. With limits of 2 at
            // level 4 and 3 at level 5, level 5 gives 1 more. An island search skips this, because
            // buildings that ask nothing of that island open at 0 there and would pass as first.
            var more = CountsLimits && first is not null
                ? Math.Max(0, (group.GetMaxAmount(Level) ?? 0) - (group.GetMaxAmount(Level - 1) ?? 0))
                : 0;
            if (opened is null && more == 0) return null;
            // If a building level opens while the limit rises, one entry tells both: Building is
            // the opened level, RewardAmount the extra room. The badge is only for a first level
            // that isn't among the starting buildings.
            return new(LevelUpUnlockType.Buildings, group.NameKey(), group.Icon)
            {
                DescriptionKey = group.DescriptionKey(),
                RewardAmount = more,
                ShouldShowNewBadge = opened is { BuildingLevel: 1 } && !StandsFromTheStart(opened),
                Building = opened ?? first,
            };
        }

        /// <summary>
        /// A reward merges only if it is goods and the recipe's first product. With 5 of that
        /// product among the rewards, the entry is RecipeRewardMerged with amount 5; without a
        /// match, the default transaction's amount of 0 keeps it a plain recipe.
        /// </summary>
        IEnumerable<LevelUpUnlockData> Recipes(IReadOnlyList<ItemTransaction> rewards) =>
            from recipe in Data.Recipes
            where !recipe.DoNotShowInLevelUpDialog && OpensAt(recipe) == Level
            let product = recipe.Reward is [var first, ..] ? first.Item : (InventoryItemData?)null
            let given = rewards.FirstOrDefault(reward => reward.Item == product && IsGoods(reward.Item)).Amount
            let type = given > 0 ? LevelUpUnlockType.RecipeRewardMerged : LevelUpUnlockType.Recipes
            select new LevelUpUnlockData(type, recipe.NameKey(), recipe.Icon)
            {
                RewardAmount = given,
                ShouldShowNewBadge = true,
                Item = product,
            };

        /// <summary>
        /// An expansion counts once, even if several of its requirements match the level.
        /// </summary>
        IEnumerable<LevelUpUnlockData> Expansions() =>
            from ground in Data.BuildingGrounds
            let count = ground.Expansion.Count(expansion => expansion.Requirements.Any(one => LevelOf(one) == Level))
            where count > 0
            select new LevelUpUnlockData(LevelUpUnlockType.Expansions, ground.NameKey(), ground.Icon)
            {
                RewardAmount = count,
                Ground = ground,
            };

        LevelUpUnlockData Reward(ItemTransaction reward)
        {
            var item = Data.Items[reward.Item];
            // Decides only for items that are neither buildings nor presents, since the switch
            // tests the item's class first.
            var isCurrency = reward.Item == Data.Constants.SoftCurrency || reward.Item == Data.Constants.HardCurrency;
            var type = item switch
            {
                BuildingType => LevelUpUnlockType.BuildingRewards,
                NpcPresentType => LevelUpUnlockType.NpcPresentRewards,
                _ => isCurrency ? LevelUpUnlockType.CurrencyRewards : LevelUpUnlockType.Rewards,
            };
            return new(type, Data.NameKey(item), Data.IconOf(item))
            {
                DescriptionKey = Data.DescriptionKey(item),
                RewardAmount = reward.Amount,
                Building = item as BuildingType,
                Item = reward.Item,
            };
        }

        static bool IsGoods(InventoryItemData item) => item.Group == InventoryGroupType.Goods;

        bool StandsFromTheStart(BuildingType building) =>
            Data.Start.Grounds.Any(ground => ground.Buildings.Any(start => start.Building == building.Id));

        int OpensAt(BuildingType building) => LevelOf(building.ConstructionStates.Requirements);

        /// <summary>A recipe also waits for the building that makes it.</summary>
        int OpensAt(RecipeType recipe) => Data.Levels.Of(recipe.BuildingGroupId)
            .Where(building => building.BuildingLevel <= recipe.MinBuildingLevel)
            .Select(OpensAt).Append(LevelOf(recipe.Requirements)).Max();
    }
}
