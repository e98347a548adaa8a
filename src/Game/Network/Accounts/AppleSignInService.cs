/*
 * Gets an Apple identity token for the player. GetIdentityTokenAsync signs in if this run hasn't
 * done so, then asks the system whether the ID is still authorized, and gives an empty string if
 * either fails. SignInAsync tries the quick way with a stored ID and otherwise the full one;
 * Accept stores the result and sets isLoggedIn. Both questions run through AskAnewAsync, where a
 * newer one ends the wait for an older one of its kind. A revocation clears the stored ID and the
 * flag together.
 */
using System.Security.Cryptography;
using System.Text.Json;
using System.Text.Json.Serialization;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Network.Environments;

namespace Kestrel.Tidewood.Game.Network.Accounts;

/// <summary>Who has signed in, and the token that proves it.</summary>
sealed record AppleIdData(
    [property: JsonPropertyName("AppleUserId")] string AppleUserId = "",
    [property: JsonPropertyName("IdentityToken")] string IdentityToken = "")
{
    /// <summary>Neither of them belongs in a log.</summary>
    public override string ToString() => nameof(AppleIdData);
}

/// <summary>Signs the player in once in each run, and remembers the Apple ID, encrypted, for the next.</summary>
sealed class AppleSignInService : IAppleSignInService
{
    readonly IAppleIdProvider system;
    readonly Secrets secrets;
    readonly ISaveKeyService keys;
    TaskCompletionSource<bool>? login, validation;
    bool isLoggedIn;

    public AppleSignInService(IAppleIdProvider system, Secrets secrets, ISaveKeyService keys)
    {
        (this.system, this.secrets, this.keys) = (system, secrets, keys);
        system.CredentialsRevoked += () => (Stored, isLoggedIn) = (new(), false);
    }

    /// <summary>
    /// Only tells in the log which step has failed.
    /// </summary>
    enum ErrorType { FirstTime, IdValidation }

    AppleIdData Stored
    {
        // Decrypts anew at each read. Nothing stored, a JSON null and unreadable data all give an
        // empty AppleIdData, so callers test for empty strings, not for null.
        get
        {
            try
            {
                return secrets.GetDecrypted(keys.AppleIdData) is { Length: > 0 } json
                    ? JsonSerializer.Deserialize(json, NetworkJson.Default.AppleIdData) ?? new()
                    : new();
            }
            catch (Exception exception) when (exception is JsonException or CryptographicException)
            {
                Log.Error<AppleSignInService>($"The stored Apple ID can't be read: {exception.GetType().Name}");
                return new();
            }
        }
        set
        {
            try
            {
                secrets.SetEncrypted(
                    keys.AppleIdData, JsonSerializer.Serialize(value, NetworkJson.Default.AppleIdData));
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                // The sign-in still counts for this run, but later reads give what was stored
                // before, as no copy is kept in memory.
                Log.Exception<AppleSignInService>(exception);
            }
        }
    }

    public async Task<string> GetIdentityTokenAsync()
    {
        if (!isLoggedIn && !await TryQuickLoginAsync()) return "";
        return await AskAnewAsync(ref validation, IsCurrentIdValidAsync) ? Stored.IdentityToken : "";
    }

    public Task<bool> TryQuickLoginAsync() =>
        system.IsSupported ? AskAnewAsync(ref login, SignInAsync) : Task.FromResult(false);

    /// <summary>Whoever still waits for an earlier answer gets false.</summary>
    static Task<bool> AskAnewAsync(ref TaskCompletionSource<bool>? latest, Func<Task<bool>> askAsync)
    {
        latest?.TrySetResult(false);
        // The local variable keeps this call's own source, since a later call replaces latest. If
        // that happens, this one already holds false and TrySetResult ignores its late answer, but
        // what askAsync has stored remains.
        var answer = latest = new();
        Guard.InBackground(async () =>
        {
            // Answers false if askAsync throws, so nobody waits forever; after a normal end the
            // result is already set and this does nothing.
            using var _ = new DisposeAction(() => answer.TrySetResult(false));
            answer.TrySetResult(await askAsync());
        });
        return answer.Task;
    }

    async Task<bool> SignInAsync()
    {
        try
        {
            // The quick way needs both stored parts. If it brings no credential, the answer is
            // false at once; only an exception other than a cancellation leads on to the full
            // sign-in.
            if (Stored is { AppleUserId: not "", IdentityToken: not "" })
                return Accept(await system.QuickSignInAsync());
        }
        catch (AppleSignInException failure)
        {
            // For any other reason, the sheet may help.
            if (failure.Error == AppleAuthorizationError.Canceled) return false;
        }
        try
        {
            return Accept(await system.SignInAsync());
        }
        catch (AppleSignInException failure)
        {
            return Report(failure, ErrorType.FirstTime);
        }
    }

    /// <summary>
    /// Null leaves the stored ID and isLoggedIn as they were.
    /// </summary>
    bool Accept(AppleIdData? credential)
    {
        if (credential is null) Log.Error<AppleSignInService>("Apple Id Credential is null.");
        else (Stored, isLoggedIn) = (credential, true);
        return credential is not null;
    }

    async Task<bool> IsCurrentIdValidAsync()
    {
        // Without a stored user there is nothing to ask the system about.
        if (Stored is not { AppleUserId: not "" and var user }) return false;
        try
        {
            return await system.GetCredentialStateAsync(user) == AppleCredentialState.Authorized;
        }
        catch (AppleSignInException failure)
        {
            return Report(failure, ErrorType.IdValidation);
        }
    }

    /// <summary>
    /// Gives false so that a catch block can log and answer in one statement.
    /// </summary>
    static bool Report(AppleSignInException failure, ErrorType type)
    {
        Log.Error<AppleSignInService>($"Apple sign in error with type {type}: {failure.Message}");
        return false;
    }
}
