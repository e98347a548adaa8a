using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;

namespace Kestrel.Tidewood.Engine.Platform;

/// <summary>Tokens and device ids, in a file that only its owner can read. They belong in no log.</summary>
/// <param name="path">Empty keeps them in memory.</param>
public sealed class Secrets(string path)
{
    const string EncryptedPrefix = "aes:";
    const int KeySize = 32, NonceSize = 12, TagSize = 16;

    readonly KeyedFile file = new(path, isSecret: true);
    readonly KeyedFile keyStore = new(path == "" ? "" : $"{path}.key", isSecret: true);

    /// <inheritdoc cref="ISaveService.DamagedFile"/>
    public string? DamagedFile => file.DamagedFile ?? keyStore.DamagedFile;

    public IEnumerable<string> Names => file.Values.Select(secret => secret.Key);

    /// <summary>Null if it isn't known. Setting it is saved at once; setting null deletes it.</summary>
    public string? this[string name]
    {
        get => file.Values[name]?.GetValue<string>();
        set
        {
            if (value != this[name]) file.Change(values => Put(values, name, value));
        }
    }

    /// <summary>Makes up a secret that isn't known. Should several games do so at once, all get the same.</summary>
    public string GetOrAdd(string name, Func<string> create)
    {
        if (this[name] is { } known) return known;
        file.Change(values => values[name] ??= create());
        return this[name]!;
    }

    /// <summary>Stores a value encrypted, with a key from a second file that only the owner can read.</summary>
    public void SetEncrypted(string name, string value)
    {
        var plain = Encoding.UTF8.GetBytes(value);
        var nonce = RandomNumberGenerator.GetBytes(NonceSize);
        var cipher = new byte[plain.Length];
        var tag = new byte[TagSize];
        using var aes = new AesGcm(Key(), TagSize);
        aes.Encrypt(nonce, plain, cipher, tag);
        this[name] = EncryptedPrefix + Convert.ToBase64String([.. nonce, .. tag, .. cipher]);
    }

    /// <summary>A value that was stored without encryption is returned as it is.</summary>
    /// <exception cref="CryptographicException">The value is damaged, or its key is lost.</exception>
    public string? GetDecrypted(string name)
    {
        var stored = this[name];
        if (stored is null || !stored.StartsWith(EncryptedPrefix, StringComparison.Ordinal)) return stored;
        var bytes = new byte[stored.Length];
        if (!Convert.TryFromBase64String(stored[EncryptedPrefix.Length..], bytes, out var length)
            || length < NonceSize + TagSize)
            throw new CryptographicException($"The value of {name} is damaged.");
        var cipher = bytes.AsSpan((NonceSize + TagSize)..length);
        var plain = new byte[cipher.Length];
        using var aes = new AesGcm(Key(), TagSize);
        aes.Decrypt(bytes.AsSpan(0, NonceSize), cipher, bytes.AsSpan(NonceSize, TagSize), plain);
        return Encoding.UTF8.GetString(plain);
    }

    public void DeleteAll() => file.Change(values => values.Clear());

    static void Put(JsonObject values, string name, string? value)
    {
        if (value is null) values.Remove(name);
        else values[name] = value;
    }

    byte[] Key()
    {
        if (KeyIn(keyStore.Values) is null)
            keyStore.Change(values =>
            {
                if (KeyIn(values) is null)
                    values["key"] = Convert.ToBase64String(RandomNumberGenerator.GetBytes(KeySize));
            });
        return KeyIn(keyStore.Values)!;
    }

    static byte[]? KeyIn(JsonObject values)
    {
        var key = new byte[KeySize];
        return Convert.TryFromBase64String($"{values["key"]}", key, out var length) && length == KeySize ? key : null;
    }
}
