using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Disk;

namespace Kestrel.Tidewood.Server.Network.Accounts;

/// <summary>Tells devices apart by hashes of their ids, which are all that the database keeps of them.</summary>
sealed class Devices(ServerOptions options, Database database, Tokens tokens)
{
    /// <summary>
    /// Stands for the game of whoever owns the world, and is no device's hash. So that game is known again with
    /// whatever it has forgotten, and after the world has moved to another computer.
    /// </summary>
    public static readonly byte[] Owners = [];

    /// <summary>
    /// What the owner's game has for a device id. It follows from a file that lies beside the world: who can read that
    /// has the whole world.
    /// </summary>
    public string OwnersId { get; } = tokens.Sign(nameof(OwnersId));

    public byte[] HashOf(string id) =>
        DeviceProof.Hash(id) is var hash && hash.SequenceEqual(DeviceProof.Hash(OwnersId)) ? Owners : hash;

    /// <summary>The device that a proof is about, if it was ever here. The owner has nothing to prove.</summary>
    public byte[]? FindProven(string proof)
    {
        if (proof == "" || options.Certificate is not { } certificate)
            return null;
        var known = database.Read($"""
            SELECT hash FROM login UNION SELECT device FROM left_player UNION SELECT device FROM signed_out_device
            """, row => row.GetFieldValue<byte[]>(0));
        return known.Find(hash => hash is not [] && DeviceProof.Of(hash, certificate.Fingerprint) == proof);
    }
}
