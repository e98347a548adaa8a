using System.Security.Cryptography;
using System.Text.Json;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Network.Environments;

namespace Kestrel.Tidewood.Game.Network.Accounts;

/// <summary>The stored tokens of the selected environment: one of each type, all of one player, newest first.</summary>
sealed class AuthTokenStore(Secrets secrets, ISaveKeyService keys)
{
    /// <summary>What couldn't be saved, perhaps on a full disk. It holds until the game ends.</summary>
    readonly Dictionary<string, string?> unsaved = [];

    /// <inheritdoc cref="IAuthService.HasIsland"/>
    public bool HasIsland
    {
        get => Find(keys.HasIsland) is not null;
        set
        {
            var note = value ? "has been let in" : null;
            Save(keys.HasIsland, note, () => secrets[keys.HasIsland] = note);
        }
    }

    /// <summary>A list that can't be read counts as empty: new tokens can be fetched.</summary>
    public AuthToken[] Read()
    {
        try
        {
            return Find(keys.AuthTokensSaveKey) switch
            {
                null or "" => [],
                ['{', ..] json => JsonSerializer.Deserialize(json, NetworkJson.Default.AuthTokens)?.Tokens ?? [],

                // Version 0.1 stored the bare device token.
                var jwt => AuthToken.FromJwt(AuthType.DeviceId, jwt) is { Token: not null } token ? [token] : [],
            };
        }
        catch (Exception exception) when (exception is JsonException or CryptographicException)
        {
            Log.Error<AuthTokenStore>($"The stored tokens can't be read: {exception.GetType().Name}");
            return [];
        }
    }

    public void SaveAccountToken(AuthToken token) =>
        Write([token, .. Read().Where(other => other.AuthType != token.AuthType && other.PlayerId == token.PlayerId)]);

    public void Remove(AuthToken token) => Write([.. Read().Where(other => other != token)]);

    void Write(AuthToken[] tokens)
    {
        var json = JsonSerializer.Serialize(new(tokens), NetworkJson.Default.AuthTokens);
        Save(keys.AuthTokensSaveKey, json, () => secrets.SetEncrypted(keys.AuthTokensSaveKey, json));
    }

    string? Find(string name) => unsaved.TryGetValue(name, out var value) ? value : secrets.GetDecrypted(name);

    void Save(string name, string? value, Action save)
    {
        try
        {
            save();
            unsaved.Remove(name);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            unsaved[name] = value;
            Log.Exception<AuthTokenStore>(exception);
        }
    }
}
