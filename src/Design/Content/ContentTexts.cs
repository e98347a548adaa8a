/*
 * Reads files that hold one flat object of keys and texts. Read returns the entries in file order
 * with their offsets, repeated keys included, so that a check can point at each. Load turns them
 * into a dictionary and throws if anything was reported. Both use the default group, so a group's
 * folder has no effect on texts.
 */
using System.Text.Json;

namespace Kestrel.Tidewood.Design.Content;

/// <summary>The texts of one language, by key, ignoring case: "texts/en.json" and all files in "texts/en".</summary>
public static class ContentTexts
{
    /// <exception cref="ContentException">A file can't be read.</exception>
    public static IReadOnlyDictionary<string, string> Load(string folder, string language)
    {
        var problems = new List<ContentProblem>();
        // A later text replaces an earlier one, even if their keys differ in case.
        var texts = new Dictionary<string, string>(StringComparer.OrdinalIgnoreCase);
        foreach (var (key, text, _, _) in Read(folder, language, problems.Add))
            texts[key] = text;
        return problems.Count == 0 ? texts : throw new ContentException(problems);
    }

    internal static List<(string Key, string Text, ContentFile File, long Offset)> Read(
        string folder, string language, Action<ContentProblem> report)
    {
        var texts = new List<(string, string, ContentFile, long)>();
        foreach (var file in new ContentFolder(folder, DesignData.DefaultGroup, report).Of($"texts/{language}"))
        {
            var json = file.Open();
            while (json.Read() && json.TokenType == JsonTokenType.PropertyName)
            {
                var key = json.GetString()!;
                var offset = json.TokenStartIndex;
                json.Read();
                if (json.TokenType == JsonTokenType.String)
                    texts.Add((key, json.GetString()!, file, offset));
                else
                    report(file.Problem(offset, $"the text of \"{key}\" belongs in quotes"));
                // Does nothing after a text, but moves past an object or list so that the next
                // Read finds a key.
                json.Skip();
            }
        }
        return texts;
    }
}
