using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression;

namespace Kestrel.Tidewood.Game.Profile.Accounts;

/// <summary>Holds the start-up until a player whose deletion is pending has seen that.</summary>
sealed class PlayerDeletionWarningInitializer : GameService
{
    Task? warning;

    /// <summary>Runs after each login, and warns only after the first.</summary>
    public Task InitializeAsync() => warning ??= WarnAsync();

    async Task WarnAsync()
    {
        if (Get<IPlayerService>().GdprDeletionTime.Current < 1) return;

        try
        {
            await Get<IUiStackingService>().AskAsync(new PlayerDeletionStatusDialog());
        }
        catch (Exception failure)
        {
            // The start-up goes on: the deletion can still be stopped in the settings.
            Log.Exception<PlayerDeletionWarningInitializer>(failure);
        }
    }
}
