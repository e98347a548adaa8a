/*
 * Holds the player's current token and runs the flows that fetch, replace and link it. Calls that
 * need a token go through TrySetAuthTokenAsync, which prefers the current one, then a stored one,
 * then a new one from the server. AuthRequestHandler does the requests; Use makes a token current
 * and stores it, and ExpireCurrentAuthToken removes it from both places. Changing accounts, and
 * renewing after an e-mail link, also restart the connection.
 */
using System.Globalization;
using System.Net;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network.Environments;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Network.States;

namespace Kestrel.Tidewood.Game.Network.Accounts;

sealed class AuthService(AuthRequestHandler requests, AuthTokenStore store) : GameService, IAuthService
{
    /// <summary>A token counts as valid only while its expiry lies further ahead.</summary>
    const int TokenTimeStampCheckInSeconds = 180;

    /// <summary>How often the server is asked what has become of a change, and the seconds between.</summary>
    const int Checks = 3, CheckPause = 2;

    /// <summary>
    /// A link by one of these sets the remote flag in GetAccountLinkStatusAsync; a device link
    /// alone doesn't.
    /// </summary>
    static readonly AuthType[] ManuallySavedAuthTypes = [AuthType.Email, AuthType.AppleSignIn];

    public AuthToken CurrentAuthToken { get; private set; }

    /// <summary>
    /// Changed by failed device sign-ins, and cleared before TrySetAuthTokenAsync requests a token
    /// and whenever one is put to use.
    /// </summary>
    public SignInRefusal Refusal { get; private set; }

    public bool HasIsland
    {
        get => store.HasIsland;
        set => store.HasIsland = value;
    }

    IRemoteKeyValueStorageService RemoteValues => Get<IRemoteKeyValueStorageService>();

    /// <summary>
    /// At time 1000 an expiry of 1180 is too near and 1181 is valid. The default token expires at 0
    /// and so counts as invalid.
    /// </summary>
    bool IsCurrentTokenValid => CurrentAuthToken.TokenExpirationTimeStamp
        > Get<ITimeService>().CurrentUtcTimestampInt + TokenTimeStampCheckInSeconds;

    public async Task TrySetAuthTokenAsync()
    {
        if (IsCurrentTokenValid) return;
        // Find gives the default token if no stored one has the preferred type, hence the test for
        // a null Token.
        if (Array.Find(store.Read(), token => token.AuthType == GetPreferredAuthType()) is { Token: not null } stored)
            CurrentAuthToken = stored;
        // The stored token may have run out. It then stays current until a fresh one replaces it,
        // even if the request below fails.
        if (IsCurrentTokenValid) return;
        // Must precede the request: a failure with any other status keeps the refusal as it is,
        // and an old one would seem to be its reason.
        Refusal = SignInRefusal.None;
        if (await TryRequestTokenAsync(GetPreferredAuthType()) is { } fresh) Use(fresh);
    }

    /// <summary>
    /// The choice is saved as a number, so the values of AuthType must not change.
    /// </summary>
    public void UpdatePreferredAuthType(AuthType authType)
    {
        Get<ISaveService>().Set(Get<ISaveKeyService>().PreferredAuthType, (int)authType);
        Get<ISaveService>().Save();
    }

    /// <summary>
    /// The store comes first because it finds the entry by comparing it with the current token.
    /// Left there, the token could be picked up again by TrySetAuthTokenAsync.
    /// </summary>
    public void ExpireCurrentAuthToken()
    {
        store.Remove(CurrentAuthToken);
        CurrentAuthToken = default;
    }

    public async Task<LinkStatusResponse> GetAccountLinkStatusAsync()
    {
        var status = await requests.GetAccountLinkStatusAsync(await GetTokenAsync());
        // Once the flag is set, later calls skip the save. Nothing here clears it if the login is
        // unlinked.
        if (!RemoteValues.Get(RemoteKeys.HasManuallySavedAccountKey)
            && ManuallySavedAuthTypes.Any(authType => status.ToLinkState(authType) == AuthLinkState.Linked))
        {
            RemoteValues.Set(RemoteKeys.HasManuallySavedAccountKey, true);
            await RemoteValues.SavePendingChangesAsync();
        }
        return status;
    }

    public async Task<bool?> LinkAccountAsync(AuthType authType, string email, string password, string currentPassword)
    {
        await TrySetAuthTokenAsync();
        // Kept so that RenewAsync can tell whether the token has been replaced in the meantime.
        var token = CurrentAuthToken;
        var isLinked = await LinkAsync(token, authType, email, password, currentPassword);
        if (isLinked != true) return isLinked;
        // Comes before the announcement, which asks the server for the link status and needs a
        // token that still works.
        if (authType == AuthType.Email) await RenewAsync(token);
        await AnnounceLinkAsync(authType, email);
        return true;
    }

    public async Task<EmailValidStatus> CheckEmailValidStatusAsync(string email) =>
        await requests.CheckEmailValidStatusAsync(email, await GetTokenAsync());

    public async Task<PasswordValidStatus> CheckPasswordValidStatusAsync(string password) =>
        await requests.CheckPasswordValidStatusAsync(password, await GetTokenAsync());

    public Task<LookupResponse?> LookUpAccountAsync(AuthType authType, string email, string password) =>
        requests.LookUpAccountAsync(authType, email, password);

