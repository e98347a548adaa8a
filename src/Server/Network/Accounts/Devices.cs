using System.Security.Cryptography;
using System.Text;

namespace Kestrel.Tidewood.Server.Network.Accounts;

/// <summary>Tells devices apart by hashes of their ids, which are all that the database keeps of them.</summary>
sealed class Devices(Tokens tokens)
{
    /// <summary>
    /// Stands for the game of whoever owns the world, and is no device's hash. So that game is known again with
    /// whatever it has forgotten, and after the world has moved to another computer.
    /// </summary>
    static readonly byte[] Owners = [];

    /// <summary>
    /// What the owner's game has for a device id. It follows from a file that lies beside the world: who can read that
    /// has the whole world.
    /// </summary>
    public string OwnersId { get; } = tokens.Sign(nameof(OwnersId));

    public byte[] HashOf(string id) => Hash(id) is var hash && hash.SequenceEqual(Hash(OwnersId)) ? Owners : hash;

    static byte[] Hash(string id) => SHA256.HashData(Encoding.UTF8.GetBytes(id));
}
