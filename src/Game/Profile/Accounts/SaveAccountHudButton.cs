/*
 * Asks for the link status in the background when the button is enabled, and again at a press, to
 * choose the dialog from the current answer.
 */
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Ui.Hud;

namespace Kestrel.Tidewood.Game.Profile.Accounts;

sealed class SaveAccountHudButton() : HudButton("key", "account.hud")
{
    /// <summary>Asking marks the account as saved if it is, and that hides this button.</summary>
    protected override void OnEnabled()
    {
        base.OnEnabled();
        InBackground(Get<IAuthService>().GetAccountLinkStatusAsync);
    }

    protected override async Task RunAsync()
    {
        var views = Get<IUiStackingService>();
        var status = await Get<IAuthService>().GetAccountLinkStatusAsync();
        // Only a pending email link goes to the verification dialog; any other state of it, linked
        // included, gets the status dialog.
        if (status.ToLinkState(AuthType.Email) == AuthLinkState.Pending)
            await new EmailVerificationPendingDialogOpener(views).SetEmailAddress(status.GetAccountId(AuthType.Email))
                .OpenVerificationPendingDialogAsync();
        else
            await views.AskAsync(new AccountSaveStatusDialog());
    }
}
