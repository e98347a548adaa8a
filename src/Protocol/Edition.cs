using System.Security.Cryptography;
using System.Text;
using Google.Protobuf.Reflection;

namespace Kestrel.Tidewood.Protocol;

/// <summary>
/// Tells whether game and server fit together: the same messages, and the same prices and recipes. Nobody has to
/// remember to change it.
/// </summary>
public static class Edition
{
    /// <param name="content">The fingerprint of the content. Whatever has none fits everything.</param>
    public static string Of(string content)
    {
        if (content == "")
            return "";
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.SHA256);
        hash.AppendData(Encoding.ASCII.GetBytes(content));
        foreach (var file in Messages)
            hash.AppendData(file.SerializedData.Span);
        return Convert.ToHexStringLower(hash.GetHashAndReset())[..16];
    }

    /// <summary>In the same order in each language.</summary>
    static IEnumerable<FileDescriptor> Messages => typeof(Edition).Assembly.GetTypes()
        .Where(type => type.Name.EndsWith("Reflection", StringComparison.Ordinal))
        .OrderBy(type => type.FullName, StringComparer.Ordinal)
        .Select(type => (FileDescriptor)type.GetProperty("Descriptor")!.GetValue(null)!);
}
