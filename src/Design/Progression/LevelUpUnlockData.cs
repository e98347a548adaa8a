using Kestrel.Tidewood.Design.Island;

namespace Kestrel.Tidewood.Design.Progression;

/// <summary>Level dialogs list their entries in this order.</summary>
public enum LevelUpUnlockType
{
    Undefined = 0,
    Features = 1,
    Buildings = 2,
    Recipes = 3,

    /// <summary>A new recipe, and some of its product as a reward.</summary>
    RecipeRewardMerged = 4,
    BuildingRewards = 5,
    Expansions = 6,
    Rewards = 7,
    CurrencyRewards = 8,
    NpcPresentRewards = 9,
}

/// <summary>Something that a level of the player or of an island brings.</summary>
/// <param name="Icon">Buildings show their model instead.</param>
public sealed record LevelUpUnlockData(LevelUpUnlockType Type, string NameKey, string Icon)
{
    public string? DescriptionKey { get; init; }

    /// <summary>How many of a reward, or how many more of a building or of expansions there may be.</summary>
    public long RewardAmount { get; init; }

    public bool ShouldShowNewBadge { get; init; }
    public BuildingType? Building { get; init; }

    /// <summary>The island that gets more land.</summary>
    public BuildingGroundType? Ground { get; init; }

    /// <summary>The reward, or a recipe's first product.</summary>
    public InventoryItemData? Item { get; init; }

    public bool IsRewardOrCurrency =>
        Type >= LevelUpUnlockType.RecipeRewardMerged && Type != LevelUpUnlockType.Expansions;
}
