using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Network.KeyValues;

namespace Kestrel.Tidewood.Game.Network.Accounts;

/// <param name="AccountId">The e-mail address, if one was linked.</param>
public sealed record AccountLinkStatusChangedEvent(AuthType AuthType, AuthLinkState AuthLinkState, string AccountId)
    : IGameEvent;

/// <summary>Why the server gives this device no token.</summary>
public enum SignInRefusal
{
    None,

    /// <summary>
    /// A change of login has signed it out. It gets no token until the player logs in by
    /// <see cref="IAuthService.ChangeAccountAsync"/>, or calls <see cref="IAuthService.BeginAnewAsync"/>.
    /// </summary>
    SignedOut,

    /// <summary>The server no longer knows it, and makes it no new player as long as it misses its island.</summary>
    IslandGone,

    /// <summary>More have come from the same household than the server takes in a quarter of an hour.</summary>
    TooManyNewcomers,
}

/// <summary>Owns the token, and links and changes accounts. A failed request shows in the result.</summary>
public interface IAuthService
{
    /// <summary>Empty at the start and after <see cref="ExpireCurrentAuthToken"/>.</summary>
    AuthToken CurrentAuthToken { get; }

    SignInRefusal Refusal { get; }

    /// <summary>Whether the player was let in on this server before: only then is there an island to miss.</summary>
    bool HasIsland { get; set; }

    /// <summary>Makes the current token a valid one if it can: a stored one, otherwise a new one.</summary>
    Task TrySetAuthTokenAsync();

    void UpdatePreferredAuthType(AuthType authType);

    /// <summary>Forgets the current token, so that the next connection fetches a new one.</summary>
    void ExpireCurrentAuthToken();

    Task<LinkStatusResponse> GetAccountLinkStatusAsync();

    /// <summary>Lets these credentials sign in to the current account.</summary>
    /// <param name="currentPassword">Needed to replace the e-mail login that the account has.</param>
    /// <returns>Null if the server can't be asked any more whether they do now.</returns>
    Task<bool?> LinkAccountAsync(
        AuthType authType, string email = "", string password = "", string currentPassword = "");

    Task<EmailValidStatus> CheckEmailValidStatusAsync(string email);

    Task<PasswordValidStatus> CheckPasswordValidStatusAsync(string password);

    /// <summary>Null only if no answer came; a wrong password shows in its status.</summary>
    Task<LookupResponse?> LookUpAccountAsync(AuthType authType, string email = "", string password = "");

    /// <summary>Links this device to the account of these credentials, and reconnects as its player.</summary>
    Task<bool> ChangeAccountAsync(AuthType authType, string email = "", string password = "");

    /// <summary>Makes a device that was signed out a new player.</summary>
    Task<bool> BeginAnewAsync();

    /// <summary>Asks the server for a verification mail.</summary>
    Task<bool> VerifyEmailAsync(string email);

    /// <summary>Who played on this device before it changed accounts, and has no other way to sign in.</summary>
    Task<IReadOnlyList<PlayerSummary>> GetLeftPlayersAsync();

    /// <summary>Changes back to one of <see cref="GetLeftPlayersAsync"/>.</summary>
    Task<bool> RestoreLeftPlayerAsync(PlayerSummary player);
}

public sealed class HasManuallySavedAccountCondition : EventCondition
{
    public HasManuallySavedAccountCondition(
        IEventsDispatcher events, IRemoteKeyValueStorageService values, bool checkForUnsaved = false)
        : base(events, () => values.Get(RemoteKeys.HasManuallySavedAccountKey) != checkForUnsaved) =>
        On<RemoteKeyValueStorageUpdatedEvent>();
}
