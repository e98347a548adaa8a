namespace Kestrel.Tidewood.Game.Network.Accounts;

enum AppleCredentialState { Revoked, Authorized, NotFound, Transferred }

enum AppleAuthorizationError { Unknown = 1000, Canceled, InvalidResponse, NotHandled, Failed }

/// <summary>The part of a system that knows the player's Apple ID. It answers on the game's thread.</summary>
interface IAppleIdProvider
{
    /// <summary>The player no longer lets the game use the Apple ID.</summary>
    event Action? CredentialsRevoked;

    bool IsSupported { get; }

    /// <summary>Shows the system's sheet, which also asks for the name and the e-mail address.</summary>
    /// <exception cref="AppleSignInException">Nobody has signed in.</exception>
    Task<AppleIdData?> SignInAsync();

    /// <summary>Without the sheet, for somebody who has signed in before.</summary>
    /// <exception cref="AppleSignInException">Nobody has signed in.</exception>
    Task<AppleIdData?> QuickSignInAsync();

    /// <exception cref="AppleSignInException">The system can't tell.</exception>
    Task<AppleCredentialState> GetCredentialStateAsync(string appleUserId);
}

/// <summary>What the system says of a request that has failed.</summary>
sealed class AppleSignInException(AppleAuthorizationError error, int code = 0) : Exception
{
    public AppleAuthorizationError Error => error;
    public string Domain { get; init; } = "";
    public string Description { get; init; } = "";
    public string FailureReason { get; init; } = "";
    public IReadOnlyList<string> RecoveryOptions { get; init; } = [];
    public string RecoverySuggestion { get; init; } = "";

    public override string Message => $"Error code {code} ({error}) - Domain {Domain} - Desc {Description} "
        + $"- Reason {FailureReason} - Recovery Options {string.Join(", ", RecoveryOptions)} "
        + $"- Recovery Suggestion {RecoverySuggestion}";
}

/// <summary>The game runs on no system yet that knows the player's Apple ID.</summary>
sealed class NoAppleIds : IAppleIdProvider
{
    public event Action? CredentialsRevoked { add { } remove { } }

    public bool IsSupported => false;

    public Task<AppleIdData?> SignInAsync() => throw new AppleSignInException(AppleAuthorizationError.NotHandled);

    public Task<AppleIdData?> QuickSignInAsync() => SignInAsync();

    public Task<AppleCredentialState> GetCredentialStateAsync(string appleUserId) =>
        Task.FromResult(AppleCredentialState.NotFound);
}
