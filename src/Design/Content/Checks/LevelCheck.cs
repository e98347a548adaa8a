/*
 * Makes sure that levels of players and buildings can be climbed one by one. Run first compares
 * the player levels with their positions and neighbours, then hands each building group to
 * CheckGroup, and also tests recipes and the loops of event brackets. The brackets come from
 * report.Places, which gathers objects from different records, so no path to them is needed here.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design.Content.Checks;

/// <summary>Levels follow each other without a gap, and each asks for more.</summary>
static class LevelCheck
{
    public static void Run(DesignData design, ContentReport report)
    {
        foreach (var (index, level) in design.PlayerLevels.Index())
            report.If(level.Level != index + 1 || level.Id.Value != level.Level, level, nameof(level.Level),
                $"this should be level {index + 1}, with the same id");
        // Pairs each level with the next: levels 1, 2, 3 give (1, 2) and (2, 3). Equal experience
        // is reported too.
        foreach (var (before, level) in design.PlayerLevels.Zip(design.PlayerLevels.Skip(1)))
            report.If(Experience(level) <= Experience(before), level, nameof(level.Requirements),
                "each level needs more experience than the one before");

        foreach (var group in design.BuildingGroups)
            CheckGroup(design, group, report);

        foreach (var recipe in design.Recipes)
            report.If(recipe is { HasConstantProduction: true, CanSkipProduction: true }, recipe,
                nameof(recipe.CanSkipProduction), "what is made all the time can't be skipped, so this must be false");

        // The loop repeats from its start to the last threshold, so these steps must ask for
        // points together. With 100, 50, 0 and a start at 3, only 0 remains and the bracket is
        // reported; a start at 2 leaves 50 and passes.
        foreach (var bracket in report.Places.Objects.OfType<EventLevelBracket>())
            report.If(
                bracket.LoopStartIndex is { } start
                && bracket.Threshold.Skip(start - 1).Sum(threshold => threshold.AdditionalRequiredPoints) <= 0,
                bracket, nameof(bracket.LoopStartIndex), "no step from here on needs points");

        long Experience(PlayerLevelType level) => level.Needs(design.Constants.Experience);
    }

    static void CheckGroup(DesignData design, BuildingGroupType group, ContentReport report)
    {
        var steps = group.MaxAmount.Select(step => step.PlayerLevel).ToList();
        // Distinct makes this strict: 1, 5, 9 stays the same and passes, while both 5, 1 and 1, 5,
        // 5 differ from their sorted form.
        report.If(!steps.SequenceEqual(steps.Distinct().Order()), group, nameof(group.MaxAmount),
            "these belong in the order of their player levels");

        var levels = design.Levels.Of(group.Id).ToList();
        report.If(levels.Count == 0, group, nameof(group.Name), $"no building belongs to \"{group.Name}\"");
        foreach (var (index, building) in levels.Index())
        {
            // Relies on Levels.Of giving the buildings in the order of their levels; a missing
            // level shifts those after it, and each is reported.
            report.If(building.BuildingLevel != index + 1, building, nameof(building.BuildingLevel),
                $"this should be level {index + 1} of \"{group.Name}\"");
            // The first level sets the size for the group. An empty group never gets here, so
            // levels[0] exists.
            report.If((building.XExtend, building.YExtend) != (levels[0].XExtend, levels[0].YExtend),
                building, nameof(building.XExtend), "a building can't change its size when it grows");
            var recipes = design.Levels.Recipes(building.Id);
            // Constant production is fine for a building's only recipe, but not beside another.
            report.If(recipes.Count > 1 && recipes.Any(recipe => recipe.HasConstantProduction),
                building, nameof(building.Name), "a building that makes something all the time can make nothing else");

            var (before, after) = (building.ConstructionStates.Effects, building.FinishStates.Effects);
            report.If(before.EffectBuffs.Intersect(after.EffectBuffs).Any(), building, nameof(building.FinishStates),
                "a buff belongs either to the construction or to the finished building");
        }
    }
}
