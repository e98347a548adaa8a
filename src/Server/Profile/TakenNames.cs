using System.Globalization;
using Kestrel.Tidewood.Design;
using Kestrel.Tidewood.Design.Neighbours;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;

namespace Kestrel.Tidewood.Server.Profile;

/// <summary>No two players have names that differ only in case, or by letters that look alike.</summary>
sealed class TakenNames(DesignData design, Database database) : Feature
{
    /// <summary>How the names begin that players have until they choose one, in all languages.</summary>
    readonly string[] defaultNames =
    [
        FoldWithoutGaps(DefaultPlayerName.Of(0)[..^1]),
        .. design.NeighbourLines.Where(lines => lines.Occasion == ChatOccasion.Nameless)
            .SelectMany(lines => lines.Lines).Select(line => FoldWithoutGaps(line.Replace("{0}", ""))),
    ];

    public override IEnumerable<SetUpStep<World>> WorldSetUp =>
        [new("takenNames", _ => AddSavedNames()), new("moreLookAlikes", _ => FoldSavedNames())];

    /// <summary>
    /// Frees the player's former name. A default name, or what passes for one, is kept for the player whose number it
    /// bears.
    /// </summary>
    public bool TryTake(long player, string name)
    {
        var folded = LookAlikes.Fold(name);
        if (!name.All(char.IsLetter) && IsAnothersNumber(player, FoldWithoutGaps(name)))
            return false;
        var owners = database.Read($"""
            SELECT player FROM taken_name WHERE name = {folded} OR name GLOB {LookAlikes.PatternOf(name)}
            """, row => row.GetInt64(0));
        if (owners.Exists(owner => owner != player))
            return false;
        database.Change($"INSERT OR REPLACE INTO taken_name VALUES ({folded}, {player})");
        return true;
    }

    bool IsAnothersNumber(long player, string name) => Array.Exists(defaultNames, start =>
        name.StartsWith(start, StringComparison.Ordinal) && name[start.Length..] is { Length: > 0 } number
        && number.All(char.IsDigit) && number != player.ToString(CultureInfo.InvariantCulture));

    static string FoldWithoutGaps(string name) =>
        string.Concat(LookAlikes.FoldLoosely(name).Where(char.IsLetterOrDigit));

    void AddSavedNames()
    {
        var saved = database.Read($"SELECT player, name FROM profile", row => (row.GetInt64(0), row.GetString(1)));
        foreach (var (player, name) in saved)
            TryTake(player, name);
    }

    /// <summary>
    /// Earlier versions told look-alikes apart. Of two names that now are one, the later stays as it was.
    /// </summary>
    void FoldSavedNames()
    {
        foreach (var name in database.Read($"SELECT name FROM taken_name", row => row.GetString(0)))
            if (LookAlikes.Fold(name) is var folded && folded != name)
                database.Change($"UPDATE OR IGNORE taken_name SET name = {folded} WHERE name = {name}");
        foreach (var name in database.Read($"SELECT name FROM guild_name", row => row.GetString(0)))
            if (LookAlikes.Fold(name) is var folded && folded != name)
                database.Change($"UPDATE OR IGNORE guild_name SET name = {folded} WHERE name = {name}");
    }
}
