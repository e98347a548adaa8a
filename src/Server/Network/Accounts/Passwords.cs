using System.Security.Cryptography;

namespace Kestrel.Tidewood.Server.Network.Accounts;

/// <summary>Keeps passwords in a form that takes long to guess.</summary>
sealed class Passwords
{
    const int MinLength = 8, MaxLength = 64, SaltSize = 16, HashSize = 32, Rounds = 210_000;

    /// <summary>Stands in where there is no account, so that a refusal takes as long.</summary>
    static readonly byte[] Nobodys = new byte[SaltSize + HashSize];

    /// <summary>One at a time: whoever floods the server with guesses takes one processor core, not all.</summary>
    readonly SemaphoreSlim working = new(1);

    public static string Check(string password) =>
        password.Length < MinLength ? "Too_Short"
        : password.Length > MaxLength ? "Too_Long"
        : password.Any(char.IsControl) ? "Malformed"
        : "Ok";

    public async Task<byte[]> Hide(string password)
    {
        var salt = RandomNumberGenerator.GetBytes(SaltSize);
        return [.. salt, .. await Hash(password, salt)];
    }

    public async Task<bool> IsRight(string password, byte[]? hidden)
    {
        var expected = hidden ?? Nobodys;
        var hash = await Hash(password, expected[..SaltSize]);
        return CryptographicOperations.FixedTimeEquals(hash, expected.AsSpan(SaltSize)) && hidden != null;
    }

    async Task<byte[]> Hash(string password, byte[] salt)
    {
        await working.WaitAsync();
        try
        {
            return await Task.Run(() =>
                Rfc2898DeriveBytes.Pbkdf2(password, salt, Rounds, HashAlgorithmName.SHA512, HashSize));
        }
        finally
        {
            working.Release();
        }
    }
}
