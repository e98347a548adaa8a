/*
 * Connects the account dialogs to the game: a deletion check at login, the dialog for a signed-out
 * device, a HUD reminder, and named scenes that open each dialog by itself. AddTo makes these
 * registrations and hands over factories, so the dialogs are built when they are asked for.
 * IsReminderDue supplies the condition under which the reminder button shows.
 */
using Kestrel.Tidewood.Engine.Conditions;
using Kestrel.Tidewood.Engine.Time;
using Kestrel.Tidewood.Engine.Ui;
using Kestrel.Tidewood.Game.Core;
using Kestrel.Tidewood.Game.Network;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Network.KeyValues;
using Kestrel.Tidewood.Game.Progression;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Profile.Accounts;

/// <summary>Taking an island along to another computer, and having it deleted.</summary>
sealed class AccountsFeature : IFeature
{
    /// <summary>The HUD reminds of the login once there is an island to lose, and not for ever.</summary>
    const int FirstReminderLevel = 6, LastReminderLevel = 9;

    public void AddTo(GameSetup game)
    {
        game.AtLogin("loading.deletion", game.Service(new PlayerDeletionWarningInitializer()).InitializeAsync);
        game.WhenSignedOut(() => new SignedOutDialog());
        game.Hud(HudPlace.LeftRail, 60, () => new SaveAccountHudButton(), () => IsReminderDue(game));

        // Sample address for the scenes below; the real flows pass what the player typed or what
        // the server reports.
        const string Address = "odile@example.org";
        game.Scene("account/status", () => new AccountSaveStatusDialog());
        game.Scene("account/login-or-register", () => new EmailLoginRegisterDialog());
        game.Scene("account/register", () => new EmailRegisterDialog());
        game.Scene("account/verification", () =>
            new EmailVerificationNeededDialog(MailState.NotNeeded).SetEmail(Address));
        game.Scene("account/pending", () => new EmailVerificationPendingDialog().SetEmail(Address));
        game.Scene("account/confirm", () => new ConfirmAccountSelectionDialog("account.confirmRemote"));
        game.Scene("account/select", async Task<UiNode> () =>
        {
            // Without an answer an empty LookupResponse takes its place, so the scene opens
            // offline too.
            var own = await game.Get<IAuthService>().LookUpAccountAsync(AuthType.DeviceId) ?? new();
            // The with expression makes a changed copy, so the player's own data in own.Player
            // stays as it is while the second island gets another name and level.
            var other = new LookupResponse { Player = (own.Player ?? new()) with { Name = "Odile", Level = 1 } };
            return new SelectAccountDialog(new(own, other, Address, "", AuthType.Email));
        });
        game.Scene("account/signed-out", () => new SignedOutDialog());
        game.Scene("account/delete-warning", () => new AccountDeleteWarningDialog());
        game.Scene("account/delete", () => new DeletePlayerAccountDialog());
        // Sets a time 13 days ahead, 13 * 24 * 3600 = 1,123,200 seconds, so the countdown has
        // something to show although no deletion is running.
        game.Scene("account/delete-status", () => new PlayerDeletionStatusDialog
        {
            DeletionTime = game.Get<ITimeService>().CurrentUtcTimestampInt + 13 * 24 * 3600,
        });
    }

    /// <summary>
    /// Both conditions must hold. The level range includes its ends: levels 6 and 9 remind, 5 and
    /// 10 don't. The lambda reads level.Current on each evaluation, and PlayerLevelChangedEvent is
    /// what causes a new one; without it the button would miss a level-up.
    /// </summary>
    static ConditionList IsReminderDue(GameSetup game)
    {
        var events = game.Stage.Events;
        var level = game.Get<IPlayerService>().PlayerLevel;
        return new(
            TrueWhen.AllAreTrue,
            new EventCondition(events, () => level.Current is >= FirstReminderLevel and <= LastReminderLevel)
                .On<PlayerLevelChangedEvent>(),
            new HasManuallySavedAccountCondition(
                events, game.Get<IRemoteKeyValueStorageService>(), checkForUnsaved: true));
    }
}
