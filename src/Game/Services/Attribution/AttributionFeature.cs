/*
 * Registers the attribution service on top of a network that writes to a record file, starts it as
 * a step, and adds its id to the login.
 */
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;

namespace Kestrel.Tidewood.Game.Services.Attribution;

sealed class AttributionFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var network = game.Service(new LocalAttribution(game.RecordFile("attribution")));
        var attribution = game.Service(new AttributionService(network, new(DevKey: "")));
        game.StartService("Attribution", attribution.Start);
        game.AddToLogin(login => login.AttributionId = attribution.GetAttributionId());
    }
}
