/*
 * Opens the project dialog for a guild member, or floats a text at the pressed point if Obstacle
 * finds a reason against it. While the dialog is open, a flag makes further calls return without
 * effect.
 */
using System.Numerics;
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds.Membership;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;
using static Kestrel.Tidewood.Game.Ui.Localization.LocalizerParams;

namespace Kestrel.Tidewood.Game.Guilds.Projects;

/// <summary>The way into the project dialog, from the project house and from the HUD.</summary>
sealed class GuildProjectDialogs : GameService
{
    bool isOpen;

    /// <summary>Who can't take part yet reads why, at this point of the window.</summary>
    public async Task OpenAsync(Vector2 pressed)
    {
        if (isOpen || !Get<IGuildService>().IsPlayerInGuild) return;

        if (Obstacle() is { } reason)
        {
            await Get<IFloatingTextService>().ShowTextAsync(pressed, reason);
            return;
        }
        // Set after the obstacle check, so a refused press leaves the way free for the next one.
        isOpen = true;
        // Disposal at the end of the method clears the flag even if the dialog throws; otherwise
        // the dialog could not be opened again.
        using var _ = new DisposeAction(() => isOpen = false);
        await Get<IUiStackingService>().AskAsync(Get<IGuildService>().GuildProjectDialogViewAsset());
    }

    LocalizerParams? Obstacle()
    {
        var guilds = Get<IGuildService>();
        var members = Get<IGuildMemberManagement>();
        var player = Get<IPlayerService>().PlayerId.Current;
        // Probation comes before the feature unlock, so a player held back by both reads the
        // countdown first.
        if (members.IsMemberInProbation(player))
            return CreateText(
                guilds.UnlockAfterProbationLocaKey,
                CreateDurationTicking(members.GetRemainingProbationTimeInSeconds(player)));

        var feature = Design.FeatureUnlocks[FeatureUnlockType.GuildProjects];
        // Null means that nothing is in the way; a feature without requirements would be announced
        // for level 1.
        return Get<IFeatureUnlockService>().IsFeatureUnlocked(feature.Id)
            ? null
            : CreateText("projects.opensAt", feature.Requirements?.MinPlayerLevel ?? 1);
    }
}
