using System.Text.Json;

namespace Kestrel.Tidewood.Design.Content;

/// <summary>What checks have to say, each at its line.</summary>
public sealed class ContentReport(string folder, ContentArt? art)
{
    readonly List<ContentProblem> problems = [];

    public string Folder => folder;
    public ContentArt? Art => art;
    internal ContentPlaces Places { get; } = new();
    public IReadOnlyList<ContentProblem> Problems => problems;

    public void Add(ContentProblem problem) => problems.Add(problem);

    /// <param name="isWrong">Whether there is anything to report.</param>
    /// <param name="record">Any object that was read from the content.</param>
    /// <param name="property">Its C# name.</param>
    /// <param name="text">What the author should know.</param>
    public void If(bool isWrong, object record, string property, string text)
    {
        if (isWrong)
            Add(Places.Problem(record, JsonNamingPolicy.CamelCase.ConvertName(property), text));
    }
}
