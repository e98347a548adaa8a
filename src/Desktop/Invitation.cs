using Kestrel.Tidewood.Protocol;
using Kestrel.Tidewood.Server;

namespace Kestrel.Tidewood.Desktop;

/// <summary>What players type to come into a world: whole commands, with nothing to add.</summary>
static class Invitation
{
    public static string To(GameServer server)
    {
        var others = server.AddressesForOthers.Select(CommandFor).ToArray();
        return $"""
            Come in from this computer with

              {CommandFor(new(server.Address))}

            {(others is [] ? "It is in no network, so nobody else can reach it." : "and from others with")}

              {string.Join("\n  ", others)}
            """.TrimEnd();
    }

    /// <summary>Some shells take brackets for a pattern.</summary>
    static string CommandFor(ServerAddress address) =>
        address.Uri.HostNameType == UriHostNameType.IPv6
            ? $"./play --server '{address}'"
            : $"./play --server {address}";
}
