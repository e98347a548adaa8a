using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression;

namespace Kestrel.Tidewood.Game.Profile.Accounts;

/// <summary>Holds the start-up until a player whose deletion is pending has seen that.</summary>
sealed class PlayerDeletionWarningInitializer : GameService
{
    Task? warning;

    /// <summary>Runs after each login, and warns only after the first.</summary>
    public Task InitializeAsync() => warning ??= Get<IPlayerService>().GdprDeletionTime.Current > 0
        ? Get<IUiStackingService>().AskAsync(new PlayerDeletionStatusDialog())
        : Task.CompletedTask;
}
