/*
 * Holds up a connection until the server is identified, the list of environments is fetched anew,
 * and version, edition and maintenance allow play. Each check reads the selected environment
 * again, so it sees what the last download brought. Where the player must step in, a dialog is
 * awaited first, and a mismatch of version or edition then quits the game.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Core.Application;
using Kestrel.Tidewood.Game.Network.Ui;

namespace Kestrel.Tidewood.Game.Network.Environments;

/// <summary>Before each connection: the game must be new enough, and the servers out of maintenance.</summary>
/// <param name="edition">The game's own.</param>
sealed class ServerStatusChecker(int numericVersion, string edition) : GameService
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
        // Identifying can change the gateway and so empty the list. That is why the download
        // follows it, and the version checks follow the download.
        await Get<ServerIdentifier>().IdentifyAsync();
        var isInMaintenance = await IsServerInMaintenanceAsync();
        await CheckMinVersionAsync();
        if (!isInMaintenance) return;

        var dialog = NetworkErrorDialog.Maintenance(isOver: async () => !await IsServerInMaintenanceAsync());
        await Get<IUiStackingService>().AskAsync(dialog);
        // Each look at whether maintenance is over fetches the list again, so the minimum version
        // may have risen meanwhile.
        await CheckMinVersionAsync();
    }

    async Task CheckMinVersionAsync()
    {
        await CheckServerVersionAsync();
        // The minimum itself is enough: with 120 required, 120 passes and 119 is told to update.
        // Editions are compared only after that.
        if (numericVersion >= Status.MinimumVersion)
        {
            await CheckEditionAsync();
            return;
        }
        Log.Warning<ServerStatusChecker>("Version too low, please update.");
        var storeUrl = Get<IAppStoreUrlProvider>().StoreUrl;
        await Get<IUiStackingService>().AskAsync(NetworkErrorDialog.UpdateApp(storeUrl));
        Get<ISafeQuitService>().QuitGame();
    }

    /// <summary>Both sides work with the same prices and recipes, so a server can't be older than the game.</summary>
    async Task CheckServerVersionAsync()
    {
        var version = Get<IServerEnvironmentService>().GetCurrentSelectedEnvironment().ServerVersion;
        // For game version 120, a server with 119 is refused, while 121 passes, as does 0, which
        // says nothing.
        if (version == 0 || version >= numericVersion) return;
        await Get<IUiStackingService>().AskAsync(NetworkErrorDialog.OlderServer());
        Get<ISafeQuitService>().QuitGame();
    }

    /// <summary>The player would see other prices than the server takes.</summary>
    async Task CheckEditionAsync()
    {
        var theirs = Get<IServerEnvironmentService>().GetCurrentSelectedEnvironment().ServerEdition;
        if (theirs == "" || edition == "" || theirs == edition) return;
        await Get<IUiStackingService>().AskAsync(NetworkErrorDialog.OtherEdition(edition, theirs));
        Get<ISafeQuitService>().QuitGame();
    }

    async Task<bool> IsServerInMaintenanceAsync()
    {
        // The result is ignored: after a failed download the last list remains, and its
        // maintenance flag counts.
        await Get<ServerEnvironmentUpdater>().UpdateEnvironmentsAsync();
        return Status.IsInMaintenance;
    }
}
