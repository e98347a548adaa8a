using System.Security.Cryptography;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>A random secret in a file that only its owner can read.</summary>
static class SecretFile
{
    const int Length = 32;

    /// <param name="folder">Null keeps nothing: the secret lasts as long as the server.</param>
    public static byte[] ReadOrCreate(string? folder, string name)
    {
        if (folder is null)
            return RandomNumberGenerator.GetBytes(Length);
        var path = Path.Combine(folder, name);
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
