/*
 * Links an e-mail address to the player and changes which player this device plays. The REST calls
 * go through AnswerOf, directly or by way of AskAsync and IsDoneAsync, and a failed one comes back
 * as null, which the public methods turn into an unknown status, false, null or an empty list. The
 * token in use is held by the AuthService; ChangePlayerAsync replaces it and then has the
 * connection start anew.
 */
using System.Globalization;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network.KeyValues;

namespace Kestrel.Tidewood.Game.Network.Accounts;

sealed class AccountService(AuthService device) : GameService, IAccountService
{
    public async Task<LinkStatus> GetAccountLinkStatusAsync()
    {
        var answer = await AnswerOf(Get<RestClient>().GetAsync<LinkStatusResponse>(device.Address("link/status"), Token));
        // After a failed request this is an empty status, whose link states both parse to None.
        var status = answer?.Status ?? new();
        if (status.EmailLinkState == AuthLinkState.Linked)
            Get<IRemoteKeyValueStorageService>().Set(RemoteKeys.HasManuallySavedAccountKey, true);
        return status;
    }

    /// <summary>
    /// A failed request passes null to Parse and so gives Unknown, the same as a word that isn't
    /// known.
    /// </summary>
    public async Task<EmailValidStatus> CheckEmailValidStatusAsync(string email) => StatusResponse.Parse<EmailValidStatus>(
        (await AskAsync<StatusResponse>("link/status/email", new EmailValidStatusRequest(email), Token))?.Status);

    public async Task<PasswordValidStatus> CheckPasswordValidStatusAsync(string password) => StatusResponse.Parse<PasswordValidStatus>(
        (await AskAsync<StatusResponse>("link/status/password", new PasswordValidStatusRequest(password), Token))?.Status);

    public async Task<bool> LinkAccountAsync(string email, string password)
    {
        if (!await IsDoneAsync("link/email", new AuthRequestData(email, password), Token)) return false;
        // The new state is asked for, not assumed, as it may be Pending and not yet Linked.
        var status = await GetAccountLinkStatusAsync();
        Events.SendEvent(new AccountLinkStatusChangedEvent(status.EmailLinkState, email));
        return true;
    }

    public Task<bool> VerifyEmailAsync(string email) => IsDoneAsync("authenticate/email/verify", email, Token);

    public async Task<LookupResponse?> LookUpAccountAsync(string email, string password) =>
        await AskAsync<LookupResponse>("lookup/email", new AuthRequestData(email, password)) is { Status: LookupStatus.Ok } found
            ? found
            : null;

    public Task<bool> ChangeAccountAsync(string email, string password) => ChangePlayerAsync("email", new(email, password));

    public async Task<IReadOnlyList<PlayerSummary>> GetLeftPlayersAsync() =>
        await AskAsync<PlayerSummary[]>("lookup/device", new AuthRequestData(device.DeviceId)) ?? [];

    /// <summary>
    /// The device id stands in for the e-mail and the player's id for the password. The culture
    /// keeps the text independent of the device's language.
    /// </summary>
    public Task<bool> BringBackAsync(PlayerSummary player) =>
        ChangePlayerAsync("device", new(device.DeviceId, player.PlayerId.ToString(CultureInfo.InvariantCulture)));

    async Task<bool> ChangePlayerAsync(string kind, AuthRequestData credentials)
    {
        var token = await AnswerOf(device.RequestAuthTokenAsync(kind, credentials));
        // The device is linked with the new token while the current one is still in place, so a
        // refusal leaves the player as before.
        if (token is null || !await IsDoneAsync("link/device", new AuthRequestData(device.DeviceId), token.Token)) return false;
        // What one player has begun must not be done in another's name.
        await Get<IRemoteKeyValueStorageService>().SavePendingChangesAsync();
        await Get<NetworkService>().AnswerAllAsync();
        // Only now does Token give the new player's; the steps above still ran under the old one,
        // and the new connection needs the new one.
        device.CurrentAuthToken = token;
        Get<ConnectionProcess>().ComeInAnew();
        return true;
    }

    string Token => device.CurrentAuthToken.Token;

    Task<T?> AskAsync<T>(string path, object body, string? token = null) where T : class =>
        AnswerOf(Get<RestClient>().PostAsync<T>(device.Address(path), body, token));

    async Task<bool> IsDoneAsync(string path, object body, string token)
    {
        // AnswerOf reports failure as null and takes only reference types, so success becomes a
        // boxed true whose value nobody reads.
        async Task<object> PostAsync()
        {
            await Get<RestClient>().PostAsync(device.Address(path), body, token);
            return true;
        }
        return await AnswerOf(PostAsync()) is not null;
    }

    /// <summary>Nothing if the server refuses or can't be reached: for the player that is the same, it didn't work.</summary>
    static async Task<T?> AnswerOf<T>(Task<T> call) where T : class
    {
        try
        {
            // The await has to be inside the try: if the task were returned as it is, its
            // exception would pass the catch by. Exceptions of other types reach the caller.
            return await call;
        }
        catch (HttpRequestException failure)
        {
            Log.Warning<AccountService>(failure.Message);
            return null;
        }
    }
}
