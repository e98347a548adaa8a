using System.Security.Cryptography;
using Microsoft.AspNetCore.Http;

namespace Kestrel.Tidewood.Server.Network.Accounts;

/// <summary>Hashes passwords with a salt and a deliberately slow function.</summary>
sealed class Passwords
{
    const int MinLength = 8, MaxLength = 64, SaltSize = 16, HashSize = 32, Rounds = 210_000;

    /// <summary>Stands in where there is no account, so that a refusal takes as long.</summary>
    static readonly byte[] DummyHash = new byte[SaltSize + HashSize];

    /// <summary>Whoever floods the server with guesses takes half of the processor cores, not all.</summary>
    static readonly int MaxWorking = Math.Max(1, Environment.ProcessorCount / 2);

    /// <summary>Whoever would wait longer than a second or two is refused at once.</summary>
    static readonly int MaxUnderWay = 10 * MaxWorking;

    readonly SemaphoreSlim working = new(MaxWorking);
    int underWay;

    public static string Check(string password) =>
        password.Length < MinLength ? "Too_Short"
        : password.Length > MaxLength ? "Too_Long"
        : password.Any(char.IsControl) ? "Malformed"
        : "Ok";

    public async Task<byte[]> Hash(string password)
    {
        var salt = RandomNumberGenerator.GetBytes(SaltSize);
        return [.. salt, .. await Derive(password, salt)];
    }

    /// <summary>Holds up its thread: only for developers' commands.</summary>
    public static byte[] HashAtOnce(string password)
    {
        var salt = RandomNumberGenerator.GetBytes(SaltSize);
        return [.. salt, .. Stretch(password, salt)];
    }

    public async Task<bool> Verify(string password, string? stored)
    {
        var expected = stored is null ? DummyHash : Convert.FromHexString(stored);
        var hash = await Derive(password, expected[..SaltSize]);
        return CryptographicOperations.FixedTimeEquals(hash, expected.AsSpan(SaltSize)) && stored != null;
    }

    static byte[] Stretch(string password, byte[] salt) =>
        Rfc2898DeriveBytes.Pbkdf2(password, salt, Rounds, HashAlgorithmName.SHA512, HashSize);

    async Task<byte[]> Derive(string password, byte[] salt)
    {
        try
        {
            if (Interlocked.Increment(ref underWay) > MaxUnderWay)
                throw new BadHttpRequestException("Too many passwords.", StatusCodes.Status503ServiceUnavailable);
            await working.WaitAsync();
            try
            {
                return await Task.Run(() => Stretch(password, salt));
            }
            finally
            {
                working.Release();
            }
        }
        finally
        {
            Interlocked.Decrement(ref underWay);
        }
    }
}
