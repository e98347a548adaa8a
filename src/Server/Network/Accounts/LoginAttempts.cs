using System.Net;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Network.Accounts;

/// <summary>Limits guessing: each address and each caller has a number of attempts in a period.</summary>
sealed class LoginAttempts(Clock clock)
{
    const int PerAddress = 5, PerCaller = 50, Seconds = 15 * 60;

    /// <summary>By address or caller.</summary>
    readonly Dictionary<object, (int Count, int End)> taken = [];

    public bool Take(IPAddress? caller) => Take(caller ?? IPAddress.None, PerCaller);

    public bool Take(IPAddress? caller, string address) => Take(caller) && Take(address, PerAddress);

    /// <summary>After a successful login.</summary>
    public void Reset(string address) => taken.Remove(address);

    bool Take(object who, int limit)
    {
        foreach (var (old, _) in taken.Where(entry => entry.Value.End <= clock.Now))
            taken.Remove(old);
        var (count, end) = taken.GetValueOrDefault(who, (0, clock.Now + Seconds));
        taken[who] = (count + 1, end);
        return count < limit;
    }
}
