using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network.Environments;

public static class KnownCertificates
{
    /// <summary>
    /// Remembers which certificate belongs to an address. Whoever leaves it out the next time reaches the same server.
    /// </summary>
    public static ServerAddress WithKnownCertificate(this ISaveService settings, ServerAddress server)
    {
        var known = new Setting<string>($"SERVER_CERTIFICATE_{server.Uri}", "");
        if (server.Fingerprint == "") return server with { Fingerprint = settings.Get(known), IsRemembered = true };
        settings.Set(known, server.Fingerprint);
        return server;
    }
}
