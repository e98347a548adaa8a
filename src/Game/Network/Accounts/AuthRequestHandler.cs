/*
 * Turns sign-in, linking, lookup and verification calls into HTTP requests to the selected
 * environment's authentication endpoint, and their answers into typed results. Calls made for a
 * sign-in type first build their credentials in GetRequestDataAsync; if that gives null, nothing
 * is sent. Answers with a body go through Read, which makes malformed JSON a null, and the callers
 * turn that null into a default, an empty list or an exception. No state is kept here: tokens come
 * from IAuthService or from the caller.
 */
using System.Text.Json;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network.Environments;

namespace Kestrel.Tidewood.Game.Network.Accounts;

/// <summary>The calls of the authentication server. All but the first report a failure through their result.</summary>
sealed class AuthRequestHandler : GameService
{
    RestClient Rest => Get<RestClient>();

    /// <summary>Sent along with a password, so that others' wrong guesses don't count against this one.</summary>
    string? CurrentToken => Get<IAuthService>().CurrentAuthToken.Token;

    /// <param name="beginsAnew">Whether a device that was signed out shall be a new player.</param>
    /// <exception cref="HttpRequestException">No token came back.</exception>
    public async Task<AuthToken> RequestAuthTokenAsync(
        AuthType authType, string email, string password, bool beginsAnew = false)
    {
        // Only an empty id with an empty password gives null, so the fixed text shows what was
        // built and quotes no credentials.
        var body = await GetRequestDataAsync(authType, email, password) ?? throw new HttpRequestException(
            $"Auth token request json for auth type {authType} was invalid, cancelling auth token request. "
            + """Request json: {"id":"","password":""}""");
        var address = Url($"authenticate/{GetAuthTypeEndpoint(authType)}");
        // With beginsAnew both flags are false, whatever the stored note says. Otherwise AsksFirst
        // is true and HasIsland passes the note on.
        body = body with { AsksFirst = !beginsAnew, HasIsland = !beginsAnew && Get<IAuthService>().HasIsland };
        // Bypasses the local PostAsync, which would log the failure here. It travels in the
        // exception instead, and AuthService logs it.
        var answer = await Rest.PostAsync(address, body, CurrentToken);
        // The status must go along, because AuthService chooses the refusal by it.
        if (!answer.IsSuccess) throw new HttpRequestException(answer.Error, null, answer.ErrorStatus);
        // FromJwt turns null into the default token, so malformed JSON, a missing Jwt and an
        // unreadable payload all end in the same exception, which carries no status.
        return AuthToken.FromJwt(authType, Read<AuthResponseData>(answer)?.Jwt) is { Token: not null } token
            ? token
            : throw new HttpRequestException("The received token has no readable payload.");
    }

    /// <summary>Null if no answer came.</summary>
    public async Task<bool?> LinkAccountAsync(
        AuthType authType, string email, string password, string? token, string currentPassword = "")
    {
        // False rather than null, since nothing was sent and there is no lost answer to ask about.
        if (await GetRequestDataAsync(authType, email, password) is not { } credentials) return false;

        var body = credentials with { CurrentPassword = currentPassword };
        var answer = await PostAsync("link", $"link/{GetAuthTypeEndpoint(authType)}", body, token);
        // Null makes AuthService.LinkAsync look up what became of the change, while false ends the
        // matter at once.
        return answer.IsUnanswered ? null : answer.IsSuccess;
    }

    public async Task<LinkStatusResponse> GetAccountLinkStatusAsync(string? token) =>
        Read<LinkStatusResponse>(Logged("link status", await Rest.GetAsync(Url("link/status"), token))) ?? new();

    public Task<EmailValidStatus> CheckEmailValidStatusAsync(string email, string? token) =>
        CheckAsync<EmailValidStatus>("email", new EmailValidStatusRequest(email), token);

    public Task<PasswordValidStatus> CheckPasswordValidStatusAsync(string password, string? token) =>
        CheckAsync<PasswordValidStatus>("password", new PasswordValidStatusRequest(password), token);

