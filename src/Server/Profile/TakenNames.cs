using System.Text;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;

namespace Kestrel.Tidewood.Server.Profile;

/// <summary>No two players have names that differ only in case or in how a letter is encoded.</summary>
sealed class TakenNames(Database database) : Feature
{
    public override IEnumerable<SetUpStep<World>> WorldSetUp => [new("takenNames", _ => AddSavedNames())];

    /// <summary>Frees the player's former name. A default name is kept for the player whose number it bears.</summary>
    public bool TryTake(long player, string name)
    {
        var folded = Fold(name);
        if (DefaultPlayerName.NumberIn(folded) is not null && folded != Fold(DefaultPlayerName.Of(player)))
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
}
