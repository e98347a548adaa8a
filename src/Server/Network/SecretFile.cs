using System.Security.Cryptography;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>A random secret in a file that only its owner can read.</summary>
static class SecretFile
{
    public const int Length = 32;

    public static byte[] ReadOrCreate(string path)
    {
        if (File.Exists(path) && File.ReadAllBytes(path) is { Length: Length } known)
            return known;

        var secret = RandomNumberGenerator.GetBytes(Length);
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using var file = new FileStream(path, options);
        file.Write(secret);
        return secret;
    }
}
