/*
 * Require throws an HttpRequestException unless the scheme is https or wss, or a loopback address
 * is called by http or ws.
 */
namespace Kestrel.Tidewood.Game.Network;

/// <summary>Tokens travel unencrypted only within this machine.</summary>
static class SafeAddress
{
    public static void Require(Uri address)
    {
        var isSafe = address.Scheme is "https" or "wss" || address.IsLoopback && address.Scheme is "http" or "ws";
        if (!isSafe)
            throw new HttpRequestException($"{address} isn't encrypted. Only a server on this machine needn't be.");
    }
}
