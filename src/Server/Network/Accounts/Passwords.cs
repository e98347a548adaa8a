using System.Security.Cryptography;
using System.Threading.RateLimiting;
using Microsoft.AspNetCore.Http;

namespace Kestrel.Tidewood.Server.Network.Accounts;

/// <summary>
/// Hashes passwords with a salt and a deliberately slow function. Each household has so few hashed at once that the next
/// one's turn comes soon, whoever floods the server.
/// </summary>
sealed class Passwords : IDisposable
{
    const int MinLength = 8, MaxLength = 64, SaltSize = 16, HashSize = 32, Rounds = 210_000;

    /// <summary>A class that logs in at once has to wait for a few seconds. Whoever would wait longer is refused.</summary>
    const int MaxWorkingOfHome = 2, MaxWaitingOfHome = 50;

    /// <summary>Stands in where there is no account, so that a refusal takes as long.</summary>
    static readonly byte[] DummyHash = new byte[SaltSize + HashSize];

    /// <summary>All households together take half of the processor cores, in the order in which they came.</summary>
    readonly ConcurrencyLimiter cores = new(new()
    {
        PermitLimit = Math.Max(1, Environment.ProcessorCount / 2), QueueLimit = int.MaxValue,
    });

    /// <summary>Each player of this machine counts like a household, as a tunnel may let in many.</summary>
    readonly PartitionedRateLimiter<Caller> homes = PartitionedRateLimiter.Create<Caller, Caller>(caller =>
        RateLimitPartition.GetConcurrencyLimiter(caller.Counted(), _ => new()
        {
            PermitLimit = MaxWorkingOfHome, QueueLimit = MaxWaitingOfHome,
        }));

    public static string Check(string password) =>
        password.Length < MinLength ? "Too_Short"
        : password.Length > MaxLength ? "Too_Long"
        : password.Any(char.IsControl) ? "Malformed"
        : "Ok";

    public async Task<byte[]> Hash(Caller caller, string password)
    {
        var salt = RandomNumberGenerator.GetBytes(SaltSize);
        return [.. salt, .. await Derive(caller, password, salt)];
    }

    /// <summary>Holds up its thread: only for developers' commands.</summary>
    public static byte[] HashAtOnce(string password)
    {
        var salt = RandomNumberGenerator.GetBytes(SaltSize);
        return [.. salt, .. Stretch(password, salt)];
    }

    public async Task<bool> Verify(Caller caller, string password, string? stored)
    {
        var expected = stored is null ? DummyHash : Convert.FromHexString(stored);
        var hash = await Derive(caller, password, expected[..SaltSize]);
        return CryptographicOperations.FixedTimeEquals(hash, expected.AsSpan(SaltSize)) && stored != null;
    }

    public void Dispose()
    {
        homes.Dispose();
        cores.Dispose();
    }

    static byte[] Stretch(string password, byte[] salt) =>
        Rfc2898DeriveBytes.Pbkdf2(password, salt, Rounds, HashAlgorithmName.SHA512, HashSize);

    async Task<byte[]> Derive(Caller caller, string password, byte[] salt)
    {
        using var turn = await homes.AcquireAsync(caller);
        if (!turn.IsAcquired)
            throw new BadHttpRequestException("Too many passwords.", StatusCodes.Status503ServiceUnavailable);
        using var core = await cores.AcquireAsync();
        return await Task.Run(() => Stretch(password, salt));
    }
}
