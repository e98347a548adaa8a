using System.Security.Cryptography;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>
/// A random secret in a file that only its owner can read. There is a copy, since nothing else reads what it encrypted.
/// </summary>
static class SecretFile
{
    const int Length = 32;

    /// <param name="folder">Null keeps nothing: the secret lasts as long as the server.</param>
    public static byte[] ReadOrCreate(string? folder, string name)
    {
        if (folder is null)
            return RandomNumberGenerator.GetBytes(Length);
        string[] files = [Path.Combine(folder, name), Path.Combine(folder, $"{name}.copy")];
        var secret = files.Select(Read).FirstOrDefault(known => known != null) ?? RandomNumberGenerator.GetBytes(Length);
        foreach (var file in files.Where(file => Read(file) is null))
            Write(file, secret);
        return secret;
    }

    static byte[]? Read(string file) =>
        File.Exists(file) && File.ReadAllBytes(file) is { Length: Length } secret ? secret : null;

    public static void Write(string path, byte[] secret)
    {
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using var file = new FileStream(path, options);
        file.Write(secret);
    }
}
