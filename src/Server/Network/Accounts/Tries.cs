using System.Net;
using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Network.Accounts;

/// <summary>Makes guessing hopeless: each address and each caller has only so many tries in a while.</summary>
sealed class Tries(Clock clock)
{
    const int PerAddress = 5, PerCaller = 50, Seconds = 15 * 60;

    /// <summary>By address or caller.</summary>
    readonly Dictionary<object, (int Count, int End)> taken = [];

    public bool Take(IPAddress? caller) => Take(caller ?? IPAddress.None, PerCaller);

    public bool Take(IPAddress? caller, string address) => Take(caller) && Take(address, PerAddress);

    /// <summary>It was the right person.</summary>
    public void Forgive(string address) => taken.Remove(address);

    bool Take(object who, int limit)
    {
        foreach (var (old, _) in taken.Where(entry => entry.Value.End <= clock.Now))
            taken.Remove(old);
        var (count, end) = taken.GetValueOrDefault(who, (0, clock.Now + Seconds));
        taken[who] = (count + 1, end);
        return count < limit;
    }
}
