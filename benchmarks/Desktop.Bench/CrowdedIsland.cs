using System.Text.Json;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Island;

namespace Kestrel.Tidewood.Desktop.Bench;

/// <summary>Design data whose new players own all the land there can be, with so many buildings of every kind on it.</summary>
static class CrowdedIsland
{
    const int Expansions = 81, Side = 81;

    static readonly string Content = Path.Combine(AppContext.BaseDirectory, "content");

    public static DesignData With(int buildings)
    {
        var group = $"crowded-{buildings}";
        var folder = Directory.CreateDirectory(Path.Combine(Content, "groups", group)).FullName;
        var usual = DesignData.Load(Content);
        var ground = usual.BuildingGrounds[0];
        Write("buildingGrounds", new[] { new { id = ground.Id.Value, name = ground.Name, isAlwaysUnlocked = true } });
        Write("start", new
        {
            grounds = new[]
            {
                new { ground = ground.Name, expansions = Enumerable.Range(1, Expansions), buildings = Place(usual, buildings) },
            },
        });
        return DesignData.Load(Content, group);

        void Write(string list, object records) =>
            File.WriteAllText(Path.Combine(folder, $"{list}.json"), JsonSerializer.Serialize(records));
    }

    /// <summary>All kinds in turns, each as near to the middle of the ground as there is room.</summary>
    static IEnumerable<object> Place(DesignData design, int count)
    {
        var types = design.Buildings.Where(type => type.BuildingLevel == 1 && !type.IsOutskirtBuilding).ToArray();
        var tiles = new Footprint(0, 0, Side, Side).Tiles()
            .OrderBy(tile => Math.Max(Math.Abs(tile.X - Side / 2), Math.Abs(tile.Y - Side / 2))).ToArray();
        var free = tiles.ToHashSet();
        for (var i = 0; count > 0; i++)
        {
            var type = types[i % types.Length];
            var places = tiles.Select(tile => Footprint.Of(type, tile.X, tile.Y, rotated: false));
            if (places.Where(place => place.Tiles().All(free.Contains)).Take(1).ToArray() is not [var place]) continue;
            free.ExceptWith(place.Tiles());
            count--;
            yield return new { building = type.Name, x = place.X, y = place.Y };
        }
    }
}
