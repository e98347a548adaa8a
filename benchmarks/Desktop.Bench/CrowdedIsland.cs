using System.Text.Json;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;

namespace Kestrel.Tidewood.Desktop.Bench;

/// <summary>Design data whose new players own all the land there can be, with buildings of every kind on it.</summary>
static class CrowdedIsland
{
    static readonly string Content = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>The home island as a square of 81 expansions, with so many buildings.</summary>
    public static DesignData With(int buildings)
    {
        var group = $"crowded-{buildings}";
        var usual = DesignData.Load(Content);
        var home = usual.BuildingGrounds[0];
        var square = new { id = home.Id.Value, name = home.Name, isAlwaysUnlocked = true };
        Write(group, "buildingGrounds", new[] { square });
        Write(group, "start", new { grounds = new[] { Fill(usual, home with { Layout = new() }, buildings) } });
        return DesignData.Load(Content, group).WithoutAutomaticQuests();
    }

    /// <summary>All grounds as they are, each built up until nothing fits any more.</summary>
    public static DesignData FullArchipelago()
    {
        const string Group = "crowded-archipelago";
        var usual = DesignData.Load(Content);
        Write(Group, "start", new { grounds = usual.BuildingGrounds.Select(ground => Fill(usual, ground, null)) });
        return DesignData.Load(Content, Group).WithoutAutomaticQuests();
    }

    static void Write(string group, string list, object records)
    {
        var folder = Directory.CreateDirectory(Path.Combine(Content, "groups", group)).FullName;
        File.WriteAllText(Path.Combine(folder, $"{list}.json"), JsonSerializer.Serialize(records));
    }

    static object Fill(DesignData design, BuildingGroundType ground, int? count) => new
    {
        ground = ground.Name,
        expansions = ground.Layout.AvailableExpansions,
        buildings = Place(TypesFor(design, ground), ground.Layout).Take(count ?? int.MaxValue),
    };

    /// <summary>The ground's own buildings, or those of home where it has none.</summary>
    static BuildingType[] TypesFor(DesignData design, BuildingGroundType ground)
    {
        var byIsland = design.Buildings
            .Where(type => type is { BuildingLevel: 1, IsOutskirtBuilding: false, IsGuildBuilding: false })
            .ToLookup(type => type.IslandTypeId ?? BuildingGroundType.Home);
        return [.. byIsland[byIsland.Contains(ground.Id) ? ground.Id : BuildingGroundType.Home]];
    }

    /// <summary>All kinds in turns, each as near to the middle as there is room, until many find none.</summary>
    static IEnumerable<object> Place(BuildingType[] types, BuildingGroundImmutableData grid)
    {
        var (middleX, middleY) = (grid.WidthInTiles / 2, grid.HeightInTiles / 2);
        var tiles = grid.AvailableExpansions.SelectMany(expansion => grid.TilesOf(expansion).Tiles())
            .OrderBy(tile => Math.Max(Math.Abs(tile.X - middleX), Math.Abs(tile.Y - middleY)))
            .ToArray();
        var free = tiles.ToHashSet();
        for (int i = 0, misses = 0; misses < types.Length / 2; i++)
        {
            var type = types[i % types.Length];
            var places = tiles.Where(free.Contains).Select(tile => Footprint.Of(type, tile.X, tile.Y, rotated: false));
            if (places.Where(place => place.Tiles().All(free.Contains)).Take(1).ToArray() is not [var place])
            {
                misses++;
                continue;
            }
            free.ExceptWith(place.Tiles());
            yield return new { building = type.Name, x = place.X, y = place.Y };
        }
    }
}
