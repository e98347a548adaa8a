using System.Net;
using System.Net.Sockets;
using Microsoft.AspNetCore.Http;

namespace Kestrel.Tidewood.Server.Network;

/// <summary>Who sends a request, as far as limits can tell.</summary>
/// <param name="Player">Whom a token proves.</param>
/// <param name="Home">The network address that a household shares; null for this machine.</param>
readonly record struct Caller(long? Player, IPAddress? Home)
{
    /// <summary>Of an IPv6 address: the rest is the subscriber's to choose.</summary>
    const int SubscriberBytes = 6;

    public static Caller Of(HttpContext context, long? player = null) =>
        new(player, HomeOf(context.Connection.RemoteIpAddress));

    public static IPAddress? HomeOf(IPAddress? address)
    {
        if (address is { IsIPv4MappedToIPv6: true })
            address = address.MapToIPv4();
        if (address is null || IPAddress.IsLoopback(address))
            return null;
        if (address.AddressFamily == AddressFamily.InterNetwork)
            return address;
        var bytes = address.GetAddressBytes();
        bytes.AsSpan(SubscriberBytes).Clear();
        return new(bytes);
    }

    /// <summary>
    /// Anybody can have many players, so strangers count by where they are. Players of this machine are told apart, and
    /// one who asks for what is their own isn't held up by others, nor by whoever has got their former computer.
    /// </summary>
    /// <param name="owner">The player whom the request is about, if there is one.</param>
    public Caller Counted(long? owner = null) => Home is null || IsAbout(owner) ? this : new(null, Home);

    /// <summary>Whether the caller asks for what is their own.</summary>
    public bool IsAbout(long? owner) => Player is not null && Player == owner;
}
