namespace Kestrel.Tidewood.Game.Network.Accounts;

/// <summary>Lets players sign in with an Apple ID. A failure shows in the result.</summary>
public interface IAppleSignInService
{
    /// <summary>What our server takes as proof; empty if the player isn't signed in. It may ask the player.</summary>
    Task<string> GetIdentityTokenAsync();

    /// <summary>Without the system's sheet if it can. An earlier try that still waits ends with false.</summary>
    Task<bool> TryQuickLoginAsync();
}
