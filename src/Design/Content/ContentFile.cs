using System.Text.Json;

namespace Kestrel.Tidewood.Design.Content;

/// <summary>A JSON file with comments and trailing commas.</summary>
/// <param name="name">Relative to the content folder, with forward slashes.</param>
/// <param name="bytes">Its text.</param>
/// <param name="isPatch">Its records take the place of others.</param>
sealed class ContentFile(string name, byte[] bytes, bool isPatch = false)
{
    static readonly JsonReaderOptions Relaxed = new()
    {
        CommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
    };

    public bool IsPatch => isPatch;

    public Utf8JsonReader Open()
    {
        var json = new Utf8JsonReader(bytes, Relaxed);
        json.Read();
        return json;
    }

    /// <summary>Reports the first place where the text isn't JSON.</summary>
    public bool IsReadable(Action<ContentProblem> report)
    {
        try
        {
            var json = Open();
            while (json.Read()) { }
            return true;
        }
        catch (JsonException error)
        {
            var reason = error.Message.Split(" LineNumber")[0];
            report(new(name, (int)(error.LineNumber ?? 0) + 1, $"this isn't JSON: {reason}"));
            return false;
        }
    }

    public ContentProblem Problem(long offset, string text) =>
        new(name, bytes.AsSpan(0, (int)offset).Count((byte)'\n') + 1, text);
}
