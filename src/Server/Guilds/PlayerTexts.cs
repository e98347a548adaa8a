using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Profile;

namespace Kestrel.Tidewood.Server.Guilds;

/// <summary>What players write for others to read.</summary>
static class PlayerTexts
{
    /// <summary>Only whole words count, so that harmless ones which contain them pass.</summary>
    static readonly HashSet<string> Blocked =
    [
        "asshole", "bitch", "cunt", "fuck", "fucking", "nazi", "shit", "whore",
        "arschloch", "fotze", "hure", "hurensohn", "scheiße", "scheisse", "wichser",
    ];

    /// <summary>Returns the text as it is stored: trimmed, and without control characters but line breaks.</summary>
    public static string Check(string text, int maxLength, StatusCode tooLong)
    {
        var clean = string.Concat(text.Where(letter => letter == '\n' || !char.IsControl(letter))).Trim();
        if (clean.Length > maxLength)
            throw new Refused(tooLong);
        return HasBlockedWord(clean) ? throw new Refused(StatusCode.TextBlocked) : clean;
    }

    public static bool HasBlockedWord(string text) => WordsOf(text).Any(Blocked.Contains);

    /// <summary>In lower case, and as they are read: an invisible character divides no word.</summary>
    public static string[] WordsOf(string text) => TakenNames.Fold(string.Concat(
        from letter in text
        where !NameFeature.IsInvisible(letter)
        select char.IsLetter(letter) ? letter : ' ')).Split(' ');
}
