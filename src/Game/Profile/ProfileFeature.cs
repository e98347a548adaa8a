/*
 * Registers two scenes that show the profile dialog. One loads the signed-in player's profile from
 * the server; the other fills the dialog with fixed data and sends no profile request. Both go
 * through Sample, which delays the filling until the dialog's helper component has started.
 */
using Kestrel.Tidewood.Design.Events;
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Scene;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Protocol;

namespace Kestrel.Tidewood.Game.Profile;

/// <summary>What players see of each other, and of themselves.</summary>
sealed class ProfileFeature : IFeature
{
    public void AddTo(GameSetup game)
    {
        // Run in the background because the task lasts until the dialog closes, while the fill
        // action must return at once.
        game.Scene("profile/own", () => Sample(dialog =>
            Guard.InBackground(() => dialog.ShowProfileAsync(game.Get<IPlayerService>().PlayerId.Current))));
        game.Scene("profile/other", () => Sample(dialog => dialog.Setup(new()
        {
            PlayerName = "Marisol Tide", PlayerLevel = 23, CountryCode = "PT", Social = new() { Likes = 48 },
            Visual = new() { ProfilePictureId = 20004, ProfileFrameId = 20103 },
            GuildId = long.MaxValue, GuildName = "The Salty Gulls", GuildLevel = 6, GuildRole = GuildRoleType.Deputy,
            League = { new LeagueParam { BalancingId = TournamentType.Player.Value, Level = 5 } },
        })));
    }

    static PlayerProfileDialog Sample(Action<PlayerProfileDialog> fill)
    {
        var dialog = new PlayerProfileDialog();
        dialog.Add(new WhenStarted(() => fill(dialog)));
        return dialog;
    }

    /// <summary>
    /// Runs its action from OnStarted instead of on construction, since filling the dialog looks up
    /// services through it.
    /// </summary>
    sealed class WhenStarted(Action action) : Component
    {
        protected override void OnStarted() => action();
    }
}
