/*
 * Chooses the small decorations of a generated town: path pieces for its streets and plants around
 * its buildings. The constructor boils the design down to one list of single-tile decorations that
 * the ground and level allow. Pave and Plant split that list by whether a type's group is a path,
 * and yield start buildings lazily.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Island;

namespace Kestrel.Tidewood.Design;

/// <summary>Paves the streets of a town, and plants its gardens.</summary>
public sealed class Gardener(DesignData design, BuildingGroundType ground, int level)
{
    /// <summary>
    /// At most one type for each group. Take(1) runs before the filter, so a group whose first
    /// buildable type is larger than one tile drops out, even if a later one would fit.
    /// </summary>
    readonly List<BuildingType> decorations =
    [
        .. from kind in design.BuildingGroups
           from type in design.BuildableAt(kind, ground, level).Take(1)
           where Plants(kind, type)
           select type,
    ];

    public static bool Plants(BuildingGroupType kind, BuildingType type) =>
        kind.Category == BuildingCategory.Decoration && type.XExtend * type.YExtend == 1;

    public IEnumerable<StartBuilding> Pave(TownPlan plan) =>
        from path in decorations.Where(IsPath).Take(1)
        from tile in plan.Paved
        select new StartBuilding { Building = path.Id, X = tile.X, Y = tile.Y };

    /// <summary>Everybody has favourites, which gives each island its own colour.</summary>
    /// <param name="most">How much there is at most around one building.</param>
    public IEnumerable<StartBuilding> Plant(
        TownPlan plan, IEnumerable<Footprint> plots, int most, float taste, Random random)
    {
        // The sine turns id times taste into a scrambled but repeatable order, so the same taste
        // gives the same favourites first.
        var choices = decorations.Where(type => !IsPath(type))
            .OrderBy(type => MathF.Sin(type.Id.Value * taste)).ToList();
        if (choices.Count == 0)
            yield break;

        var planted = new List<BuildingType>();
        // Each round is one attempt, and a failed one isn't repeated, so a plot can end up with
        // fewer than were drawn.
        foreach (var plot in plots.Where(plot => plot.Width > 0)) // Not beside the grid.
            for (var count = random.Next(1, most + 1); count > 0; count--)
            {
                // The smaller of two draws favours the front of the list: with 4 choices, the
                // first comes up in 7 of 16 cases, the last in 1 of 16.
                var type = choices[Math.Min(random.Next(choices.Count), random.Next(choices.Count))];
                // The upper bound is exclusive, so the offset runs from -2 to 4 on both axes.
                var near = new Vector2(plot.X + random.Next(-2, 5), plot.Y + random.Next(-2, 5));
                var limit = design.BuildingGroups[type.BuildingGroupId].GetMaxAmount(level);
                // The limit counts only what this enumeration has planted. It is tested first, so
                // that no spot is sought for a type that is used up.
                if (planted.Count(other => other == type) >= limit
                    || plan.Decorate(type.XExtend, type.YExtend, near) is not { } spot)
                    continue;
                planted.Add(type);
                yield return new() { Building = type.Id, X = spot.X, Y = spot.Y };
            }
    }

    bool IsPath(BuildingType type) => design.BuildingGroups[type.BuildingGroupId].IsPath;
}
