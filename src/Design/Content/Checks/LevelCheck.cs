namespace Kestrel.Tidewood.Design.Content.Checks;

/// <summary>Levels follow each other without a gap.</summary>
static class LevelCheck
{
    public static void Run(DesignData design, ContentReport report)
    {
        foreach (var (index, level) in design.PlayerLevels.Index())
            report.If(level.Level != index + 1 || level.Id.Value != level.Level, level, nameof(level.Level),
                $"this should be level {index + 1}, with the same id");

        foreach (var group in design.BuildingGroups)
        {
            var levels = design.Levels.Of(group.Id).ToList();
            report.If(levels.Count == 0, group, nameof(group.Name), $"no building belongs to \"{group.Name}\"");
            foreach (var (index, level) in levels.Index())
            {
                report.If(level.BuildingLevel != index + 1, level, nameof(level.BuildingLevel),
                    $"this should be level {index + 1} of \"{group.Name}\"");
                report.If((level.XExtend, level.YExtend) != (levels[0].XExtend, levels[0].YExtend), level, nameof(level.XExtend),
                    "a building can't change its size when it grows");
                report.If(level.ConstructionStates.Effects.EffectBuffs.Intersect(level.FinishStates.Effects.EffectBuffs).Any(),
                    level, nameof(level.FinishStates), "a buff belongs to the construction or to the finished building, not to both");
                report.If(design.Levels.Recipes(level.Id).Count(recipe => recipe.HasConstantProduction) > 1,
                    level, nameof(level.Name), "a building can make only one thing all the time");
            }
            report.If(!group.MaxAmount.Select(step => step.PlayerLevel).Order().SequenceEqual(group.MaxAmount.Select(step => step.PlayerLevel)),
                group, nameof(group.MaxAmount), "these belong in the order of their player levels");
        }
        foreach (var bracket in report.Places.Objects.OfType<Events.EventLevelBracket>())
            report.If(bracket.LoopStartIndex is { } start
                && bracket.Threshold.Skip(start - 1).Sum(threshold => threshold.AdditionalRequiredPoints) <= 0,
                bracket, nameof(bracket.LoopStartIndex), "the ladder can't start over here: no step from there on needs points");
    }
}
