/*
 * Sets up the cloud services on a provider that writes to a record file, and starts them as a
 * step. After the first login SendTokenAsync fetches the push token and passes it to the
 * attribution service and then to the server; without a token it only warns.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Services.Adverts.Networks;
using Kestrel.Tidewood.Game.Services.Attribution;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Services.Cloud;

sealed class CloudServicesFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var provider = game.Service(new LocalCloudProvider(game.RecordFile("analytics")));
        var cloud = game.Service(new CloudServicesService(provider, LocalAdMediation.Name));
        game.StartService("CloudServices", cloud.StartAsync);
        game.AfterFirstLogin("SendCloudServicesToken", () => SendTokenAsync(game, cloud));
    }

    static async Task SendTokenAsync(GameSetup game, ICloudServicesService cloud)
    {
        var token = await cloud.GetMessagingTokenAsync();
        if (token == "")
        {
            Log.Warning<CloudServicesFeature>("No token is available for uninstall tracking");
            Log.Warning<CloudServicesFeature>("Did not receive token for messaging, not sending token to server");
            return;
        }

        game.Get<IAttributionService>().UpdateServerUninstallToken(token);
        // The placeholder stands for no real device, so the server is not told of it, though the
        // attribution service has already been given it.
        if (token.Equals(ICloudProvider.PlaceholderToken, StringComparison.OrdinalIgnoreCase)) return;
        try
        {
            await game.Get<INetworkService>().SendNetworkMessageAsync(new CloudServicesRequest { Token = token });
        }
        catch (NetworkException refusal)
        {
            // Only a NetworkException ends here, and this method does not try again.
            Log.Error<CloudServicesFeature>($"The server didn't take the push token: {refusal.Message}");
        }
    }
}
