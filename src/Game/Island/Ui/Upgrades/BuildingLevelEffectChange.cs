using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Island.Ui.Upgrades;

public enum BuildingLevelEffectChangeType
{
    None,
    LevelChange,
    EffectInventoryChange,
    EffectBuffChange,
    UpgradeReward,

    /// <summary>A recipe gets faster or yields more, or is new.</summary>
    RecipeChange,
}

/// <summary>One row of the comparison between a building's level and the next one.</summary>
/// <param name="Icon">Empty for none.</param>
/// <param name="CurrentLevelValue">The two numbers decide the look: a larger next one is an improvement.</param>
sealed record BuildingLevelEffectChange(
    BuildingLevelEffectChangeType Type,
    string Icon,
    LocalizerParams? EffectNameLocaParams,
    LocalizerParams? CurrentLevelLocaParams,
    LocalizerParams NextLevelLocaParams,
    double CurrentLevelValue,
    double NextLevelValue)
{
    public bool IsChanged => CurrentLevelValue != NextLevelValue;

    public bool IsImproved => CurrentLevelValue < NextLevelValue;
}
