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

    static StartGround Grow(DesignData design, BuildingGroundType ground, int level)
    {
        var start = design.Start.Grounds.FirstOrDefault(usual => usual.Ground == ground.Id)
            ?? ground.AsOpened;
        var land = Land(ground, start.Expansions, ground.SizeAt(level) - 1); // One stays for sale.
        var buildings = start.Buildings.ToList();
        var taken = buildings
            .Select(each => Footprint.Of(design.Buildings[each.Building], each.X, each.Y, each.Rotated)).ToList();
        var tiles = TilesFromTheMiddle(ground, land);
        foreach (var type in Wanted(design, ground, start, level))
        {
            // A free tile all around leaves room for the islanders' ways.
            var place = tiles.Select(tile => new Footprint(tile.X, tile.Y, type.XExtend + 2, type.YExtend + 2))
                .FirstOrDefault(room => ground.Layout.AreTilesFree(room, land, taken));
            if (place == default && !type.IsOutskirtBuilding) continue;
            var ready = buildings.Count % 4 == 0 ? design.Levels.Recipes(type.Id).FirstOrDefault()?.Id : null;
            buildings.Add(new() { Building = type.Id, X = place.X + 1, Y = place.Y + 1, Ready = ready });
            taken.Add(Footprint.Of(type, place.X + 1, place.Y + 1, rotated: false));
        }
        DropUnstaffedCopies(design, ground, buildings);
        return start with { Expansions = land, Buildings = buildings };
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

    static List<(int X, int Y)> TilesFromTheMiddle(BuildingGroundType ground, List<int> land)
    {
        var layout = ground.Layout;
        var tiles = land.Select(layout.ExpansionIdToOriginGridPosition)
            .SelectMany(at => new Footprint(at.X, at.Y, layout.ExpansionWidth, layout.ExpansionHeight).Tiles())
            .ToList();
        var (x, y) = (tiles.Average(tile => tile.X), tiles.Average(tile => tile.Y));
        return [.. tiles.OrderBy(tile => Math.Max(Math.Abs(tile.X - x), Math.Abs(tile.Y - y)))];
    }

    /// <summary>One of each kind first. Every other one stays at its first level, so that it can be upgraded.</summary>
    static IEnumerable<BuildingType> Wanted(
        DesignData design, BuildingGroundType ground, StartGround start, int level) =>
        from copy in Enumerable.Range(0, MostOfAKind)
        from kind in design.BuildingGroups
        let levels = design.BuildableAt(kind, ground, level)
        let standing = start.Buildings.Count(each => design.Buildings[each.Building].BuildingGroupId == kind.Id)
        where levels.Count > 0 && standing + copy < (kind.GetMaxAmount(level) ?? 1)
        select copy % 2 == 0 ? levels[0] : levels[^1];

    static IEnumerable<ItemTransaction> Goods(DesignData design, List<StartGround> grounds) =>
        grounds.SelectMany(ground => ground.Buildings)
            .SelectMany(building => design.Levels.Recipes(building.Building))
            .SelectMany(recipe => recipe.Reward.Select(reward => reward.Item))
            .Where(item => item.Group == InventoryGroupType.Goods).Distinct()
            .Select(item => new ItemTransaction(item, EachGood));
}
