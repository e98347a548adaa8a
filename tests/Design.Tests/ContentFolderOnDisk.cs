/*
 * Gives a test real files to load or check, in a new temporary folder that Dispose deletes. The
 * constructors fill the folder through the indexer, and tests use the same indexer to replace or
 * add files before they load it. Tests compare whole lists of problems and line numbers, so the
 * default files must stay correct and keep their lines.
 */
namespace Kestrel.Tidewood.Design.Tests;

/// <summary>A little content without mistakes, in a folder of its own. Tests write over its files.</summary>
sealed class ContentFolderOnDisk : IDisposable
{
    /// <summary>
    /// Set before a constructor's body runs, as the indexer needs it. It hides System.IO.Path,
    /// hence the full names below.
    /// </summary>
    public string Path { get; } = Directory.CreateTempSubdirectory("tidewood-content-").FullName;

    public ContentFolderOnDisk()
    {
        this["inventoryGroups.json"] = """[{ "id": 1, "name": "goods" }]""";
        this["resources.json"] = """
            [
              { "id": 1, "name": "grain" },
              { "id": 2, "name": "flour" },
            ]
            """;
        this["buildingGroups.json"] = """[{ "id": 1, "name": "mill" }]""";
        this["buildings.json"] =
            """[{ "id": 1, "name": "mill-1", "buildingGroupId": "mill", "constructionTime": 20 }]""";
        this["recipes.json"] = """
            [
              // Grain comes from the start.
              { "id": 1, "name": "flour", "buildingGroupId": "mill", "cost": { "grain": 2 }, "reward": { "flour": 1 } },
            ]
            """;
        this["playerLevels.json"] = """[{ "id": 1, "name": "level-1", "level": 1 }]""";
        // No recipe makes grain, so without this stock flour would be out of reach.
        this["start.json"] = """{ "items": { "grain": 10 } }""";
        this["texts/en.json"] = """
            {
              "resources.grain": "Grain", "resources.grain.description": "Grows.",
              "resources.flour": "Flour", "resources.flour.description": "Dusts.",
              "buildingGroups.mill": "Mill", "buildingGroups.mill.description": "Turns.",
              "recipes.flour": "Flour",
            }
            """;
    }

    /// <summary>A copy of other content.</summary>
    public ContentFolderOnDisk(string original)
    {
        // Relative paths keep subfolders such as texts and groups. The small default content isn't
        // written here, so the two don't mix.
        foreach (var file in Directory.EnumerateFiles(original, "*.json", SearchOption.AllDirectories))
            this[System.IO.Path.GetRelativePath(original, file)] = File.ReadAllText(file);
    }

    public string this[string file]
    {
        set
        {
            // The name may contain folders, as in "groups/slow/buildings.json", so these are
            // created first.
            var path = System.IO.Path.Combine(Path, file);
            Directory.CreateDirectory(System.IO.Path.GetDirectoryName(path)!);
            File.WriteAllText(path, value);
        }
    }

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
