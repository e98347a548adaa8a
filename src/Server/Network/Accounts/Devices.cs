using System.Security.Cryptography;
using System.Text;
using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server.Disk;

namespace Kestrel.Tidewood.Server.Network.Accounts;

/// <summary>Tells devices apart by hashes of their ids, which are all that the database keeps of them.</summary>
sealed class Devices(ServerOptions options, Database database, Tokens tokens)
{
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
        Hash(id) is var hash && hash.SequenceEqual(Hash(OwnersId)) ? WhoIsWho.Owner : hash;

    /// <summary>The device that a proof is about, if it was here with an earlier version of the game.</summary>
    public byte[]? FindProven(string proof) => proof != "" && options.Certificate is { } certificate
        ? database.Read($"SELECT device FROM login WHERE length(device) = {DeviceProof.HashLength}",
            row => row.GetFieldValue<byte[]>(0)).Find(hash => DeviceProof.Of(hash, certificate.Fingerprint) == proof)
        : null;

    static byte[] Hash(string id) => SHA512.HashData(Encoding.UTF8.GetBytes(id));
}
