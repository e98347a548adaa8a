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
    const int PerCaller = 50, PerCallerAndAddress = 5, PerAddress = 200, VoucherGuesses = 10, Seconds = 15 * 60;

    readonly Dictionary<object, (int Count, int End)> taken = [];
    int nextSweep;

    /// <summary>For a question that tells whether an address is in use.</summary>
    public bool TakeCheck(long player) => Take(player, PerCaller);

    public bool TakeVoucherGuess(long player) => Take(("voucher", player), VoucherGuesses);

    /// <summary>The limit per address stops those who guess as many players at once. The owner is exempt.</summary>
    public bool TakeGuess(Caller caller, string address, long? owner) =>
        Take((caller, address), PerCallerAndAddress, countsAgainst: caller)
        && (owner is not null && caller.Player == owner || Take(address, PerAddress));

    /// <summary>The right password was no guess.</summary>
    public void Succeed(Caller caller, string address)
    {
        taken.Remove((caller, address));
        GiveBack(caller);
        GiveBack(address);
    }

    /// <summary>The caller's own limit comes first, so that one caller can't fill the table.</summary>
    bool Take(object key, int limit, Caller countsAgainst) => Take(countsAgainst, PerCaller) && Take(key, limit);

    bool Take(object key, int limit)
    {
        Sweep();
        if (!taken.TryGetValue(key, out var used) || used.End <= clock.Now)
            used = (0, clock.Now + Seconds);
        if (used.Count >= limit)
            return false;
        taken[key] = used with { Count = used.Count + 1 };
        return true;
    }

    void GiveBack(object key)
    {
        if (taken.TryGetValue(key, out var used))
            taken[key] = used with { Count = Math.Max(0, used.Count - 1) };
    }

    void Sweep()
    {
        if (clock.Now < nextSweep)
            return;
        nextSweep = clock.Now + Seconds;
        foreach (var (key, _) in taken.Where(entry => entry.Value.End <= clock.Now))
            taken.Remove(key);
    }
}
