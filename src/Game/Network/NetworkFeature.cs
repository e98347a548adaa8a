using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Network.Environments;
using Kestrel.Tidewood.Game.Network.States;
using Kestrel.Tidewood.Game.Network.Ui;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Network;

/// <summary>Finding the servers, signing in, and staying connected.</summary>
sealed class NetworkFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        var options = game.Options;
        var keys = AddEnvironments(game);

        game.Service(new DeviceIds(options.Secrets, options.OwnServer));
        game.Service(new AuthService(game.Service(new AuthRequestHandler()), new(options.Secrets, keys)));
        game.Service(new AppleSignInService(new NoAppleIds(), options.Secrets, keys));
        game.Service(new LoginService(options.Device, options.Settings, game.All<LoginDetail>()));
        game.Service(new NetworkService(game));
        game.Service(new LockWithWidgetAwaiter());
        game.Service(new NetworkErrorStateCatalog(game));
        game.Service(new ConnectionProcess(game));
        game.Service(new PlayerGameState(game));
        // Whoever has played elsewhere has done something else since. A loss alone closes nothing.
        game.Listen<LoginDetectedEvent>(
            _ => game.Get<IUiStackingService>().ForceClose(UiStackingCategory.Dialog));
        game.Push<MaintenanceNotification>(_ => { }); // Maintenance shows at the next connection.

        var server = new Uri("https://10.0.0.7:8080");
        game.Scene("connection/waiting", () => new NetworkSpinner());
        game.Scene("connection/lost", () => NetworkErrorDialog.Reconnect(NeverAsync));
        game.Scene("connection/busy", () => NetworkErrorDialog.ServerBusy(NeverAsync));
        game.Scene("connection/nobody", () => NetworkErrorDialog.NobodyThere(server, NeverAsync));
        game.Scene("connection/other-certificate", () => NetworkErrorDialog.OtherCertificate(server));
        game.Scene("connection/island-gone", () => NetworkErrorDialog.IslandGone(isOwnWorld: false));
        game.Scene("connection/island-moved", () => NetworkErrorDialog.IslandGone(isOwnWorld: true));
        game.Scene("connection/faulty-world", () => NetworkErrorDialog.FaultyWorld(server, "There is no lighthouse 0"));
        game.Scene("connection/older", NetworkErrorDialog.OlderServer);
        game.Scene("connection/differs", () => NetworkErrorDialog.OtherEdition("3fa91c", "77b0e2"));
        game.Scene("connection/maintenance", () => NetworkErrorDialog.Maintenance(() => Task.FromResult(true)));
        game.Scene("connection/newcomers", () => NetworkErrorDialog.TooManyNewcomers(NeverAsync));
        game.Scene("connection/update", () => NetworkErrorDialog.UpdateApp(storeUrl: ""));
        game.Scene("connection/server", () => new ServerSelectionDialog());
        game.Scene("connection/elsewhere", () => new LoginDetectedDialog(canReconnect: true));
        game.Scene("connection/elsewhere-in-tutorial", () => new LoginDetectedDialog(canReconnect: false));
    }

    static Task<bool> NeverAsync() => Task.FromResult(false);

    static ISaveKeyService AddEnvironments(GameSetup game)
    {
        var gateway = game.Options.Gateway;
        var device = game.Options.Device;
        var environments = game.Service(new ServerEnvironmentService(gateway, device.NumericVersion));
        var rest = game.Service(new RestClient(game.Stage.Loop, environments.Accepts));
        game.Stage.Loop.Quitting.Register(rest.Dispose);
        game.Service(new ServerIdentifier());
        var updater = game.Service(new ServerEnvironmentUpdater());
        var assetVersion = game.Service(new AssetVersionInitializer(device.Version));
        game.Service(new ShippedContentCatalogs(device.Version));
        game.Service(new ServerStatusChecker(device.NumericVersion, Edition.Of(game.Options.Design.Fingerprint)));
        game.AtStart("loading.server", async () =>
        {
            await game.Stage.Loop.Outside(gateway);
            await Task.WhenAll(updater.SelectEnvironmentAsync(), assetVersion.InitializeAsync());
        });
        return game.Service(new HostSaveKeyService(environments));
    }
}
