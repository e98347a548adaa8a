using System.Net.Mail;
using System.Security.Cryptography;
using System.Text;

namespace Kestrel.Tidewood.Server.Network.Accounts;

/// <summary>Encrypts e-mail addresses, in case the database is stolen. The key is in a file of its own.</summary>
sealed class Addresses(ServerOptions options)
{
    const int MaxLength = 254, NonceSize = 12, TagSize = 16, TextStart = NonceSize + TagSize;

    readonly byte[] key = SecretFile.ReadOrCreate(options.DataFolder, "address.key");

    /// <summary>One spelling for each mailbox; null if the text is no address.</summary>
    public static string? Normalize(string text)
    {
        var address = text.Trim().ToLowerInvariant();
        return address.Length <= MaxLength && MailAddress.TryCreate(address, out var mail)
            && mail.Address == address && mail.Host.Contains('.') ? address : null;
    }

    /// <summary>The same address always encrypts to the same bytes, so that it can be looked up.</summary>
    public byte[] Encrypt(string address)
    {
        var text = Encoding.UTF8.GetBytes(address);
        var encrypted = new byte[TextStart + text.Length];
        var nonce = encrypted.AsSpan(0, NonceSize);
        HMACSHA256.HashData(key, text).AsSpan(0, NonceSize).CopyTo(nonce);
        using var cipher = new AesGcm(key, TagSize);
        cipher.Encrypt(nonce, text, encrypted.AsSpan(TextStart), encrypted.AsSpan(NonceSize, TagSize));
        return encrypted;
    }

    /// <summary>Null if the world has come without its key. Then nobody can log in by that address any more.</summary>
    public string? Decrypt(byte[] encrypted)
    {
        var text = new byte[encrypted.Length - TextStart];
        using var cipher = new AesGcm(key, TagSize);
        try
        {
            cipher.Decrypt(encrypted.AsSpan(0, NonceSize), encrypted.AsSpan(TextStart),
                encrypted.AsSpan(NonceSize, TagSize), text);
            return Encoding.UTF8.GetString(text);
        }
        catch (AuthenticationTagMismatchException)
        {
            return null;
        }
    }
}
