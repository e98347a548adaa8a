using System.Security.Cryptography;
using System.Text;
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

    /// <summary>
    /// Earlier versions kept a <see cref="DeviceProof.Hash"/>, from which whoever reads the database can make a proof.
    /// This one is longer, and proves nothing.
    /// </summary>
    public byte[] HashOf(string id) =>
        Hash(id) is var hash && hash.SequenceEqual(Hash(OwnersId)) ? Owners : hash;

    /// <summary>
    /// The only player's there ever was, in a world from before it knew its owner. Who has moved only the world doesn't
    /// know them any more. Where others could come in, it may be a friend's, and nobody is found.
    /// </summary>
    public List<byte[]> FindOwners(byte[] device) =>
        device is [] && options.DataFolder is { } folder && !ServerCertificate.IsIn(folder)
            ? database.Read(
                $"SELECT hash FROM login WHERE 1 = (SELECT seq FROM sqlite_sequence WHERE name = 'player')",
                row => row.GetFieldValue<byte[]>(0))
            : [];

    /// <summary>The device that a proof is about, if it was here with an earlier version of the game.</summary>
    public byte[]? FindProven(string proof)
    {
        if (proof == "" || options.Certificate is not { } certificate)
            return null;
        var known = database.Read($"""
            SELECT hash FROM login UNION SELECT device FROM left_player UNION SELECT device FROM signed_out_device
            """, row => row.GetFieldValue<byte[]>(0));
        return known.Find(hash =>
            hash.Length == SHA256.HashSizeInBytes && DeviceProof.Of(hash, certificate.Fingerprint) == proof);
    }

    static byte[] Hash(string id) => SHA512.HashData(Encoding.UTF8.GetBytes(id));
}
