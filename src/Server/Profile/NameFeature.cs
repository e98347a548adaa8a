using System.Globalization;
using System.Text.RegularExpressions;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Island;

namespace Kestrel.Tidewood.Server.Profile;

/// <summary>Players name themselves and their islands.</summary>
sealed partial class NameFeature(DesignData design, TakenNames names) : Feature
{
    /// <summary>Names that could pass for the game's staff, also at either end of a word: not badminton.</summary>
    static readonly string[] Reserved = ["admin", "moderator", "support", "tidewood"];

    /// <summary>The game's own names. They only count as whole words: an observer may come.</summary>
    static readonly string[] ReservedWords = ["server", "system"];

    static readonly string Odile = LookAlikes.WordsOf("Odile")[0];

    /// <summary>Far more than a name needs: a busy machine's pauses count, too.</summary>
    static readonly TimeSpan RegexTimeout = TimeSpan.FromSeconds(1);

    public override HookOrder Order => HookOrder.Profile;

    public override IEnumerable<SetUpStep<Player>> PlayerSetUp =>
        [new("name", GiveDefaultName)];

    [Command(CommandCode.ChangePlayerName)]
    ChangePlayerNameResponse RenamePlayer(Player player, ChangePlayerNameRequest request)
    {
        var rules = design.Constants;
        var name = Check(
            request.PlayerName, rules.PlayerNameLengthMin, rules.PlayerNameLengthMax, rules.RegExPlayerNameFull);
        if (IsOdile(name) || Title().IsMatch(LookAlikes.Fold(name)))
            throw new Refused(StatusCode.NameBlocked);
        if (!names.TryTake(player.Id, name))
            throw new Refused(StatusCode.NameInUse);
        player.Profile.Name = name;
        player.Report(new PlayerRenamed());
        return new() { PlayerName = name };
    }

    [Command(CommandCode.ChangeIslandName)]
    ChangeIslandNameResponse RenameIsland(Player player, ChangeIslandNameRequest request)
    {
        var ground = player.Island.FindGround(new(request.BalancingId))
            ?? throw new Refused(StatusCode.InvalidIslandId);
        var rules = design.Constants;
        ground.Name = Check(
            request.Name, rules.IslandNameLengthMin, rules.IslandNameLengthMax, rules.RegExIslandNameFull);
        player.Report(new IslandRenamed(ground.Type));
        return new() { Island = ground.ToNameParam() };
    }

    /// <summary>Returns the name as it is stored, or refuses it.</summary>
    public static string Check(string text, int minLength, int maxLength, string pattern)
    {
        var typed = string.Concat(text.Where(letter => !char.IsControl(letter))).Trim();
        // At most four characters make one. To normalize thousands of marks takes many seconds.
        if (typed.Length > 4 * maxLength)
            throw new Refused(StatusCode.NameTooLong);
        var name = typed.Normalized();
        StatusCode? problem =
            name.Length < minLength ? StatusCode.NameTooShort
            : name.Length > maxLength ? StatusCode.NameTooLong
            : name.Any(IsInvisible) || !Regex.IsMatch(name, pattern, RegexOptions.CultureInvariant, RegexTimeout)
                ? StatusCode.InvalidTextCharacters
            : LookAlikes.WordsOf(name).Any(IsReserved) || PlayerTexts.HasBlockedWord(name) ? StatusCode.NameBlocked
            : null;
        return problem is { } reason ? throw new Refused(reason) : name;
    }

    /// <summary>Whether a player or a guild would pass for the harbour master, who speaks for the game.</summary>
    public static bool IsOdile(string name) =>
        LookAlikes.WordsOf(name).Any(word => LookAlikes.Resembles(word, Odile));

    static bool IsReserved(string word) =>
        ReservedWords.Any(name => LookAlikes.Resembles(word, name)) || word.Contains("tidewood")
        || Reserved.Any(name => word.Length >= name.Length
            && (LookAlikes.Resembles(word[..name.Length], name) || LookAlikes.Resembles(word[^name.Length..], name)));

    /// <summary>What the world's host and the harbour master are called. Höst is another word.</summary>
    [GeneratedRegex(@"(?<!\p{L})(h[o0]st|harb[o0]u?r[ -]?master|hafen[ -]?meister(in)?)(?!\p{L})")]
    private static partial Regex Title();

    static void GiveDefaultName(Player player)
    {
        if (player.Profile.Neighbour is null)
            player.Profile.Name = DefaultPlayerName.Of(player.Id);
    }

    /// <summary>The Hangul fillers count as letters, and variation selectors as marks, but show nothing.</summary>
    public static bool IsInvisible(char letter) =>
        letter is '\u115F' or '\u1160' or '\u3164' or '\uFFA0' or '\u034F' or '\u17B4' or '\u17B5'
            or (>= '\u180B' and <= '\u180F') or (>= '\uFE00' and <= '\uFE0F')
        || char.GetUnicodeCategory(letter) is UnicodeCategory.Format or UnicodeCategory.OtherNotAssigned;
}

sealed record PlayerRenamed : Fact;
