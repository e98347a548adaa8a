using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Profile;

/// <summary>What players write for others to read.</summary>
static class PlayerTexts
{
    /// <summary>Only whole words count, so that harmless ones which contain them pass.</summary>
    static readonly HashSet<string> Blocked =
    [
        .. LookAlikes.WordsOf("asshole bitch cunt fuck fucking nazi shit whore"),
        .. LookAlikes.WordsOf("arschloch fotze hure hurensohn scheiße scheisse wichser"),
    ];

    /// <summary>Further line breaks become spaces.</summary>
    const int MaxLines = 10;

    /// <summary>They turn the rest of a line around, also what the game writes after them.</summary>
    const string DirectionMarks = "\u061C\u200E\u200F\u202A\u202B\u202C\u202D\u202E\u2066\u2067\u2068\u2069";

    /// <summary>Returns the text as it is stored: trimmed, and without control characters but line breaks.</summary>
    public static string Check(string text, int maxLength, StatusCode tooLong)
    {
        var lines = text.ReplaceLineEndings("\n").Trim().Split('\n', MaxLines);
        lines[^1] = lines[^1].Replace('\n', ' ');
        var clean = string.Concat(string.Join('\n', lines).Where(IsAllowed)).Trim();
        if (clean.Length > maxLength)
            throw new Refused(tooLong);
        return HasBlockedWord(clean) ? throw new Refused(StatusCode.TextBlocked) : clean;
    }

    public static bool HasBlockedWord(string text) => LookAlikes.WordsOf(text).Any(Blocked.Contains);

    static bool IsAllowed(char letter) =>
        letter == '\n' || !char.IsControl(letter) && !DirectionMarks.Contains(letter);
}
