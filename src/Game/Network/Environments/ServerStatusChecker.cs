using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Network.Ui;

namespace Kestrel.Tidewood.Game.Network.Environments;

/// <summary>Before each connection: the game must be new enough, and the servers out of maintenance.</summary>
sealed class ServerStatusChecker(int numericVersion) : GameService
{
    ServerEnvironmentStatusInfo Status
    {
        get
        {
            var environments = Get<IServerEnvironmentService>();
            return environments.GetPlatformDependentServerStatusInfo(environments.GetCurrentSelectedEnvironment());
        }
    }

    public async Task CheckAsync()
    {
        var isInMaintenance = await IsServerInMaintenanceAsync();
        await CheckMinVersionAsync();
        if (!isInMaintenance) return;

        var dialog = NetworkErrorDialog.Maintenance(isOver: async () => !await IsServerInMaintenanceAsync());
        await Get<IUiStackingService>().AskAsync(dialog);
        await CheckMinVersionAsync();
    }

    async Task CheckMinVersionAsync()
    {
        await CheckServerVersionAsync();
        var minimum = Status.MinimumVersion;
        if (numericVersion >= minimum) return;
        Log.Warning<ServerStatusChecker>("Version too low, please update.");
        var storeUrl = Get<IAppStoreUrlProvider>().StoreUrl;
        await Get<IUiStackingService>().AskAsync(NetworkErrorDialog.UpdateApp(minimum, storeUrl));
        Get<ISafeQuitService>().QuitGame();
    }

    /// <summary>Both sides work with the same prices and recipes, so a server can't be older than the game.</summary>
    async Task CheckServerVersionAsync()
    {
        var version = Get<IServerEnvironmentService>().GetCurrentSelectedEnvironment().ServerVersion;
        if (version == 0 || version >= numericVersion) return;
        await Get<IUiStackingService>().AskAsync(NetworkErrorDialog.OlderServer(version));
        Get<ISafeQuitService>().QuitGame();
    }

    async Task<bool> IsServerInMaintenanceAsync()
    {
        await Get<ServerEnvironmentUpdater>().UpdateEnvironmentsAsync();
        return Status.IsInMaintenance;
    }
}
