/*
 * Holds a problem with its file and line, and an exception that carries a whole list of them but
 * shows at most twenty in its message.
 */
namespace Kestrel.Tidewood.Design.Content;

/// <summary>Something an author must put right.</summary>
public sealed record ContentProblem(string File, int Line, string Text)
{
    public override string ToString() => $"{File}:{Line}: {Text}";
}

public sealed class ContentException(IReadOnlyList<ContentProblem> problems)
    : Exception(string.Join(Environment.NewLine, problems.Take(20)))
{
    public IReadOnlyList<ContentProblem> Problems => problems;
}
