using System.Security.Cryptography;
using System.Text;

namespace Kestrel.Tidewood.Protocol;

/// <summary>
/// Shows one server that a device knows an id, without telling it: others may know the player by the same one.
/// </summary>
public static class DeviceProof
{
    public const int HashLength = SHA256.HashSizeInBytes;

    public static byte[] Hash(string id) => SHA256.HashData(Encoding.UTF8.GetBytes(id));

    /// <param name="fingerprint">Of the server's own certificate. Nobody else can use the proof.</param>
    public static string Of(byte[] hash, string fingerprint) =>
        Convert.ToHexStringLower(HMACSHA256.HashData(hash, Encoding.UTF8.GetBytes(fingerprint)));
}
