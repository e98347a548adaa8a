/*
 * Shows two cards, the local and the remote account, and carries out the player's choice of one. A
 * card's button goes through Choose to ChooseAsync, which settles the question to confirm and then
 * links the login to the local account, switches to the remote one, or changes nothing if the
 * local account already has a login of that type. The two handlers return null when there is
 * nothing to report, or the text key of an error, which ChooseAsync shows at the chosen card's
 * button.
 */
using Kestrel.Tidewood.Engine.Core;
using Kestrel.Tidewood.Engine.Ui.Layout;
using Kestrel.Tidewood.Engine.Ui.Views;
using Kestrel.Tidewood.Engine.Ui.Widgets;
using Kestrel.Tidewood.Game.Network.Accounts;
using Kestrel.Tidewood.Game.Profile.Settings;
using Kestrel.Tidewood.Game.Ui.Dialogs;
using Kestrel.Tidewood.Game.Ui.Effects;
using Kestrel.Tidewood.Game.Ui.Localization;

namespace Kestrel.Tidewood.Game.Profile.Accounts;

/// <summary>This machine's island beside the one that a login belongs to: the player goes on with one.</summary>
sealed class SelectAccountDialog : View<bool>
{
    readonly SelectAccountDialogData data;
    readonly AccountSaveEntry local, remote;
    readonly BackgroundTask choice = new();

    public SelectAccountDialog(SelectAccountDialogData data)
    {
        this.data = data;
        local = new("account.select.local", data.LocalAccount, () => Choose(isRemoteAccount: false));
        remote = new("account.select.remote", data.RemoteAccount, () => Choose(isRemoteAccount: true));
        Add(new DialogFrame
        {
            Width = 1140, Icon = "map", Title = new Localizer("account.select.title"),
            Children =
            [
                new Localizer("account.select.text") { Style = TextStyles.Soft },
                new Grid { Spacing = new(24, 0), Children = [local, remote] },
            ],
        });
    }

    public static Task SelectAccountAsync(IUiStackingService views, SelectAccountDialogData data) =>
        views.AskAsync(new SelectAccountDialog(data));

    /// <summary>One card must not start the opposite of the other.</summary>
    void Choose(bool isRemoteAccount) => choice.StartUnlessRunning(() => ChooseAsync(isRemoteAccount));

    async Task ChooseAsync(bool isRemoteAccount)
    {
        var views = Get<IUiStackingService>();
        var auth = Get<IAuthService>();
        // A login that this island has stays: the server replaces none without its password.
        var keepsLogin = !isRemoteAccount
            && (await auth.GetAccountLinkStatusAsync()).ToLinkState(data.AuthType) == AuthLinkState.Linked;
        // The link status above is asked for only after a press on the local card, so a remote
        // choice gets its question without a request.
        var question = isRemoteAccount ? "account.confirmRemote"
            : keepsLogin ? "account.confirmStay" : "account.confirmLocal";
        if (!await ConfirmAccountSelectionDialog.ConfirmSelectionAsync(views, question)) return;
        // The existing link stays as it is, so there is nothing to send and the dialog just
        // completes.
        if (keepsLogin)
        {
            Complete(true);
            return;
        }

        var error = await (isRemoteAccount ? OnRemoteAccountChosenAsync(auth, views) : OnLocalAccountChosenAsync(auth));
        // The dialog may be gone after the await, and with it the card at which the text would
        // stand.
        if (IsDestroyed || error is null) return;

        Get<IFloatingTextService>().ShowText(
            (isRemoteAccount ? remote : local).ChooseButton, LocalizerParams.CreateText(error));
    }

    async Task<string?> OnLocalAccountChosenAsync(IAuthService auth)
    {
        var isLinked = await auth.LinkAccountAsync(data.AuthType, data.Email, data.Password);
        // LinkAccountAsync has three answers: true goes on, null gives refusals.unanswered and
        // false gives account.failed. After either error the dialog stays open for another choice.
        if (isLinked != true) return isLinked is null ? "refusals.unanswered" : "account.failed";

        Complete(true);
        return null;
    }

    async Task<string?> OnRemoteAccountChosenAsync(IAuthService auth, IUiStackingService views)
    {
        if (!await auth.ChangeAccountAsync(data.AuthType, data.Email, data.Password)) return "account.failed";

        // The null after this means only that there is no error to show; Complete is called on the
        // local path alone.
        await views.AskAsync(new RestartRequiredDialog());
        return null;
    }

    /// <param name="Email">Empty, like the password, for a login that has none.</param>
    public sealed record SelectAccountDialogData(
        LookupResponse LocalAccount, LookupResponse RemoteAccount, string Email, string Password, AuthType AuthType)
    {
        /// <summary>Without the password, which belongs in no log.</summary>
        public override string ToString() => $"{AuthType} account selection";
    }
}

sealed class ConfirmAccountSelectionDialog(string texts) : ConfirmDialog(texts)
{
    public static Task<bool> ConfirmSelectionAsync(IUiStackingService views, string texts) =>
        views.AskAsync(new ConfirmAccountSelectionDialog(texts) { Picture = "key" });
}
