using System.Net;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Network.Accounts;

/// <summary>
/// Who asks: the player whom a token proves, otherwise the network address. Behind a proxy all have the same address,
/// so only players can be told apart there.
/// </summary>
readonly record struct Caller(long? Player, IPAddress? Address)
{
    public static Caller Of(long? player, IPAddress? address = null) => new(player, player is null ? address : null);
}

/// <summary>Limits guessing. What one caller uses up is not missing for the others.</summary>
sealed class LoginAttempts(Clock clock)
{
    const int PerCaller = 50, PerCallerAndAddress = 5, PerAddress = 200;

    readonly Attempts attempts = new(clock);

    /// <summary>For a question that tells whether an address is in use.</summary>
    public bool TakeCheck(long player) => attempts.Take(player, PerCaller);

    /// <summary>The limit per address stops those who guess as many players at once. The owner is exempt.</summary>
    public bool TakeGuess(Caller caller, string address, long? owner) =>
        Take((caller, address), PerCallerAndAddress, countsAgainst: caller)
        && (owner is not null && caller.Player == owner || attempts.Take(address, PerAddress));

    /// <summary>The right password was no guess.</summary>
    public void Succeed(Caller caller, string address)
    {
        attempts.Forget((caller, address));
        attempts.GiveBack(caller);
        attempts.GiveBack(address);
    }

    /// <summary>The caller's own limit comes first, so that one caller can't fill the table.</summary>
    bool Take(object key, int limit, Caller countsAgainst) =>
        attempts.Take(countsAgainst, PerCaller) && attempts.Take(key, limit);
}