    public async Task<bool> ChangeAccountAsync(AuthType authType, string email, string password)
    {
        // The device is linked with the new player's token before anything is switched. If either
        // step fails, or the link stays uncertain, the current token and connection remain.
        if (await TryRequestTokenAsync(authType, email, password) is not { } token
            || await LinkAsync(token, AuthType.DeviceId) != true)
            return false;

        // What one player has begun must not be sent in the name of the next. Who is kept out can't finish anything.
        if (Refusal == SignInRefusal.None)
            await Loop.Until(() => !RemoteValues.HasPendingChanges && !Get<NetworkService>().HasPendingRequests);
        // Must come before Reconnect, so that the new connection finds the new player's token.
        Use(token);
        Get<ConnectionProcess>().Reconnect();
        // The caller gets its true without waiting for this. The event is held back until the
        // login reports the new player.
        Guard.InBackground(async () =>
        {
            await Loop.Until(() => Get<ILoginService>().PlayerId.Current == token.PlayerId);
            await Get<LockWithWidgetAwaiter>().AwaitUnlockAsync();
            await AnnounceLinkAsync(AuthType.DeviceId, "");
        });
        return true;
    }

    public async Task<bool> BeginAnewAsync()
    {
        // On failure the current token stays, but Refusal may change, as this is a device sign-in.
        if (await TryRequestTokenAsync(AuthType.DeviceId, beginsAnew: true) is not { } token) return false;
        Use(token);
        return true;
    }

    public async Task<bool> VerifyEmailAsync(string email) =>
        await requests.VerifyEmailAsync(email, await GetTokenAsync());

    public async Task<IReadOnlyList<PlayerSummary>> GetLeftPlayersAsync() => await requests.GetLeftPlayersAsync();

    /// <summary>
    /// The player's id travels as the password, which DeviceIds.CreateRequest takes as the player
    /// to return to: id 42 is sent as "42".
    /// </summary>
    public Task<bool> RestoreLeftPlayerAsync(PlayerSummary player) =>
        ChangeAccountAsync(AuthType.DeviceId, "", player.PlayerId.ToString(CultureInfo.InvariantCulture));

    /// <summary>The connection outlives the token that it began with, in a game that stays open for days.</summary>
    async Task<string?> GetTokenAsync()
    {
        // This can fail and leave a null or expired token, which the caller's request then
        // carries.
        await TrySetAuthTokenAsync();
        return CurrentAuthToken.Token;
    }

    /// <summary>
    /// A negative value means that no choice is stored. The device login is then saved as the
    /// choice, so this read can write.
    /// </summary>
    AuthType GetPreferredAuthType()
    {
        var stored = Get<ISaveService>().Get(Get<ISaveKeyService>().PreferredAuthType);
        if (stored >= 0) return (AuthType)stored;
        UpdatePreferredAuthType(AuthType.DeviceId);
        return AuthType.DeviceId;
    }

    /// <summary>
    /// A change whose answer is lost may have been made. Then it counts where the credentials lead now.
    /// </summary>
    async Task<bool?> LinkAsync(
        AuthToken player, AuthType authType, string email = "", string password = "", string currentPassword = "")
    {
        var isLinked = await requests.LinkAccountAsync(authType, email, password, player.Token, currentPassword);
        // Asks up to three times, two seconds before each. A lookup that is unanswered, Unknown or
        // Too_Many_Tries decides nothing; any other gives true if it finds this player, and false
        // if it finds another or none. Null remains if no check decides.
        for (var checks = 0; isLinked is null && checks < Checks; checks++)
        {
            await Loop.Delay(CheckPause);
            if (await LookUpAccountAsync(authType, email, password)
                is { LookupStatus: not (LookupStatus.Unknown or LookupStatus.Too_Many_Tries) } found)
                isLinked = found.Player?.PlayerId == player.PlayerId;
        }
        return isLinked;
    }

    /// <summary>A new login ends all earlier tokens. The connection may have noticed that already.</summary>
    Task RenewAsync(AuthToken ended)
    {
        // If the token differs by now, it has already been replaced or dropped, and expiring again
        // could discard its successor. Only the wait remains.
        if (CurrentAuthToken == ended)
        {
            ExpireCurrentAuthToken();
            Get<ConnectionProcess>().Reconnect();
        }

        return Loop.Until(() => CurrentAuthToken.Token is not null && Get<INetworkService>().IsConnected.Current);
    }

    /// <summary>
    /// Sends the state that the server reports now instead of assuming Linked. The status call may
    /// also set the remote flag before the event goes out.
    /// </summary>
    async Task AnnounceLinkAsync(AuthType authType, string accountId)
    {
        var status = await GetAccountLinkStatusAsync();
        Events.SendEvent(new AccountLinkStatusChangedEvent(authType, status.ToLinkState(authType), accountId));
    }

    async Task<AuthToken?> TryRequestTokenAsync(
        AuthType authType, string email = "", string password = "", bool beginsAnew = false)
    {
        try
        {
            return await requests.RequestAuthTokenAsync(authType, email, password, beginsAnew);
        }
        catch (HttpRequestException failure)
        {
            // Only device sign-ins say why the device is refused: a 401 for an e-mail login leaves
            // Refusal alone.
            if (authType == AuthType.DeviceId) Refusal = failure.StatusCode switch
            {
                HttpStatusCode.Unauthorized => SignInRefusal.SignedOut,
                HttpStatusCode.Gone => SignInRefusal.IslandGone,
                HttpStatusCode.TooManyRequests => SignInRefusal.TooManyNewcomers,
                _ => Refusal,
            };
            Log.Warning<AuthService>($"No token: {failure.Message}");
            return null;
        }
    }

    /// <summary>
    /// Saving also drops stored tokens of other players, so TrySetAuthTokenAsync can't fall back to
    /// the previous one.
    /// </summary>
    void Use(AuthToken token)
    {
        Refusal = SignInRefusal.None;
        CurrentAuthToken = token;
        store.SaveAccountToken(token);
    }
}
