using System.Text.RegularExpressions;

namespace Kestrel.Tidewood.Design.Progression;

/// <summary>What players are called until they name themselves. It is stored in English and shown translated.</summary>
public static partial class DefaultPlayerName
{
    public static string Of(long player) => $"Islander {player}";

    /// <summary>Null for a name of another form. Case doesn't count.</summary>
    public static string? NumberIn(string name) =>
        Form().Match(name) is { Success: true } match ? match.Groups[1].Value : null;

    [GeneratedRegex(@"^islander (\d+)$", RegexOptions.IgnoreCase | RegexOptions.CultureInvariant)]
    private static partial Regex Form();
}
