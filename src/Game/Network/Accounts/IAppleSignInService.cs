namespace Kestrel.Tidewood.Game.Network.Accounts;

/// <summary>Lets players come in with an Apple ID.</summary>
public interface IAppleSignInService
{
    /// <summary>Whether to offer it at all.</summary>
    bool IsAvailable { get; }
}

/// <summary>It takes a system that knows the player's Apple ID. The game runs on none yet.</summary>
sealed class NoAppleSignIn : IAppleSignInService
{
    public bool IsAvailable => false;
}
