using Kestrel.Tidewood.Design.Island;
using Kestrel.Tidewood.Design.Items;
using Kestrel.Tidewood.Design.Progression;

namespace Kestrel.Tidewood.Design;

/// <summary>A grown world for whoever wants to look at the game: all that a level has is open and built.</summary>
public static class SampleStart
{
    /// <summary>The level at which gallery scenes are shown.</summary>
    public const int GalleryLevel = 15;

    /// <summary>Below this level, a sample world leaves the finding of a guild to its player.</summary>
    public const int GuildLevel = 9;

    const int MostOfAKind = 3, FreeWorkers = 4, EachGood = 2;

    /// <summary>The same design, whose new players begin at this level, or at the highest.</summary>
    public static DesignData StartingAt(this DesignData design, int level, string? guildLanguage = null)
    {
        var reached = design.PlayerLevels.OrderBy(each => each.Level).Last(each => each.Level <= Math.Max(1, level));
        level = reached.Level;
        var features = design.FeaturesAt(level);
        var grounds = design.GroundsAt(level).Select(ground => Grow(design, ground, level)).ToList();
        IEnumerable<ItemTransaction> items =
        [
            .. design.Start.Items,
            .. reached.Requirements?.CurrentResourceState ?? [],
            new(design.Constants.SoftCurrency, 250L * level * level),
            new(design.Constants.HardCurrency, 15L * level),
            new(design.Constants.Fishing.Silver, features.Contains(FeatureUnlockType.Fishing) ? 60L * level : 0),
            .. Goods(design, grounds),
            .. design.Runes.Where(_ => features.Contains(FeatureUnlockType.Shrine))
                .Select(rune => rune.Cost with { Amount = EachGood }),
            .. design.NpcPresents.Where(_ => features.Contains(FeatureUnlockType.Friendship))
                .Select(present => new ItemTransaction(present.Item, EachGood)),
        ];
        return design.With(design.Start with
        {
            TakesPartInEvents = true, GuildLanguage = guildLanguage,
            Level = level, Features = features, Grounds = grounds, Items = [.. items.Summed()],
            Fish = features.Contains(FeatureUnlockType.Fishing)
                ? [.. design.Fishables.Take(level - 2).Select(fish => fish.Id)]
                : [],
        });
    }

    /// <summary>Goes on along the paths that a newcomer finds, and plants the garden anew.</summary>
    static StartGround Grow(DesignData design, BuildingGroundType ground, int level)
    {
        var start = design.Start.Grounds.FirstOrDefault(usual => usual.Ground == ground.Id)
            ?? ground.AsOpened;
        var land = Land(ground, start.Expansions, ground.SizeAt(level) - 1); // One stays for sale.
        var paths = start.Buildings.Where(each => KindOf(each).IsPath);
        var begun = start.Buildings.Where(each => !Gardener.Plants(KindOf(each), TypeOf(each))).ToList();
        var plan = new TownPlan(ground.Layout, land, paths.Select(PlotOf), begun.Select(PlotOf));
        var buildings = begun.ToList();
        foreach (var (kind, type) in Wanted(design, ground, begun, level))
        {
            var middle = plan.Around(0, 0);
            var plot = type.IsOutskirtBuilding ? default(Footprint)
                : Gardener.Plants(kind, type) ? plan.Decorate(type.XExtend, type.YExtend, middle)
                : plan.Build(type.XExtend, type.YExtend, middle, kind.Category == BuildingCategory.Homes);
            if (plot is not { } place) continue;
            // Homes and fields have something ready. Workshops are idle, so that all kinds of work can be begun.
            var ready = type.BuildingLevel > 1
                ? design.Levels.Recipes(type.Id).FirstOrDefault(recipe => !recipe.Cost.Any(IsGood))?.Id
                : null;
            buildings.Add(new() { Building = type.Id, X = place.X, Y = place.Y, Ready = ready });
        }
        DropUnstaffedCopies(design, ground, buildings);
        var gardener = new Gardener(design, ground, level);
        return start with
        {
            Expansions = land,
            Buildings =
            [
                .. buildings, .. gardener.Pave(plan),
                .. gardener.Plant(plan, buildings.Select(PlotOf), most: 1, taste: 2, new(1)),
            ],
        };

        static bool IsGood(ItemTransaction cost) => cost.Item.Group == InventoryGroupType.Goods;
        BuildingType TypeOf(StartBuilding building) => design.Buildings[building.Building];
        BuildingGroupType KindOf(StartBuilding building) => design.BuildingGroups[TypeOf(building).BuildingGroupId];
        Footprint PlotOf(StartBuilding building) =>
            Footprint.Of(TypeOf(building), building.X, building.Y, building.Rotated);
    }

    /// <summary>Second and third workshops of a kind go until a few people are free.</summary>
    static void DropUnstaffedCopies(DesignData design, BuildingGroundType ground, List<StartBuilding> buildings)
    {
        var copies = buildings.Where(building => People(building) < 0)
            .GroupBy(building => design.Buildings[building.Building].BuildingGroupId)
            .SelectMany(kind => kind.Skip(1)).Reverse().ToList();
        foreach (var copy in copies)
            if (buildings.Sum(People) < FreeWorkers) buildings.Remove(copy);

        long People(StartBuilding building) => design.Buildings[building.Building].FinishStates.Effects.EffectResources
            .Where(effect => effect.Item == ground.Workers).Sum(effect => effect.Amount);
    }

    static List<int> Land(BuildingGroundType ground, IReadOnlyList<int> first, int size)
    {
        var layout = ground.Layout;
        var all = layout.ExpansionUnlockOrder
            .Union(Enumerable.Range(1, layout.WidthInExpansions * layout.HeightInExpansions)).Where(layout.Exists);
        var land = first.ToList();
        while (land.Count < size
            && all.FirstOrDefault(next => layout.IsExpansionPurchasable(next, land)) is > 0 and var next)
            land.Add(next);
        return land;
    }

    /// <summary>
    /// One of each kind first, and what is planted last. Every other one stays at its first level, so that it can be
    /// upgraded.
    /// </summary>
    static IEnumerable<(BuildingGroupType Kind, BuildingType Type)> Wanted(
        DesignData design, BuildingGroundType ground, List<StartBuilding> begun, int level) =>
        from copy in Enumerable.Range(0, MostOfAKind)
        from kind in design.BuildingGroups
        let levels = design.BuildableAt(kind, ground, level)
        let standing = begun.Count(each => design.Buildings[each.Building].BuildingGroupId == kind.Id)
        where levels.Count > 0 && !kind.IsPath && standing + copy < (kind.GetMaxAmount(level) ?? 1)
        let type = copy % 2 == 0 ? levels[0] : levels[^1]
        orderby Gardener.Plants(kind, type)
        select (kind, type);

    static IEnumerable<ItemTransaction> Goods(DesignData design, List<StartGround> grounds) =>
        grounds.SelectMany(ground => ground.Buildings)
            .SelectMany(building => design.Levels.Recipes(building.Building))
            .SelectMany(recipe => recipe.Reward.Select(reward => reward.Item))
            .Where(item => item.Group == InventoryGroupType.Goods).Distinct()
            .Select(item => new ItemTransaction(item, EachGood));
}
