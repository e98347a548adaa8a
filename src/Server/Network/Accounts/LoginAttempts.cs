using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Network.Accounts;

/// <summary>
/// Limits guessing by where it comes from. What one caller uses up is not missing for the others, so nobody can shut an
/// owner out.
/// </summary>
sealed class LoginAttempts(Attempts attempts)
{
    const int PerCaller = 50, PerCallerAndAddress = 5;

    /// <summary>A class sets up its logins with two each.</summary>
    const int ChecksPerCaller = 100;

    /// <summary>
    /// For all callers of this machine together, who can make players without limit, and may come through a tunnel.
    /// </summary>
    const int PerAddress = 100;

    /// <summary>For a question that tells whether an address is in use.</summary>
    public bool TakeCheck(Caller caller) => attempts.Take((nameof(TakeCheck), caller.Counted()), ChecksPerCaller);

    /// <summary>A refused try isn't missing for the rest of the household: children press a button many times.</summary>
    public bool TakeGuess(Caller caller, string address, long? owner)
    {
        var limits = LimitsOf(caller, address, owner).ToList();
        var taken = limits.TakeWhile(limit => attempts.Take(limit.Key, limit.Count)).ToList();
        if (taken.Count == limits.Count)
            return true;
        taken.ForEach(limit => attempts.GiveBack(limit.Key));
        return false;
    }

    /// <summary>The right password was no guess.</summary>
    public void Succeed(Caller caller, string address, long? owner)
    {
        GiveBack(caller, address, owner);
        attempts.Forget((caller.Counted(owner), address));
    }

    /// <summary>For a guess that wasn't judged. Earlier ones still count.</summary>
    public void GiveBack(Caller caller, string address, long? owner)
    {
        foreach (var (key, _) in LimitsOf(caller, address, owner))
            attempts.GiveBack(key);
    }

    /// <summary>The caller's own limit comes first, so that one caller can't fill the table.</summary>
    static IEnumerable<(object Key, int Count)> LimitsOf(Caller caller, string address, long? owner)
    {
        var counted = caller.Counted(owner);
        yield return ((nameof(TakeGuess), counted), PerCaller);
        yield return ((counted, address), PerCallerAndAddress);
        if (caller.Home is null && !caller.IsAbout(owner))
            yield return ((nameof(TakeGuess), address), PerAddress);
    }
}
