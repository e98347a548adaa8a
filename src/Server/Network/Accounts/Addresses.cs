using System.Net.Mail;
using System.Security.Cryptography;
using System.Text;

namespace Kestrel.Tidewood.Server.Network.Accounts;

/// <summary>Encrypts e-mail addresses: a stolen database doesn't tell them. The key lies in a file of its own.</summary>
sealed class Addresses(ServerOptions options)
{
    const int MaxLength = 254, NonceSize = 12, TagSize = 16, TextStart = NonceSize + TagSize;

    readonly byte[] key = SecretFile.ReadOrCreate(options.DataFolder, "address.key");

    /// <summary>The same mailbox always reads the same. Null if it can't be one.</summary>
    public static string? Normalize(string text)
    {
        var address = text.Trim().ToLowerInvariant();
        return address.Length <= MaxLength && MailAddress.TryCreate(address, out var mail)
            && mail.Address == address && mail.Host.Contains('.') ? address : null;
    }

    /// <summary>The same address is always hidden the same way: that is how it is found again.</summary>
    public byte[] Hide(string address)
    {
        var text = Encoding.UTF8.GetBytes(address);
        var hidden = new byte[TextStart + text.Length];
        var nonce = hidden.AsSpan(0, NonceSize);
        HMACSHA256.HashData(key, text).AsSpan(0, NonceSize).CopyTo(nonce);
        using var cipher = new AesGcm(key, TagSize);
        cipher.Encrypt(nonce, text, hidden.AsSpan(TextStart), hidden.AsSpan(NonceSize, TagSize));
        return hidden;
    }

    public string Reveal(byte[] hidden)
    {
        var text = new byte[hidden.Length - TextStart];
        using var cipher = new AesGcm(key, TagSize);
        cipher.Decrypt(
            hidden.AsSpan(0, NonceSize), hidden.AsSpan(TextStart), hidden.AsSpan(NonceSize, TagSize), text);
        return Encoding.UTF8.GetString(text);
    }
}
