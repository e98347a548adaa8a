using System.Text;
using System.Text.RegularExpressions;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;

namespace Kestrel.Tidewood.Server.Profile;

/// <summary>No two players have names that differ only in case or in how a letter is encoded.</summary>
sealed partial class TakenNames(Database database) : Feature
{
    public override IEnumerable<SetUpStep<World>> WorldSetUp => [new("takenNames", _ => AddSavedNames())];

    public static string DefaultOf(long player) => $"Islander {player}";

    /// <summary>Frees the player's former name. A default name is kept for the player whose number it bears.</summary>
    public bool TryTake(long player, string name)
    {
        var folded = Fold(name);
        if (DefaultName().IsMatch(folded) && folded != Fold(DefaultOf(player)))
            return false;
        var owners = database.Read($"SELECT player FROM taken_name WHERE name = {folded}", row => row.GetInt64(0));
        if (owners.Exists(owner => owner != player))
            return false;
        database.Change($"INSERT OR REPLACE INTO taken_name VALUES ({folded}, {player})");
        return true;
    }

    public static string Fold(string name) =>
        name.Normalize(NormalizationForm.FormKC).ToUpperInvariant().ToLowerInvariant();

    void AddSavedNames()
    {
        var saved = database.Read($"SELECT player, name FROM profile", row => (row.GetInt64(0), row.GetString(1)));
        foreach (var (player, name) in saved)
            TryTake(player, name);
    }

    [GeneratedRegex(@"^islander \d+$")]
    private static partial Regex DefaultName();
}
