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

    static IEnumerable<FileDescriptor> Messages =>
        from type in typeof(Edition).Assembly.GetTypes()
        where type.Name.EndsWith("Reflection", StringComparison.Ordinal)
        orderby type.FullName
        select (FileDescriptor)type.GetProperty("Descriptor")!.GetValue(null)!;
}
