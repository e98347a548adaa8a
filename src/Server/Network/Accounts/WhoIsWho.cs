using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;

namespace Kestrel.Tidewood.Server.Network.Accounts;

/// <summary>
/// Which island a device opens:
/// <list type="number">
/// <item>Each device has a secret id, and is on one island. With an id that nobody knows, an island begins.</item>
/// <item>Whoever knows an island's login comes in from any device.</item>
/// <item>A device may go back to an island that it has left, but needs the login if there is one.</item>
/// <item>A new login signs all other devices out.</item>
/// <item>The last two rules don't bind the game of whoever owns the world, while it is at home.</item>
/// </list>
/// All of it is in the tables "login" and "email_login", and nobody keeps anything that outlives a change there. So a
/// host may put back a copy of them, or give a device another island, and all come to where they belong.
/// </summary>
sealed class WhoIsWho(ServerOptions options, Database database)
{
    const int MaxDevices = 32;

    /// <summary>
    /// Of the islands of a device, and of the devices that an island has signed out, the latest count. Nobody has so
    /// many, but a stranger could pile up thousands, and each question about them would hold up everybody.
    /// </summary>
    const int MaxRemembered = 100;

    /// <summary>
    /// Stands for the game of whoever owns the world, and is no device's hash. So that game is known again with
    /// whatever it has forgotten, and after the world has moved to another computer.
    /// </summary>
    public static readonly byte[] Owner = [];

    public long? IslandOf(byte[] device) => Islands(device, "here") is [var island] ? island : null;

    public List<long> LeftBy(byte[] device) => Islands(device, "left");

    public long? SignedOutFrom(byte[] device) => Islands(device, "signed out") is [var latest, ..] ? latest : null;

    /// <summary>Whether the device is on the player's island, or may go back there.</summary>
    public bool Opens(byte[] device, long player) => IslandOf(device) == player || LeftBy(device).Contains(player);

    /// <summary>
    /// In a world from before it knew its owner, that is the only player there ever was, but for simulated ones. Where
    /// others could come in, it may be a friend. Call before any can.
    /// </summary>
    public void LearnOwner()
    {
        if (options.Certificate?.IsNew ?? options.DataFolder is { } folder && !ServerCertificate.IsIn(folder))
            database.Change($"""
                UPDATE player SET device = {Owner}
                WHERE id IN (SELECT player FROM login WHERE length(device) = {DeviceProof.HashLength})
                AND 1 = (SELECT seq FROM sqlite_sequence WHERE name = 'player') - (SELECT count(*) FROM player_state
                    WHERE domain = 'profile' AND document ->> 'Neighbour' IS NOT NULL)
                """);
    }

    public void Begin(byte[] device, long player)
    {
        database.Change($"UPDATE player SET device = {device} WHERE id = {player}");
        Enter(device, player);
    }

    public void Enter(byte[] device, long player)
    {
        var others = database.Read(
            $"SELECT 1 FROM login WHERE player = {player} AND state = 'here' AND device != {device}", _ => true);
        if (others.Count >= MaxDevices && device is not [])
            throw new Refused(StatusCode.InvalidData);
        Leave(device);
        database.Change($"INSERT OR REPLACE INTO login VALUES ({device}, {player}, 'here')");
    }

    /// <summary>The island of a device that is new here, but may be known by former ids.</summary>
    public long? Recognize(byte[] device, List<byte[]> former)
    {
        foreach (var id in former.Where(id => id is not [] && !id.SequenceEqual(device)))
            TakeOver(device, id);
        // If the owner was signed out elsewhere, on a visit, home is where they began.
        if (IslandOf(device) is null && former.Append(device).Any(id => id is [])
            && Islands(Owner, "here").Concat(OwnersHome()).ToList() is [var home, ..])
            Enter(device, home);
        return IslandOf(device);
    }

    /// <summary>Call when the player has a new login.</summary>
    public void SignOutOthers(long player, byte[] device) => SignOut(player, $"""
        UPDATE login SET state = 'signed out' WHERE player = {player} AND device != {device}
        AND device IN (SELECT device FROM bound_login WHERE player = {player})
        """);

    /// <summary>Lets the device go to an island that it isn't on.</summary>
    public void ShowWay(byte[] device, long player) =>
        database.Change($"INSERT OR REPLACE INTO login VALUES ({device}, {player}, 'left')");

    /// <summary>
    /// Others may know a former id, so it ends, and a copy of the game that still has it learns that it was signed out.
    /// Should several lead to islands, the device has left all but the first.
    /// </summary>
    void TakeOver(byte[] device, byte[] former)
    {
        var player = IslandOf(former);
        if (IslandOf(device) is not null)
            Leave(former);
        database.Change($"""
            INSERT INTO login SELECT {device}, player, state FROM login WHERE rowid IN (
                SELECT rowid FROM login WHERE device = {former} ORDER BY state = 'here' DESC, rowid DESC
                LIMIT max(1, {MaxRemembered} - (SELECT count(*) FROM login WHERE device = {device})))
            ON CONFLICT (device, player) DO UPDATE SET state = 'here' WHERE excluded.state = 'here'
            """);
        if (device is []) // Where others began makes no difference, and a stranger could have begun thousands.
            database.Change($"UPDATE player SET device = {device} WHERE device = {former}");
        database.Change($"DELETE FROM login WHERE device = {former}");
        if (player is not null)
            SignOut(player.Value, $"INSERT INTO login VALUES ({former}, {player}, 'signed out')");
    }

    /// <summary>Others may use the device, so the way back to an island with a login is that login.</summary>
    void Leave(byte[] device)
    {
        database.Change($"""
            DELETE FROM login WHERE device = {device} AND state = 'here'
            AND player IN (SELECT player FROM bound_login WHERE device = {device})
            """);
        database.Change($"UPDATE login SET state = 'left' WHERE device = {device} AND state = 'here'");
    }

    void SignOut(long player, FormattableString statement)
    {
        database.Change(statement);
        database.Change($"""
            DELETE FROM login WHERE rowid IN (SELECT rowid FROM login WHERE player = {player} AND state = 'signed out'
                ORDER BY rowid DESC LIMIT -1 OFFSET {MaxRemembered})
            """);
    }

    List<long> OwnersHome() => database.Read($"SELECT id FROM player WHERE device = {Owner}", row => row.GetInt64(0));

    /// <summary>The latest first, without what a host has mistyped or deleted by hand.</summary>
    List<long> Islands(byte[] device, string state) => database.Read($"""
        SELECT player FROM login JOIN player ON id = player WHERE login.device = {device} AND state = {state}
        ORDER BY login.rowid DESC LIMIT {MaxRemembered}
        """, row => row.GetInt64(0));
}
