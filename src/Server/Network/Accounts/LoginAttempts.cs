using Kestrel.Tidewood.Server.Core;

namespace Kestrel.Tidewood.Server.Network.Accounts;

/// <summary>
/// Limits guessing by where it comes from. What one caller uses up is not missing for the others, so nobody can shut an
/// owner out.
/// </summary>
sealed class LoginAttempts(Attempts attempts)
{
    const int PerCaller = 50, PerCallerAndAddress = 5;

    /// <summary>For a question that tells whether an address is in use.</summary>
    public bool TakeCheck(Caller caller) => attempts.Take((nameof(TakeCheck), caller.Counted()), PerCaller);

    /// <summary>The caller's own limit comes first, so that one caller can't fill the table.</summary>
    public bool TakeGuess(Caller caller, string address, long? owner) =>
        attempts.Take(KeyOf(caller, owner), PerCaller)
        && attempts.Take((KeyOf(caller, owner), address), PerCallerAndAddress);

    /// <summary>The right password was no guess.</summary>
    public void Succeed(Caller caller, string address, long? owner)
    {
        attempts.Forget((KeyOf(caller, owner), address));
        attempts.GiveBack(KeyOf(caller, owner));
    }

    /// <summary>For a guess that wasn't judged. Earlier ones still count.</summary>
    public void GiveBack(Caller caller, string address, long? owner)
    {
        attempts.GiveBack((KeyOf(caller, owner), address));
        attempts.GiveBack(KeyOf(caller, owner));
    }

    static (string, Caller) KeyOf(Caller caller, long? owner) => (nameof(TakeGuess), caller.Counted(owner));
}
