using System.Numerics;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;

namespace Kestrel.Tidewood.Server.Neighbours;

/// <summary>
/// Lays out a neighbour's ground from a seed. It builds level by level, so what stood at one level stands in the same
/// place at the next; only the garden is planted anew.
/// </summary>
sealed class IslandPlanner
{
    readonly DesignData design;
    readonly BuildingGroundType ground;
    readonly Random random;
    readonly TownPlan plan;

    /// <summary>The direction in which the homes lie. Workshops lie opposite, the town's buildings between.</summary>
    readonly float homesAngle;
    readonly List<(BuildingGroupType Kind, Footprint Plot, int Neglect)> plots = [];

    IslandPlanner(DesignData design, BuildingGroundType ground, int seed)
    {
        (this.design, this.ground, random) = (design, ground, new(seed * 31 + ground.Id.Value));
        var firstLand = ground.IsAlwaysUnlocked
            ? ground.Layout.ExpansionUnlockOrder.Take(ground.SizeAt(1))
            : ground.Opening.Expansions;
        plan = new(ground.Layout, firstLand, random);
        homesAngle = random.NextSingle() * MathF.Tau;
    }

    public static StartGround LayOut(DesignData design, BuildingGroundType ground, int seed, int level)
    {
        var planner = new IslandPlanner(design, ground, seed);
        for (var step = 1; step <= level; step++)
        {
            planner.BuyLand(step);
            planner.Build(step);
        }
        var gardener = new Gardener(design, ground, level);
        var plots = planner.plots.Select(each => each.Plot);
        return new()
        {
            Ground = ground.Id,
            Expansions = planner.plan.Expansions,
            Buildings =
            [
                .. planner.Buildings(level), .. gardener.Pave(planner.plan),
                .. gardener.Plant(planner.plan, plots, most: 3, planner.homesAngle, planner.random),
            ],
        };
    }

    /// <summary>Nobody can pay for land as soon as it is offered.</summary>
    void BuyLand(int level)
    {
        var layout = ground.Layout;
        while (plan.Expansions.Count < ground.SizeAt(level - 1 - level / 4))
        {
            var offered = Enumerable.Range(1, layout.WidthInExpansions * layout.HeightInExpansions)
                .Where(next => layout.Exists(next) && layout.IsExpansionPurchasable(next, plan.Expansions)).ToList();
            if (offered.Count == 0)
                return;
            plan.Open(offered[random.Next(offered.Count)]);
        }
    }

    void Build(int level)
    {
        foreach (var kind in design.BuildingGroups)
        {
            if (design.BuildableAt(kind, ground, level) is not [var type, ..] || Gardener.Plants(kind, type))
                continue;
            var owned = plots.Count(each => each.Kind == kind);
            // The first of a kind comes at once, further ones by chance.
            if (owned >= (kind.GetMaxAmount(level) ?? 1) || owned > 0 && random.Next(5) > 1)
                continue;
            if ((type.IsOutskirtBuilding ? default(Footprint) : plan.Build(type.XExtend, type.YExtend, Quarter(kind)))
                is { } plot)
                plots.Add((kind, plot, Neglect: random.Next(5)));
        }
    }

    Vector2 Quarter(BuildingGroupType kind) => kind.Category switch
    {
        BuildingCategory.Homes => plan.Around(homesAngle, 9),
        BuildingCategory.Production => plan.Around(homesAngle + MathF.PI + kind.Id.Value % 3 - 1, 12),
        _ => plan.Around(0, 0),
    };

    /// <summary>Each is upgraded some levels after it could have been, and many have something ready.</summary>
    IEnumerable<StartBuilding> Buildings(int level) =>
        from each in plots
        let first = design.Levels.Of(each.Kind.Id).First()
        let type = design.BuildableAt(each.Kind, ground, level - each.Neglect)
            .LastOrDefault(type => (type.XExtend, type.YExtend) == (first.XExtend, first.YExtend), first)
        select new StartBuilding
        {
            Building = type.Id, X = each.Plot.X, Y = each.Plot.Y,
            Ready = each.Neglect < 4 ? design.Levels.Recipes(type.Id).FirstOrDefault()?.Id : null,
        };
}
