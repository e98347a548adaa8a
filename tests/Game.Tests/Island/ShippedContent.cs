/*
 * Loads design data with changes for a single test: the content folder is copied to a temporary
 * directory, the files of one list are passed through an edit, and the copy is loaded. The content
 * itself stays untouched.
 */
using Kestrel.Tidewood.Design;

namespace Kestrel.Tidewood.Game.Tests.Island;

static class ShippedContent
{
    /// <summary>The game's design data, with more JSON fields in one recipe.</summary>
    public static DesignData With(string recipe, string fields)
    {
        // The spacing must match the JSON exactly, since Replace leaves the text as it is when
        // nothing matches.
        var name = $"\"name\": \"{recipe}\",";
        return Edited("recipes", text => text.Replace(name, $"{name} {fields},"));
    }

    /// <summary>The game's design data, with changes to the JSON of one list.</summary>
    public static DesignData Edited(string list, Func<string, string> edit)
    {
        var shipped = Path.Combine(AppContext.BaseDirectory, "content");
        var copy = Directory.CreateTempSubdirectory("tidewood");
        try
        {
            foreach (var file in Directory.EnumerateFiles(shipped, "*", SearchOption.AllDirectories))
            {
                var target = new FileInfo(Path.Combine(copy.FullName, Path.GetRelativePath(shipped, file)));
                target.Directory!.Create();
                var text = File.ReadAllText(file);
                // Matches by prefix, so "recipes" takes in each path that begins with it.
                var isOfList = Path.GetRelativePath(shipped, file).StartsWith(list);
                File.WriteAllText(target.FullName, isOfList ? edit(text) : text);
            }
            return DesignData.Load(copy.FullName).WithoutAutomaticQuests();
        }
        finally
        {
            copy.Delete(recursive: true);
        }
    }
}
