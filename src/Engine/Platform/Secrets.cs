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

    /// <summary>Null if it isn't known. Setting it is saved at once; setting null deletes it.</summary>
    public string? this[string name]
    {
        get => (file.Values[name] as JsonValue)?.TryGetValue<string>(out var text) == true ? text : null;
        set
        {
            var before = this[name];
            if (value == before) return;
            Put(name, value);
            try
            {
                file.Write();
            }
            catch
            {
                // A device id that wasn't saved would be another one tomorrow, with another island.
                Put(name, before);
                throw;
            }
        }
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

    public void DeleteAll()
    {
        file.Values.Clear();
        file.Write();
    }

    void Put(string name, string? value)
    {
        if (value is null) file.Values.Remove(name);
        else file.Values[name] = value;
    }

    byte[] Key()
    {
        var key = new byte[KeySize];
        if (Convert.TryFromBase64String($"{keyStore.Values["key"]}", key, out var length) && length == KeySize)
            return key;
        RandomNumberGenerator.Fill(key);
        keyStore.Values["key"] = Convert.ToBase64String(key);
        keyStore.Write();
        return key;
    }
}
