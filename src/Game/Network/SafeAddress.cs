namespace Kestrel.Tidewood.Game.Network;

/// <summary>Tokens travel unencrypted only within this machine.</summary>
static class SafeAddress
{
    public static void Require(Uri address)
    {
        if (!address.IsLoopback && address.Scheme is not ("https" or "wss"))
            throw new HttpRequestException($"{address} isn't encrypted. Only a server on this machine needn't be.");
    }
}
