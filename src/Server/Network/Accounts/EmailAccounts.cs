using Kestrel.Tidewood.Server.Core;
using Kestrel.Tidewood.Server.Disk;

namespace Kestrel.Tidewood.Server.Network.Accounts;

/// <summary>Which address and password belong to which player: at most one address each.</summary>
sealed class EmailAccounts(Database database, Clock clock, Addresses addresses)
{
    public EmailAccount? Find(string address) => database.Read(
        $"SELECT player, hex(password) FROM email_login WHERE address = {addresses.Encrypt(address)}",
        row => new EmailAccount(row.GetInt64(0), row.GetString(1))) is [var account] ? account : null;

    public string? AddressOf(long player) => database.Read(
        $"SELECT address FROM email_login WHERE player = {player}",
        row => addresses.Decrypt(row.GetFieldValue<byte[]>(0))) is [var address] ? address : null;

    /// <summary>Another one after each change of the player's login. It is no secret; null if there is no player.</summary>
    public string? MarkOf(long player) => database.Read(
        $"SELECT hex(login_mark) FROM player WHERE id = {player}", row => row.GetString(0)).SingleOrDefault();

    public string Check(string? address, long player) =>
        address is null ? "Malformed"
        : Find(address) is not { } account ? "Ok"
        : account.Player == player ? "Is_Your_Email"
        : "Is_In_Use";

    public void Link(long player, string address, byte[] password) => database.Change($"""
        INSERT INTO email_login (player, address, password)
        VALUES ({player}, {addresses.Encrypt(address)}, {password})
        ON CONFLICT (player) DO UPDATE SET address = excluded.address, password = excluded.password
        """);

    public void Unlink(long player) => database.Change($"DELETE FROM email_login WHERE player = {player}");

    /// <summary>Only records the request: this server sends no mail.</summary>
    public void RequestVerification(long player) =>
        database.Change($"UPDATE email_login SET verification_wish = {clock.Now} WHERE player = {player}");
}

/// <summary>Two readings are equal only if the password wasn't set anew between them.</summary>
/// <param name="Password">Its hash, in hexadecimal digits.</param>
sealed record EmailAccount(long Player, string Password);
