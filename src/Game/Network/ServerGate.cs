/*
 * Holds up the caller of PassAsync while the maintenance dialog is open, and quits the game if its
 * version is too low. Both checks read the environment fetched last, so the update comes first.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Ui.Dialogs;

namespace Kestrel.Tidewood.Game.Network;

/// <summary>Lets the player pass while the servers are open, to those whose game is new enough.</summary>
sealed class ServerGate(int numericVersion) : GameService
{
    IServerEnvironmentService Servers => Get<IServerEnvironmentService>();

    public async Task PassAsync()
    {
        await Servers.UpdateEnvironmentsAsync();
        await CheckMinVersionAsync();
        if (!Servers.CurrentEnvironment.AndroidMaintenance) return;

        await Get<IUiStackingService>().AskAsync(new TroubleDialog("tools", "trouble.maintenance") { IsOver = IsMaintenanceOverAsync });
        // IsMaintenanceOverAsync fetches the environment anew, and the minimum version may have
        // risen with it.
        await CheckMinVersionAsync();
    }

    async Task CheckMinVersionAsync()
    {
        var wanted = Servers.CurrentEnvironment.AndroidMinVersion;
        // Equal is enough: with 120 wanted, 120 passes and 119 doesn't.
        if (numericVersion >= wanted) return;
        Log.Warning<ServerGate>("Version too low, please update.");
        await Get<IUiStackingService>().AskAsync(new TroubleDialog("gift", "trouble.update", wanted));
        Get<ISafeQuitService>().QuitGame();
    }

    async Task<bool> IsMaintenanceOverAsync()
    {
        // If the request fails, the old data stays, and maintenance counts as still going on.
        await Servers.UpdateEnvironmentsAsync();
        return !Servers.CurrentEnvironment.AndroidMaintenance;
    }
}
