using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities;

namespace Kestrel.Tidewood.Game.Island.Ui.Recipes;

/// <summary>A recipe as a building offers it: one row of its list, or one variant of such a row.</summary>
/// <param name="Recipe">With the bonuses of the building's level, and with the time that it takes there.</param>
/// <param name="IsEnabled">Its requirements are met.</param>
/// <param name="IdleBuildingCount">Those that could make it now, this one included.</param>
public sealed record ProductionItemViewData(Entity Entity, RecipeType Recipe, bool IsEnabled, int IdleBuildingCount)
{
    /// <summary>It was the remembered choice when the rows were built.</summary>
    public bool WasSelectedWhenDataWasCreated { get; init; }

    public int RecipeId => Recipe.Id.Value;

    public bool IsPremiumVariant => Recipe.RecipeCategory != RecipeCategory.Regular;

    public bool IsInstantVariant => Recipe.RecipeCategory == RecipeCategory.Instant;
}
