/*
 * Times DesignData.Load on the shipped content and on a temporary folder with twenty times the
 * records, each against merely parsing the same files. The first load has to be measured before
 * any other, since only then is nothing warmed up. Multiply builds the large folder and Run
 * deletes it after the last comparison.
 */
using System.Text.Json;
using System.Text.Json.Nodes;
using Kestrel.Tidewood.Design;

namespace Kestrel.Tidewood.Game.Bench;

/// <summary>Reads the design data that the game ships, and a folder with twenty times as much.</summary>
static class DesignLoading
{
    const int Copies = 20;

    static readonly string Shipped = Path.Combine(AppContext.BaseDirectory, "content");
    static readonly JsonDocumentOptions Relaxed = new()
    {
        CommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
    };

    public static void Run()
    {
        Figures.Title("Design data");
        Figures.Print("loading it for the first time", Measure.Once(() => DesignData.Load(Shipped)), "ms", atMost: 150);
        var large = Multiply();
        Compare("loading it again", Shipped);
        Compare($"{Copies} times as much", large);
        Directory.Delete(large, recursive: true);
    }

    static void Compare(string what, string folder)
    {
        // Loading and parsing take turns, so a disturbance of the machine tends to hit both.
        var times = Measure.InTurns(10, () => DesignData.Load(folder), () => Parse(folder));
        Figures.Print(what, times[0], "ms");
        Figures.Print($"{what}, against bare parsing", times[0] / times[1], "×");
    }

    static void Parse(string folder)
    {
        // Disposing gives the document's pooled memory back, so that the next parse can use it
        // again.
        foreach (var file in Directory.EnumerateFiles(folder, "*.json", SearchOption.AllDirectories))
            JsonDocument.Parse(File.ReadAllBytes(file), Relaxed).Dispose();
    }

    /// <summary>Each list gets copies of its records, with ids and names of their own.</summary>
    static string Multiply()
    {
        var folder = Directory.CreateTempSubdirectory("tidewood").FullName;
        foreach (var file in Directory.EnumerateFiles(Shipped, "*.json", SearchOption.AllDirectories))
        {
            // A list is either one file or a folder of files. Both "a.json" and "a/b.json" lead to
            // a folder "a" for the copies, while the first copy keeps the shipped layout.
            var path = Path.GetRelativePath(Shipped, file).Split('/');
            if (path[0] is "texts" or "groups") continue;
            var list = Path.Combine(folder, Path.GetFileNameWithoutExtension(path[0]));
            Directory.CreateDirectory(list);
            File.Copy(file, path.Length == 1 ? $"{list}.json" : Path.Combine(list, path[1]));
            // The file is parsed anew for each copy because Renamed changes the records in place;
            // otherwise names would grow to "x~1~2". The plain copy above counts as the first of
            // the twenty.
            for (var copy = 1; copy < Copies; copy++)
                if (JsonNode.Parse(File.ReadAllBytes(file), documentOptions: Relaxed) is JsonArray records)
                    File.WriteAllText(Path.Combine(list, $"{copy}-{path[^1]}"), Renamed(records, copy).ToJsonString());
        }
        return folder;
    }

    static JsonArray Renamed(JsonArray records, int copy)
    {
        foreach (var record in records)
        {
            // Id 7 becomes 200,007 in copy 2. Ids stay distinct as long as the shipped ones span
            // less than 100,000.
            record!["id"] = (int)record["id"]! + copy * 100_000;
            record["name"] = $"{record["name"]}~{copy}";
        }
        return records;
    }
}
