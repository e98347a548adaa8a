using System.Security.Cryptography;
using Kestrel.Tidewood.Server.Disk;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>
/// A secret in a file that only its owner can read. There is a copy, since nothing else can take its place: it reads
/// what it encrypted, or proves who the server is.
/// </summary>
static class SecretFile
{
    const int Length = 32;

    /// <summary>Random bytes.</summary>
    /// <param name="folder">Null keeps nothing: the secret lasts as long as the server.</param>
    public static byte[] ReadOrCreate(string? folder, string name) => folder is null
        ? RandomNumberGenerator.GetBytes(Length)
        : ReadOrCreate(folder, name, () => RandomNumberGenerator.GetBytes(Length), IsWhole);

    /// <param name="isWhole">Tells a secret from what a damaged file holds.</param>
    public static byte[] ReadOrCreate(string folder, string name, Func<byte[]> create, Func<byte[], bool> isWhole)
    {
        string[] files = [Path.Combine(folder, name), Path.Combine(folder, $"{name}.copy")];
        var found = files.Select(file => File.Exists(file) ? File.ReadAllBytes(file) : []).ToArray();
        var secret = found.FirstOrDefault(isWhole) ?? create();
        foreach (var (file, bytes) in files.Zip(found))
            if (!isWhole(bytes))
                Write(file, secret);
        return secret;
    }

    /// <summary>A file that was being written when the power failed may hold nothing but zeros.</summary>
    static bool IsWhole(byte[] secret) => secret.Length == Length && secret.AsSpan().ContainsAnyExcept((byte)0);

    static void Write(string path, byte[] secret)
    {
        using var file = PrivateFile.Create(path);
        file.Write(secret);
    }
}
