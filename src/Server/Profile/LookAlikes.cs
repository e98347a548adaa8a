using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Kestrel.Tidewood.Server.Profile;

/// <summary>Names and texts as others see them, whichever letters they are written with.</summary>
static partial class LookAlikes
{
    /// <summary>
    /// Latin letters, each before the others that pass for it. Case counts: a small Greek ν is a v, a large one an N.
    /// </summary>
    static readonly Dictionary<char, char> Foreign = Read("""
        aАаΑαᎪꓮᴀɑⱭ bВвΒβᏴꓐʙ cСсςᏟꓚᴄ dԀԁᎠꓓᴅ eЕеΕεᎬꓰᴇ fꓝꜰ gԌԍᏀꓖɢɡꞬ hНнҺһΗᎻꓧʜհ iıİІіӀӏΙιᏆꓲɪꞮ jЈјᎫꓙᴊ kКкΚκᏦꓗᴋ
        lᏞꓡʟ mМмΜᎷꓟᴍ nпΝηꓠɴո oОоΟοσꓳᴏՕօ pРрΡρᏢꓑᴘ qԚԛ rгᎡᏒꓣʀ sЅѕᏚꓢꜱՏ tТтΤτᎢꓔᴛ uμυᏌꓴᴜՍս vѴѵνᏙꓦᴠ
        wԜԝшωᎳꓪᴡ xХхΧχꓫ yУуΥγᎩꓬʏ zΖᏃꓜᴢ
        """);

    /// <summary>Honest names may differ by these, so they only count where a text is searched for words.</summary>
    static readonly Dictionary<char, char> Similar = Read("""
        aʌλꞻꭺ bƀɓƃьꞵᏼ cͻꮯ dđðɖɗꟈȡꭰ eɇəǝәєξσꭼ fƒϝꞙ gǥɠꮐ hħɦիꮋ ilɨłǀǃɩꞽլꮖꮮ jȷյϳꭻ kƙқҡĸԟⱪꝃꮶ mɱӎꭑᲅՠꮇ nŋɲɳƞπր oøɵөѳѻʘθϙꙩ
        pþƿϸҏƥꮲ qɋʠ rɍɼяꭱ sʂꞩƨꟙꮪ tŧƭƫȶҭꭲ uʉʋџʊꭎꮜ vⱱꮩ wɯաꭐꟺщꮃ xҳӽꭖ yɏүұƴꭚꭹ zƶʐɀȥⱬꮓ
        """);

    static readonly Dictionary<char, char> Digits = Read("o0 i1 e3 a4 s5 t7");

    /// <summary>The form in which names are told apart. Case doesn't count, marks do: Möwe isn't Mowe.</summary>
    public static string Fold(string name) =>
        Replace(name.Normalized(NormalizationForm.FormKC).ToUpperInvariant(), Foreign).ToLowerInvariant();

    /// <summary>
    /// For GLOB: the folded names for which this one passes as it is written, as νera does for Vera, and AIex for Alex.
    /// Within a Latin word, a letter of no Latin alphabet may stand for any: nobody can list them all.
    /// </summary>
    public static string PatternOf(string name) => Word().Replace(name.Normalized(NormalizationForm.FormKC), word =>
    {
        var written = Ring().Replace(Stroke().Replace(word.Value, "[il1]"), "[o0]");
        var pattern = Replace(written, Foreign).ToLowerInvariant();
        return word.Value.Any(char.IsAsciiLetter) ? Stranger().Replace(pattern, "?") : pattern;
    });

    /// <summary>Whether a word of <see cref="WordsOf"/> could be read as another, if most of its letters are clear.</summary>
    public static bool Resembles(string word, string other) =>
        word.Length == other.Length && 2 * word.Count(char.IsAsciiLetter) > word.Length
        && word.Zip(other).All(letters => letters.First == letters.Second || !char.IsAsciiLetter(letters.First));

    /// <summary>For names that only differ by their numbers: there, nobody looks twice at a stroke or a ring.</summary>
    public static string FoldLoosely(string name) => Fold(name).Replace('l', '1').Replace('i', '1').Replace('o', '0');

    /// <summary>
    /// To be compared with those of another text only. Digits are read as gaps, and once more as letters, unless
    /// several begin or end a word: 5h17 is a time.
    /// </summary>
    public static IReadOnlyList<string> WordsOf(string text)
    {
        var visible = string.Concat(text.Normalized(NormalizationForm.FormKD).Where(letter =>
            !NameFeature.IsInvisible(letter) && CharUnicodeInfo.GetUnicodeCategory(letter) is not
                (UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark
                or UnicodeCategory.EnclosingMark or UnicodeCategory.ModifierLetter)));
        var plain = Replace(Replace(visible, Foreign).ToLowerInvariant(), Similar)
            .Replace("rn", "m").Replace("vv", "w");
        return [.. Split(plain), .. Split(DigitsInWords().Replace(plain, digits => Replace(digits.Value, Digits)))];
    }

    static string[] Split(string text) => SpelledOut().Replace(Gap().Replace(text, " "), "").Split(' ');

    static string Replace(string text, Dictionary<char, char> letters) =>
        string.Concat(text.Select(letter => letters.GetValueOrDefault(letter, letter)));

    static Dictionary<char, char> Read(string rows) => (
        from row in rows.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries)
        from letter in row.Skip(1)
        select (letter, row[0])).ToDictionary();

    /// <summary>A capital I, a one, or an l where a capital would stand: nobody can tell which it is.</summary>
    [GeneratedRegex(@"[IІӀΙ1]|\bl")]
    private static partial Regex Stroke();

    [GeneratedRegex("[OОΟ0]")]
    private static partial Regex Ring();

    [GeneratedRegex(@"\w+")]
    private static partial Regex Word();

    /// <summary>A letter that no alphabet of Latin letters has, such as a phonetic sign.</summary>
    [GeneratedRegex(@"[\p{L}-[\u0000-\u02AF\u1E00-\u1EFF]]")]
    private static partial Regex Stranger();

    [GeneratedRegex(@"(?<=\p{L})\d+(?=\p{L})|(?<!\d)\d(?!\d)")]
    private static partial Regex DigitsInWords();

    [GeneratedRegex(@"\P{L}+")]
    private static partial Regex Gap();

    /// <summary>The gaps in "w o r d".</summary>
    [GeneratedRegex(@"(?<=\b\p{L}) (?=\p{L}\b)")]
    private static partial Regex SpelledOut();
}
