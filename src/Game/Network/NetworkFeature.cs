using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Network.Ui;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network;

/// <summary>The way to the server, and the player's way in.</summary>
sealed class NetworkFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var options = game.Options;
        game.Stage.Loop.Quitting.Register(game.Service(new RestClient(game.Stage.Loop)).Dispose);
        game.Service(new ServerEnvironmentService(options.Gateway));
        game.Service(new ServerGate(options.Device.NumericVersion));
        game.Service(new AccountService(game.Service(new AuthService(options.Secrets))));
        game.Service(new NoAppleSignIn());
        game.Service(new LoginService(options.Device, options.Settings));
        game.Service(new NetworkService(game));
        game.Service(new Setbacks());
        game.Service(new ConnectionProcess(game));
        game.Service(new PlayerGameState(game));
        game.Service(new DialogEnding());
        game.AtStart("loading.server", () => game.Stage.Loop.Outside(options.Gateway));
        game.Scene("trouble/lost", () => new TroubleDialog("lightning", "trouble.lost"));
        game.Scene("trouble/banned", () => new TroubleDialog("forbidden", "trouble.banned", 12345));
        game.Push<MaintenanceNotification>(_ => { }); // Maintenance shows at the next connection.
    }
}
