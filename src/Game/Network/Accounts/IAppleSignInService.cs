namespace Kestrel.Tidewood.Game.Network.Accounts;

/// <summary>Lets players sign in with an Apple ID.</summary>
public interface IAppleSignInService
{
    /// <summary>Whether to offer it at all.</summary>
    bool IsAvailable { get; }

    /// <summary>Empty if the player isn't signed in.</summary>
    Task<string> GetIdentityTokenAsync();
}

/// <summary>It takes a system that knows the player's Apple ID. The game runs on none yet.</summary>
sealed class NoAppleSignIn : IAppleSignInService
{
    public bool IsAvailable => false;

    public Task<string> GetIdentityTokenAsync() => Task.FromResult("");
}