    public async Task<LookupResponse?> LookUpAccountAsync(AuthType authType, string email, string password) =>
        await LookUpAsync<LookupResponse>(
            $"lookup/{GetAuthTypeEndpoint(authType)}", await GetRequestDataAsync(authType, email, password));

    /// <summary>
    /// Without a password the request names no left player. An empty array can also mean that the
    /// lookup failed.
    /// </summary>
    public async Task<PlayerSummary[]> GetLeftPlayersAsync() =>
        await LookUpAsync<PlayerSummary[]>("lookup/device/left", await GetRequestDataAsync(AuthType.DeviceId)) ?? [];

    /// <summary>
    /// The body is the bare address, not an object around it.
    /// </summary>
    public async Task<bool> VerifyEmailAsync(string email, string? token) =>
        (await PostAsync("verify", "authenticate/email/verify", email, token)).IsSuccess;

    /// <summary>
    /// The environment is read on each call, so a newly selected server applies from the next
    /// request.
    /// </summary>
    public string Url(string path) =>
        $"{Get<IServerEnvironmentService>().GetCurrentSelectedEnvironment().AuthenticationEndpoint}/{path}";

    /// <summary>
    /// GooglePlay has no word of its own: it logs an error and gives an empty string, but doesn't
    /// throw.
    /// </summary>
    static string GetAuthTypeEndpoint(AuthType authType)
    {
        var word = authType switch
        {
            AuthType.DeviceId => "device",
            AuthType.AppleSignIn => "apple",
            AuthType.Email => "email",
            _ => "",
        };
        if (word == "") Log.Error<AuthRequestHandler>($"Auth type {authType} has no handling for link request url");
        return word;
    }

    static RestAnswer Logged(string request, RestAnswer answer)
    {
        if (!answer.IsSuccess) Log.Warning<AuthRequestHandler>($"Error during {request} request: {answer}");
        return answer;
    }

    /// <summary>
    /// Catches malformed JSON only; other exceptions reach the caller. The warning names the
    /// expected type and leaves out the content.
    /// </summary>
    static T? Read<T>(RestAnswer answer) where T : class
    {
        try
        {
            return answer.Read<T>();
        }
        catch (JsonException)
        {
            Log.Warning<AuthRequestHandler>($"The answer is no {typeof(T).Name}.");
            return null;
        }
    }

    /// <summary>Null if there is nothing to identify with.</summary>
    /// <param name="password">For a device it may name one of the players whom the device has left.</param>
    async Task<AuthRequestData?> GetRequestDataAsync(AuthType authType, string email = "", string password = "")
    {
        if (!Enum.IsDefined(authType))
            Log.Error<AuthRequestHandler>($"Auth type {authType} has no handling for request data");
        AuthRequestData data = authType switch
        {
            AuthType.DeviceId => Get<DeviceIds>().CreateRequest(password),
            AuthType.AppleSignIn => new(await Get<IAppleSignInService>().GetIdentityTokenAsync()),
            AuthType.Email => new(email, password, Device: Get<DeviceIds>().Current),
            _ => new(""),
        };
        // An id or a password alone is enough to go on, so an Email request with "" and "x" is
        // still sent.
        return data is { Id: "", Password: "" } ? null : data;
    }

    /// <summary>
    /// One word serves both log and path: "email" is logged as "email valid status" and posted to
    /// link/status/email. A missing status reaches Parse as null.
    /// </summary>
    async Task<TStatus> CheckAsync<TStatus>(string what, object body, string? token) where TStatus : struct, Enum
    {
        var answer = await PostAsync($"{what} valid status", $"link/status/{what}", body, token);
        return StatusResponse.Parse<TStatus>(Read<StatusResponse>(answer)?.Status);
    }

    /// <summary>
    /// Null covers three cases alike: no credentials, a failed request and an unreadable answer.
    /// </summary>
    async Task<T?> LookUpAsync<T>(string path, AuthRequestData? body) where T : class =>
        body is not null && await PostAsync("lookup", path, body, CurrentToken) is { IsSuccess: true } answer
            ? Read<T>(answer)
            : null;

    async Task<RestAnswer> PostAsync(string request, string path, object body, string? token = null) =>
        Logged(request, await Rest.PostAsync(Url(path), body, token));
}
