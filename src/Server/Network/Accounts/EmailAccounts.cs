using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;

namespace Kestrel.Tidewood.Server.Network.Accounts;

/// <summary>Which address and password belong to which player: at most one address each.</summary>
sealed class EmailAccounts(Database database, Clock clock, Addresses addresses)
{
    const int MaxSignedOut = 100;

    public EmailAccount? Find(string address) => database.Read(
        $"SELECT player, password FROM email_login WHERE address = {addresses.Encrypt(address)}",
        row => new EmailAccount(row.GetInt64(0), row.GetFieldValue<byte[]>(1))) is [var account] ? account : null;

    /// <param name="isGuest">Only a guest is bound by the login that a guest has set up.</param>
    public string? AddressOf(long player, bool isGuest = true) => database.Read(
        $"SELECT address FROM email_login WHERE player = {player} AND is_guests <= {isGuest}",
        row => addresses.Decrypt(row.GetFieldValue<byte[]>(0))) is [var address] ? address : null;

    /// <summary>
    /// Whether the device has come by an e-mail login, or from another player, and not begun as this one. Null if it
    /// doesn't sign in as this player.
    /// </summary>
    public bool? IsGuest(long player, byte[] device) => database.Read(
        $"SELECT is_guest FROM login WHERE player = {player} AND hash = {device}",
        row => row.GetBoolean(0)) is [var isGuest] ? isGuest : null;

    /// <summary>From whom the device was signed out.</summary>
    public long? SignedOutFrom(byte[] device) => database.Read(
        $"SELECT player FROM signed_out_device WHERE device = {device}", row => row.GetInt64(0))
        is [var player] ? player : null;

    /// <summary>How often the player's address or password has changed.</summary>
    public int GenerationOf(long player) => database.Read(
        $"""
        SELECT generation FROM email_login WHERE player = {player}
        UNION ALL SELECT generation FROM yielded_login WHERE player = {player}
        """,
        row => row.GetInt32(0)).DefaultIfEmpty().Max();

    public string Check(string? address, long player) =>
        address is null ? "Malformed"
        : Find(address) is not { } account ? "Ok"
        : account.Player == player ? "Is_Your_Email"
        : "Is_In_Use";

    /// <summary>From now on the login is the way back to this player, for devices that have left them too.</summary>
    public void Link(long player, string address, byte[] password, bool isGuest = false)
    {
        database.Change($"""
            INSERT INTO email_login (player, address, password, generation, is_guests)
            VALUES ({player}, {addresses.Encrypt(address)}, {password}, {GenerationOf(player)}, {isGuest})
            ON CONFLICT (player) DO UPDATE
            SET address = excluded.address, password = excluded.password, is_guests = min(is_guests, excluded.is_guests)
            """);
        database.Change($"DELETE FROM left_player WHERE player = {player}");
    }

    /// <summary>
    /// Ends all tokens, and the other devices that the player's login binds: whoever knew an earlier one may have added
    /// them. The game of whoever owns the world stays on the island that it began, as it has the whole world.
    /// </summary>
    public void SignOutOthers(long player, byte[] device)
    {
        database.Change($"UPDATE email_login SET generation = generation + 1 WHERE player = {player}");
        var others = database.Read($"""
            SELECT hash FROM login WHERE player = {player} AND hash != {device}
            AND is_guest >= (SELECT is_guests FROM email_login WHERE player = {player})
            AND (is_guest OR hash != {Devices.Owners})
            """, row => row.GetFieldValue<byte[]>(0));
        foreach (var other in others)
            SignOut(player, other);
    }

    public void SignOut(long player, byte[] device)
    {
        database.Change($"DELETE FROM login WHERE hash = {device}");
        database.Change($"INSERT OR REPLACE INTO signed_out_device (device, player) VALUES ({device}, {player})");
        database.Change($"""
            DELETE FROM signed_out_device WHERE player = {player} AND number NOT IN
            (SELECT number FROM signed_out_device WHERE player = {player} ORDER BY number DESC LIMIT {MaxSignedOut})
            """);
    }

    /// <summary>
    /// Frees a player's address for another, whose devices become a way back to the first. The first one's tokens end.
    /// </summary>
    public void Yield(long from, long to)
    {
        if (database.Read($"SELECT 1 FROM login WHERE player = {to}", _ => true).Count == 0)
            throw new Refused(StatusCode.InvalidData);

        database.Change($"INSERT OR REPLACE INTO yielded_login VALUES ({from}, {GenerationOf(from) + 1})");
        database.Change($"DELETE FROM email_login WHERE player = {from}");
        database.Change($"INSERT OR IGNORE INTO left_player SELECT hash, {from} FROM login WHERE player = {to}");
    }

    /// <summary>Only records the request: this server sends no mail.</summary>
    public void RequestVerification(long player) =>
        database.Change($"UPDATE email_login SET verification_wish = {clock.Now} WHERE player = {player}");
}

/// <summary>Two readings are equal only if the password wasn't set anew between them.</summary>
sealed record EmailAccount(long Player, byte[] Password)
{
    public bool Equals(EmailAccount? other) => Player == other?.Player && Password.SequenceEqual(other.Password);

    public override int GetHashCode() => Player.GetHashCode();
}
