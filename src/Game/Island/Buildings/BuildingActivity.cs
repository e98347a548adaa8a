using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Engine.Entities.Timers;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Island.Buildings;

/// <summary>What a building makes, or has made.</summary>
/// <param name="StackSize">Portions that were started.</param>
/// <param name="Ready">Portions that can be collected now.</param>
public readonly record struct ProductionData(RecipeType Recipe, int StackSize, int Ready);

/// <summary>
/// What a building does at a moment, as its record and the clock tell. Nothing else decides it, so a timer that was
/// skipped, restarted or missed can't leave anything behind.
/// </summary>
readonly record struct BuildingActivity(BuildingState State, TimerData? Timer = null, ProductionData? Production = null)
{
    /// <param name="recipe">What the record's production makes.</param>
    public static BuildingActivity Of(BuildingParam record, BuildingType type, RecipeType? recipe, double now) =>
        record.Construction is { } construction ? Build(construction, type.BuildingLevel == 1, now)
        : record.Production is not { } production || recipe is null ? new(BuildingState.Idle)
        : recipe.HasConstantProduction ? Flow(production, recipe, now)
        : Make(production, recipe, now);

    static BuildingActivity Build(ConstructionParam site, bool isFirst, double now) => now < site.EndTime
        ? new(isFirst ? BuildingState.Construction : BuildingState.Upgrade, new(site.Duration, site.EndTime))
        : new(isFirst ? BuildingState.ConstructionFinished : BuildingState.UpgradeFinished);

    static BuildingActivity Make(ProductionParam production, RecipeType recipe, double now) => now < production.EndTime
        ? new(BuildingState.Production, new(production.Duration, production.EndTime),
              new(recipe, production.StackSize, 0))
        : new(BuildingState.ProductionFinished, null, new(recipe, production.StackSize, production.StackSize));

    /// <summary>The timer is that of the next product.</summary>
    static BuildingActivity Flow(ProductionParam production, RecipeType recipe, double now)
    {
        var duration = production.Duration;
        var first = production.EndTime;
        var ready = (int)Design.Island.Production.ConstantProducts((long)now, first, duration, recipe.MaxStackSize);
        var made = new ProductionData(recipe, recipe.MaxStackSize, ready);
        if (ready == recipe.MaxStackSize) return new(BuildingState.ProductionFinished, null, made);
        var state = ready == 0 ? BuildingState.Production : BuildingState.ConstantProductionPartial;
        return new(state, new(duration, first + (double)duration * ready), made);
    }
}
