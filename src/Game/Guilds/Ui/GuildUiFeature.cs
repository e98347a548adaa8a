/*
 * Registers the guild dialog services, the HUD elements and the gallery scenes with the game's
 * setup. Widgets and their conditions are passed as functions, so GuildConditions and the unlock
 * service are looked up when a condition is asked for, not while AddTo runs.
 */
using Kestrel.Tidewood.Design.Progression;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Guilds.Ui.Invitations;
using Kestrel.Tidewood.Game.Island.Overview;
using Kestrel.Tidewood.Game.Progression.Unlocks;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Guilds.Ui;

/// <summary>The dialogs of membership: finding, founding, joining and running a guild.</summary>
sealed class GuildUiFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        game.Service(new GuildDialogs());
        game.Service(new GuildErrorDialogHelper());
        game.Service(new GuildInvitationDialogHelper());
        game.Hud(HudPlace.BottomLeft, 20, () => new GuildHudButton(),
            () => game.Get<IFeatureUnlockService>().FeatureUnlockedCondition(FeatureUnlockType.Guild));
        // Each guild-owned ground gets its own display; a design without such grounds adds none.
        foreach (var ground in game.Options.Design.BuildingGrounds.Where(ground => ground.IsGuildOwned))
            game.IslandHud(
                ground.Id, () => new GuildLevelDisplay(game.Options.Design.Guild.Experience),
                () => game.Get<GuildConditions>().PlayerInGuildCondition());
        new GuildUiScenes(game).Add();
    }
}
