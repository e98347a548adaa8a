/*
 * Builds the address of the help page from the server's gateway, and separately the query with
 * language, game, player, version and instance, so that the page can also be shown to the player
 * without the query.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Platform;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Network.Environments;
using Kestrel.Tidewood.Game.Services.Tracking;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Services.Support;

/// <summary>The server's help page, and the query that tells it who asks.</summary>
static class SupportAddress
{
    public static string Page(Toolbox tools)
    {
        // Keeps the scheme, host and port of the gateway and drops its path.
        var server = tools.Get<IServerEnvironmentService>().Gateway.GetLeftPart(UriPartial.Authority);
        return tools.Get<ILocalizationService>().Text("support.url", [server]);
    }

    public static string Query(Toolbox tools, Device device, long playerId)
    {
        var game = tools.Get<IGamePropertyService>();
        return $"?lang={Uri.EscapeDataString(device.LanguageCode)}&n={game.NetworkId}&g={game.GameId}"
            + $"&pid={playerId}&data={device.Version}&i={tools.Get<IWexoTrackingService>().InstanceId}";
    }
}
